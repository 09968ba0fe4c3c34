/*
 * Generates the buildings, floors, check points and devices of the projects in `plans`.
 * `addPlaces` works from the top down, and each record is stored before those below it, which
 * refer to its ID. What stands at a check point comes from the `Spot` templates, which repeat
 * along a floor. Device types must already be in the site, and a project's organisation is added
 * before its buildings, because check points are assigned to departments. Positions, dates, brands
 * and faults are drawn from `site.random`.
 */
import { accMul, bdEncrypt } from '../../src/app/services/coordinates';
import type { BuildingUse } from './floor-layout';
import type { Row } from './table';
import type { Site } from './site';
import { addOrganisation } from './people';
import { ago, day, timeText } from './time';

export interface Project extends Row {
  projectName: string;
  isNfcCheck: number;
  address: string;
  /** Whether taking photos on the site is forbidden. */
  photosOff: boolean;
}

export interface Building extends Row {
  projectId: number;
  buildingName: string;
  /** Floor area in square metres. */
  acreage: number;
  upstairsFloor: number;
  undergroundFloor: number;
  height: number;
  province: string;
  city: string;
  district: string;
  address: string;
  /**
   * Like `lat`, in 1/100000 degree: 12150312 is 121.50312.
   */
  lng: number;
  lat: number;
}

export interface Floor extends Row {
  projectId: number;
  buildingId: number;
  floorName: string;
  /** Layout and URL of the floor plan. */
  use: BuildingUse;
  mirrored: boolean;
  planUrl: string;
}

/** A check point. Coordinates are in 1/100000 degree. */
export interface CheckPoint extends Row {
  projectId: number;
  buildingId: number;
  buildingFloorId: number;
  pointName: string;
  pointLocation: string;
  qrNo: string;
  orgId: number;
  manageRegion: string;
  imgUrl: string;
  lng: number;
  lat: number;
  baiduLng: number;
  baiduLat: number;
  /** 1 normal, 2 fault. */
  deviceStatus: number;
  createTime: string;
  lastModifyTime: string;
}

/** A printed label that is not in use yet. A new check point gets the label's ID. */
export interface Label extends Row {
  projectId: number;
  qrNo: string;
}

export interface Device extends Row {
  projectId: number;
  buildingId: number;
  buildingFloorId: number;
  checkPointId: number;
  deviceTypeId: number;
  /** Code of the kind of monitored device; 1 for devices without sensors. */
  deviceType: number;
  deviceName: string;
  qrNo: string;
  /**
   * Number of identical items behind this record, so two extinguishers can share one record.
   */
  num: number;
  brand: string;
  model: string;
  spec: string;
  memo: string;
  imgUrl: string;
  expiryDate: string;
  expiryDateEnd: string;
  sendModifyTime: string;
  sendModifyTimeEnd: string;
  /** 1 normal, 2 fault. */
  deviceStatus: number;
  /** Whether a sensor is bound to the device. */
  iotBound: boolean;
  /** More precise location than that of the check point. */
  spot?: string;
  createTime: string;
  lastModifyTime: string;
}

/**
 * `up` and `down` are floor counts. `workshop` is excluded because `spots` has no templates for
 * it.
 */
type BuildingPlan = [name: string, use: Exclude<BuildingUse, 'workshop'>, up: number, down: number, pointsPerFloor: number];

const plans: (Omit<Project, 'id'> & { company: string; lng: number; lat: number; buildings: BuildingPlan[] })[] = [
  {
    projectName: '澜湾国际中心',
    company: '澜湾物业消防服务有限公司',
    isNfcCheck: 1,
    photosOff: false,
    address: '滨江大道188号',
    lng: 12150312,
    lat: 3123871,
    buildings: [
      ['A座写字楼', 'office', 20, 0, 34],
      ['B座写字楼', 'office', 15, 0, 32],
      ['澜湾酒店', 'hotel', 10, 0, 34],
      ['购物中心', 'mall', 6, 0, 40],
      ['会议中心', 'office', 4, 0, 35],
      ['地下车库', 'parking', 0, 5, 24],
    ],
  },
  {
    projectName: '云麓科技园',
    company: '云麓园区运营有限公司',
    isNfcCheck: 0,
    photosOff: false,
    address: '云麓路66号',
    lng: 12010655,
    lat: 3028210,
    buildings: [
      ['研发一号楼', 'lab', 6, 1, 18],
      ['研发二号楼', 'lab', 5, 0, 18],
    ],
  },
  {
    projectName: '星河数据中心',
    company: '星河数据机电运维有限公司',
    isNfcCheck: 0,
    photosOff: true,
    address: '星河东路9号',
    lng: 11946120,
    lat: 3220455,
    buildings: [['机房楼', 'machines', 4, 1, 14]],
  },
];

/** Template for check points. `devices` contains the number of devices by type. */
interface Spot {
  name: string;
  /**
   * Keys must equal the `deviceName` of a device type, since `addDevice` looks the type up by it.
   */
  devices: Record<string, number>;
}

const spot = (name: string, devices: Record<string, number>): Spot => ({ name, devices });
const hydrant = spot('消火栓箱', { 室内消火栓: 1, 手提式干粉灭火器: 2, 手动火灾报警按钮: 1 });
const extinguishers = spot('灭火器箱', { 手提式干粉灭火器: 2 });
const stairs = spot('疏散楼梯间', { 常闭式防火门: 2, 应急照明灯: 2, 安全出口标志灯: 1 });
const lobby = spot('电梯前室', { 点型感烟火灾探测器: 2, 加压送风口: 1, 应急照明灯: 2 });
const corridor = spot('走道', { 点型感烟火灾探测器: 4, 洒水喷头: 8, 安全出口标志灯: 2 });
const power = spot('强电井', { 电气火灾监控探测器: 1, 点型感温火灾探测器: 1, 二氧化碳灭火器: 2 });
const testValve = spot('末端试水处', { 末端试水装置: 1, 水压监测终端: 1 });
const shared = [hydrant, stairs, lobby, corridor, extinguishers, hydrant, power, testValve];
const room = (name: string): Spot => spot(name, { 智能烟感探测器: 1, 洒水喷头: 6 });

/**
 * The length of a list sets how soon it repeats. `office` has 13 templates, so check point 13 of a
 * floor is a hydrant again, like number 0 on an upper floor.
 */
const spots: Record<BuildingPlan[1], Spot[]> = {
  office: [
    ...shared,
    room('开放办公区'),
    room('会议室'),
    room('茶水间'),
    room('资料室'),
    spot('新风机房', { 排烟防火阀: 1, 点型感烟火灾探测器: 1 }),
  ],
  hotel: [...shared, room('客房区'), room('布草间'), room('行政酒廊'), room('员工休息室')],
  mall: [
    ...shared,
    room('商铺'),
    room('餐饮后厨'),
    spot('中庭', { 防火卷帘: 2, 火眼摄像机: 1 }),
    spot('主力店入口', { 防火卷帘: 1, 声光报警器: 1 }),
  ],
  parking: [
    hydrant,
    stairs,
    spot('停车区', { 洒水喷头: 12, 点型感温火灾探测器: 4, 推车式干粉灭火器: 1 }),
    spot('充电桩区', { 火眼摄像机: 1, 声光报警器: 1, 推车式干粉灭火器: 2 }),
    spot('消防水泵房', { 消火栓泵: 2, 喷淋泵: 2, 双端水压监测终端: 1, 水浸传感器: 1 }),
    spot('湿式报警阀间', { 湿式报警阀组: 3, 水浸传感器: 1 }),
    spot('消防水池', { 液位监测终端: 1 }),
    spot('排烟机房', { 排烟风机: 2, 排烟防火阀: 2 }),
  ],
  lab: [
    ...shared,
    room('实验室'),
    room('研发办公区'),
    room('样品库'),
    spot('试剂间', { 七氟丙烷灭火装置: 1, 智能烟感探测器: 1 }),
  ],
  machines: [
    hydrant,
    stairs,
    corridor,
    spot('主机房', { 极早期空气采样探测器: 1, 七氟丙烷灭火装置: 4 }),
    spot('配电室', { 电气火灾监控探测器: 2, 二氧化碳灭火器: 4 }),
    spot('电池间', { 极早期空气采样探测器: 1, 声光报警器: 1, 水浸传感器: 1 }),
  ],
};

/** Each building has a control room on its lowest floor. */
const controlRoom = spot('消防控制室', { 火灾报警控制器: 1, 消防电话分机: 1, 声光报警器: 1 });
const forecourt = spot('室外消火栓', { 智能消火栓: 1 });
const sides = ['东侧', '南侧', '西侧', '北侧', '中部'];
const brands = ['海安', '泰固', '鼎泽', '华信'];

export function addPlaces(site: Site): void {
  for (const { buildings, company, lng, lat, ...project } of plans) {
    const { id: projectId, address } = site.projects.add(project);
    // Must come before the floors: with no departments, `random.pick` would return undefined and
    // reading its ID would fail.
    addOrganisation(site, projectId, company);
    buildings.forEach(([buildingName, use, up, down, points], index) => {
      const building = site.buildings.add({
        projectId,
        buildingName,
        acreage: (up + down) * site.random.between(1200, 2600),
        upstairsFloor: up,
        undergroundFloor: down,
        height: up * 4.2,
        province: '东海省',
        city: '澜州市',
        district: '滨江区',
        address: `${address}${index + 1}号楼`,
        lng: lng + index * 86,
        lat: lat + (index % 2) * 74,
      });
      addFloors(site, building, use, points);
    });
  }
  // Runs after the plans, so the labels draw their QR numbers after the check points and devices
  // have drawn theirs.
  for (const { id: projectId } of site.projects.all) {
    for (let count = 0; count < 10; count++) site.labels.add({ projectId, qrNo: site.nextQrNo() });
  }
}

/**
 * Lists floors from the lowest up: with 5 underground floors, index 0 is B5 and index 4 is B1;
 * floors above ground follow. Index 0 is thus the lowest floor, which gets the control room, and
 * `addFloor` mirrors those with an odd index.
 */
function addFloors(site: Site, building: Building, use: BuildingPlan[1], points: number): void {
  const names = [
    ...Array.from({ length: building.undergroundFloor }, (_, index) => `B${building.undergroundFloor - index}层`),
    ...Array.from({ length: building.upstairsFloor }, (_, index) => `${index + 1}层`),
  ];
  names.forEach((floorName, index) => {
    const floor = addFloor(site, building, floorName, use, index);
    const special = index === 0 ? [controlRoom, forecourt] : [];
    for (let number = 0; number < points; number++) {
      // On the lowest floor, the two special spots replace templates 0 and 1 in the first round
      // only; number 2 continues with template 2. Elsewhere, `special` is empty and the templates
      // start at 0.
      const here = special[number] ?? spots[use][number % spots[use].length];
      addCheckPoint(site, building, floor, here, number);
    }
  });
}

/** The top floor of the conference centre has no floor plan, for testing. */
export function addFloor(site: Site, { id, projectId, buildingName }: Building, floorName: string, use: BuildingUse, index = 0) {
  const mirrored = index % 2 === 1;
  // The name carries use, mirroring and title, such as `office-true-` followed by building and
  // floor. Encoding keeps the Chinese characters valid in a URL.
  const drawing = encodeURIComponent(`${use}-${mirrored}-${buildingName}${floorName}`);
  const planUrl = buildingName === '会议中心' && floorName === '4层' ? '' : `{files}/floor/${drawing}.svg`;
  return site.floors.add({ projectId, buildingId: id, floorName, use, mirrored, planUrl });
}

/**
 * Stores the check point before its devices, because they refer to its ID and `addDevice` may
 * change its status.
 */
export function addCheckPoint(site: Site, building: Building, floor: Floor, here: Spot, number: number): CheckPoint {
  const { random } = site;
  // Number 7 gives side 2 (7 % 5) and, counted from 1, location 08.
  const side = sides[number % sides.length];
  const place = { projectId: building.projectId, buildingId: building.id, buildingFloorId: floor.id };
  const lng = building.lng + random.between(-30, 30);
  const lat = building.lat + random.between(-30, 30);
  // `bdEncrypt` is given degrees, so the values are scaled down here and scaled up again when
  // stored.
  const onMap = bdEncrypt(lng / 100_000, lat / 100_000);
  const dates = {
    createTime: timeText(ago(random.between(200, 700) * day)),
    lastModifyTime: timeText(ago(random.between(1, 90) * day)),
  };
  const point = site.checkPoints.add({
    ...place,
    ...dates,
    pointName: `${floor.floorName}${side}${here.name}`,
    pointLocation: `${side}${String(number + 1).padStart(2, '0')}号位`,
    qrNo: site.nextQrNo(),
    orgId: random.pick(site.orgUnits.where({ projectId: building.projectId, orgType: 3 })).id,
    manageRegion: `${building.buildingName}${side}`,
    imgUrl: '{files}/spot/' + encodeURIComponent(here.name) + '.svg',
    lng,
    lat,
    baiduLng: accMul(onMap.lng, 100_000),
    baiduLat: accMul(onMap.lat, 100_000),
    deviceStatus: 1,
  });
  // Adds one record per type, not per item: the hydrant template gives three records, one of them
  // with `num` 2.
  for (const [name, num] of Object.entries(here.devices)) addDevice(site, point, name, num);
  return point;
}

export function addDevice(site: Site, point: CheckPoint, name: string, num: number, spot?: string): void {
  // The draws form one sequence, so an additional or moved draw changes the data generated after
  // it. The draw for `iotBound` happens only for types with a `deviceType` other than 1.
  const { random } = site;
  // An unknown name leaves `type` undefined, and reading its ID then fails.
  const type = site.deviceTypes.where({ deviceName: name })[0];
  const { projectId, buildingId, buildingFloorId, createTime, lastModifyTime } = point;
  const deviceStatus = random.chance(0.03) ? 2 : 1;
  site.devices.add({
    projectId,
    buildingId,
    buildingFloorId,
    checkPointId: point.id,
    deviceTypeId: type.id,
    deviceType: type.deviceType,
    deviceName: name,
    qrNo: site.nextQrNo(),
    num,
    brand: random.pick(brands),
    model: `${type.pinYinInitials}-${random.between(1, 9)}00`,
    spec: '',
    memo: '',
    imgUrl: `{files}/device/${encodeURIComponent(name)}.svg`,
    expiryDate: '',
    expiryDateEnd: '',
    sendModifyTime: '',
    sendModifyTimeEnd: '',
    deviceStatus,
    iotBound: type.deviceType !== 1 && random.chance(0.85),
    createTime,
    lastModifyTime,
    ...(spot ? { spot } : {}),
  });
  // One faulty device marks the whole check point; a normal one added later does not reset it.
  if (deviceStatus === 2) site.checkPoints.change(point.id, { deviceStatus });
}
