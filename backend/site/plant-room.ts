/*
 * Adds two groups of similar cabinets to one pump room of the first project, then a work order
 * that covers the project's check points. For each group, `addCabinets` creates a device type with
 * check items and fault types, and copies an existing device of the room for the remaining fields.
 * Check points, devices and users must already exist, since they serve as location, pattern and
 * assignees.
 */
import type { Site } from './site';
import { addPoint, status } from './tasks';
import { ago, dateText, day } from './time';

const fault = (checkName: string, checkSpecification: string) => ({ checkName, checkSpecification, checkType: 0 });
const measure = (checkName: string, unit: string, minValue: number, maxValue: number) => ({
  checkName,
  checkSpecification: '',
  checkType: 1,
  unit,
  minValue,
  maxValue,
});

/**
 * The counts make 51 + 5 = 56 devices; with the four records of the pump room template that is 60.
 * The cabinets bring 51 * 7 + 5 * 6 = 387 check items.
 */
const cabinets = [
  {
    name: '水泵控制柜',
    count: 51,
    items: [
      fault('转换开关', '处于自动位置'),
      fault('指示灯', '电源指示灯常亮，无故障指示'),
      fault('柜体', '无锈蚀，门锁完好'),
      measure('电源电压', 'V', 34200, 41800),
      measure('柜内温度', '℃', -500, 5500),
      { checkName: '备用熔断器', checkSpecification: '', checkType: 2 },
      fault('双电源切换', '主备电源切换正常'),
    ],
  },
  {
    name: '联动控制模块箱',
    count: 5,
    items: [
      fault('外观', '箱门完好，标识清晰'),
      fault('模块状态', '巡检灯闪烁正常'),
      fault('接线', '端子无松动'),
      measure('回路电压', 'V', 2100, 2800),
      { checkName: '模块数量', checkSpecification: '', checkType: 2 },
      { checkName: '其他问题', checkSpecification: '', checkType: 3 },
    ],
  },
];

/**
 * Adds extreme cases for testing: a work order with 2000 check points, one of which has 60 devices with 400 check
 * items.
 */
export function addPlantRoom(site: Site): void {
  const [{ id: projectId }] = site.projects.all;
  // Planned floors times check points per floor give 680 + 480 + 340 + 240 + 140 + 120 = 2000.
  const points = site.checkPoints.where({ projectId });
  // Relies on the naming in `addCheckPoint`, which ends with the template's name. If nothing
  // matches, `room.id` below fails.
  const room = points.filter(({ pointName }) => pointName.endsWith('消防水泵房'))[0];
  for (const cabinet of cabinets) addCabinets(site, room.id, cabinet);

  // Relies on the first three users being stored in the order of `accounts`.
  const [manager, inspector, reviewer] = site.users.all.map(({ id }) => id);
  const task = {
    projectId,
    taskName: '全区域年度联合巡查',
    taskType: 0,
    taskStatus: status.executing,
    periodType: 0,
    taskPeriodType: 1,
    periodStartTime: dateText(ago(20 * day)),
    periodEndTime: dateText(ago(-40 * day)),
    review: 1,
    remark: '覆盖全部巡查点的年度联合巡查，由巡查组与工程部共同完成。',
    executorIds: [inspector, manager],
    reviewerIds: [reviewer, manager],
  };
  // The parent task is stored first, because the work order needs its ID.
  const { id: parentId } = site.tasks.add({ ...task, parentId: 0, typeTask: 0 });
  const workOrder = site.tasks.add({ ...task, parentId, typeTask: 1 });
  for (const { id } of points) addPoint(site, workOrder, id, 20 * day, 20 * day, id === room.id ? 0 : 0.3);
}

function addCabinets(site: Site, checkPointId: number, { name, count, items }: (typeof cabinets)[number]): void {
  const [neighbour] = site.devices.where({ checkPointId });
  // Drops the ID, so that the copies do not carry that of the neighbour.
  const { id: _, ...pattern } = neighbour;
  const { parentId } = site.deviceTypes.get(neighbour.deviceTypeId) ?? { parentId: 0 };
  const type = { deviceSysName: name, deviceName: name, deviceType: 1, pinYinInitials: 'KZG' };
  const { id: deviceTypeId } = site.deviceTypes.add({ ...type, parentId });
  for (const item of items) site.checkItems.add({ deviceTypeId, periodType: null, checkAction: 1, ...item });
  for (const faultType of ['无其他问题', '接触不良', '元件损坏', '无法启动']) {
    site.faultTypes.add({ deviceTypeId, faultType, repairProposal: '断电后检查，更换元件并复测' });
  }
  for (let number = 1; number <= count; number++) {
    const own = { deviceTypeId, deviceType: 1, deviceName: `${number}号${name}`, qrNo: site.nextQrNo(), num: 1, iotBound: false };
    // `own` comes last and overrides the pattern; brand, dates, status and place stay those of the
    // neighbour.
    site.devices.add({ ...pattern, ...own });
  }
}
