/*
 * Stores the results of inspecting a check point within a task and reads them back as an entry
 * sheet, as history or as a paged list. The single and the bulk upload end in the same save step,
 * which sets the result of the task point, stores the record and passes it on to create repair
 * orders. Uploads are matched to task points first, and nothing is stored if that fails. The list
 * starts from records but is filtered and counted by device, because a record can cover several.
 */
import { inRows, includesText, needs, page, pick, type Call, type Paging, type Routes } from '../routes';
import { devicesOf, sheetOf, type CheckedDevice, type CheckRecord } from '../site/check-records';
import type { User } from '../site/people';
import { createRepairOrders } from '../site/repairs';
import type { Site } from '../site/site';
import type { TaskPoint } from '../site/tasks';
import { timeText } from '../site/time';
import { describeDevice, describeTask, describeTaskPoint, pointFields, taskFields } from './task';

/**
 * An upload gives the fault type of an item as `deviceFaultType`; `save` stores it as `faultType`.
 */
type SentDevice = Omit<CheckedDevice, 'checkItemTaskList'> & {
  checkItemTaskList: (CheckedDevice['checkItemTaskList'][number] & { deviceFaultType?: string })[];
};

interface SentRecord<D = SentDevice> {
  taskId: number;
  checkPointId: number;
  checkRecords: D[];
  imageUrls: string[];
}

/** The field names of `findCheckPointDeviceCheckItem`, which differ from those of stored and downloaded records. */
type SheetDevice = Omit<SentDevice, 'deviceQrNo' | 'deviceCount'> & { qrNo: string; num: number };

const sentFields = `${pointFields} taskId imageUrls`;
const sheetFields = `${sentFields} taskName ${inRows('checkRecords', 'deviceName deviceTypeId qrNo num checkItemTaskList')}`;
const downloadFields = `${sentFields} createUserName
  ${inRows('checkRecords', 'deviceName deviceTypeId deviceQrNo deviceCount createTime checkItemTaskList')}`;

/**
 * Returns undefined if either ID is missing or 0, so that an incomplete key is not used as a
 * filter.
 */
function findPoint(site: Site, { taskId, checkPointId }: { taskId: number; checkPointId: number }): TaskPoint | undefined {
  return taskId && checkPointId ? site.taskPoints.where({ taskId, checkPointId })[0] : undefined;
}

function save(
  { site, user, projectId }: { site: Site; user: User; projectId: number },
  sent: SentRecord,
  { id }: TaskPoint,
): void {
  const { taskId, checkPointId, checkRecords, imageUrls } = sent;
  const createTime = timeText();
  // One device that needs handling makes the whole record faulty: flags false, true, false give 1.
  // A record without such a device, even an empty one, gives 2.
  const result = checkRecords.some(({ needHandle }) => needHandle) ? 1 : 2;
  // A device's own `createTime` wins over the time of saving. The `faultType` of an item is
  // overwritten, so an item without `deviceFaultType` ends up with none.
  const devices = checkRecords.map((device) => ({
    ...device,
    createTime: device.createTime ?? createTime,
    checkItemTaskList: device.checkItemTaskList.map((item) => ({ ...item, faultType: item.deviceFaultType })),
  }));
  // The task point holds just the latest outcome: a repeated save overwrites it here but adds
  // another record below.
  site.taskPoints.change(id, { taskCheckPointStatus: result, checkerId: user.id, checkTime: createTime });
  const record = { projectId, taskId, checkPointId, checkerId: user.id, createTime, result, imageUrls, devices };
  // Repair orders are made from what `add` returns, so the record has to be stored first.
  createRepairOrders(site, site.checkRecords.add(record));
}

/**
 * Records from one bulk upload can share a `createTime`; then the higher ID comes first.
 */
const latestFirst = (one: CheckRecord, other: CheckRecord) => other.createTime.localeCompare(one.createTime) || other.id - one.id;

interface RecordQuery extends Paging {
  startDate?: string;
  endDate?: string;
  checkerName?: string;
  checkPointName?: string;
  checkPointQrNo?: string;
  buildingIds?: number[];
  buildingFloorIds?: number[];
  /** 0 normal, 1 fault. */
  checkResults?: number[];
  checkTypes?: number[];
}

/** One row for each device of the record. */
function rowsOf(site: Site, record: CheckRecord) {
  const { id, taskId, checkPointId, createTime, checkerId } = record;
  // The point exists because `findRecords`, which supplies the records, keeps just those whose
  // point it found.
  const point = site.checkPoints.get(checkPointId)!;
  const { buildingName, floorName } = site.placeOf(point);
  return devicesOf(site, record).map(({ deviceName, deviceQrNo, needHandle }) => ({
    id,
    taskId,
    checkPointId,
    createTime,
    deviceName,
    deviceQrNo,
    buildingName,
    floorName,
    imgUrl: point.imgUrl,
    checkPointName: point.pointName,
    checkPointQrNo: point.qrNo,
    pointLocation: point.pointLocation,
    checkerName: site.users.get(checkerId)?.userName,
    checkResult: needHandle ? 1 : 0,
    checkType: site.tasks.get(taskId)?.taskType,
  }));
}

function findRecords({ site, projectId, body }: Call<RecordQuery>): CheckRecord[] {
  const { startDate, endDate, checkerName, checkPointName, checkPointQrNo, buildingIds, buildingFloorIds, checkTypes } = body;
  const wanted = { projectId, buildingId: buildingIds, buildingFloorId: buildingFloorIds };
  const points = new Set(
    site.checkPoints
      .where(wanted)
      .filter(({ pointName, qrNo }) => includesText(pointName, checkPointName) && includesText(qrNo, checkPointQrNo))
      .map(({ id }) => id),
  );
  // Times are compared as text by their date part, so a record from the evening of the end day
  // still counts; the longer uncut text would sort after `endDate`.
  return site.checkRecords
    .where({ projectId })
    .filter(
      ({ checkPointId, checkerId, createTime, taskId }) =>
        points.has(checkPointId) &&
        createTime.slice(0, 10) >= (startDate || '') &&
        createTime.slice(0, 10) <= (endDate || '9999') &&
        includesText(site.users.get(checkerId)?.userName, checkerName) &&
        (!checkTypes?.length || checkTypes.includes(site.tasks.get(taskId)?.taskType ?? 0)),
    )
    .sort(latestFirst);
}

export const checkRecord: Routes = {
  '/checkRecord/findCheckPointDeviceCheckItem': (call: Call<{ taskId: number; checkPointId: number }>) => {
    const { site, body } = call;
    const point = findPoint(site, body);
    const task = site.tasks.get(body.taskId);
    if (!point || !task) return { status: 500, msg: '巡查点不在工单中' };
    // The sheet uses `qrNo` and `num` for what a record calls `deviceQrNo` and `deviceCount`;
    // `saveCheckRecord` reverses this.
    const devices = sheetOf(site, task, point.checkPointId).map(({ deviceQrNo: qrNo, deviceCount: num, ...device }) => ({
      ...device,
      qrNo,
      num,
    }));
    const checkPoint = pick(describeTaskPoint(site, point), pointFields);
    return { object: { checkPoint, task: pick(describeTask(call, task), taskFields), devices } };
  },

  '/checkRecord/saveCheckRecord': needs(sheetFields, (call: Call<SentRecord<SheetDevice>>) => {
    const point = findPoint(call.site, call.body);
    if (!point) return { status: 500, msg: '巡查点不在工单中' };
    const checkRecords = call.body.checkRecords.map(({ qrNo: deviceQrNo, num: deviceCount, ...device }) => ({
      ...device,
      deviceQrNo,
      deviceCount,
    }));
    save(call, { ...call.body, checkRecords }, point);
    return {};
  }),

  /** Saves all records, or none if one of them is invalid. In strict mode, it saves the valid ones. */
  '/checkRecord/saveOfficeCheckRecord': needs(downloadFields, (call: Call<SentRecord[]>) => {
    // The points are looked up before the first save, because a failure halfway would leave
    // earlier records stored.
    const points = call.body.map((sent) => findPoint(call.site, sent));
    if (points.includes(undefined)) return { status: 500, msg: '巡查点不在工单中' };
    call.body.forEach((sent, index) => save(call, sent, points[index]!));
    return {};
  }),

  '/checkRecord/findTaskCheckPointCheckRecord': (call: Call<{ checkPointId: number; taskId?: number; id?: number }>) => {
    const { site, body } = call;
    const { checkPointId, taskId, id } = body;
    const records = site.checkRecords.where({ checkPointId }).sort(latestFirst);
    // Without `id` and `taskId` this is the point's latest record; a given one must match.
    const record = records.find((row) => (!id || row.id === id) && (!taskId || row.taskId === taskId));
    const point = record && findPoint(site, record);
    const task = record && site.tasks.get(record.taskId);
    if (!point || !task) return { object: {} };
    // The status comes from the record shown, since the task point may already carry the result of
    // a later save. The history in `oldCheckRecord` covers the whole point, whatever `id` or
    // `taskId` was given.
    return {
      object: {
        TaskCheckPoint: { ...pick(describeTaskPoint(site, point), pointFields), taskCheckPointStatus: record.result },
        task: pick(describeTask(call, task), taskFields),
        checkRecords: devicesOf(site, record).map((device) => describeDevice(device, '')),
        imageUrls: record.imageUrls,
        oldCheckRecord: records.map(({ id, createTime }) => ({ id, createTime })),
      },
    };
  },

  '/checkRecord/findCheckRecordList': (call: Call<RecordQuery>) => {
    const { checkResults, pageIndex } = call.body;
    // `checkResults` applies to device rows, so it has to follow the flattening. A record with one
    // faulty device among three yields one row for 1 and two rows for 0, and `totalCount` counts
    // these rows.
    const rows = findRecords(call)
      .flatMap((record) => rowsOf(call.site, record))
      .filter(({ checkResult }) => !checkResults?.length || checkResults.includes(checkResult));
    return { object: { checkRecordList: page(rows, { pageIndex, pageSize: 15 }), totalCount: rows.length } };
  },
};
