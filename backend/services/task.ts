/*
 * Serves work orders to the app: lists, details, scanned check points, offline download and
 * review. `workOrders` and `myTasks` select the orders, `describeTask` derives counts, rates and
 * texts from the stored check points at each read, and `pick` selects the fields to send. A check
 * point's result is 0 while unchecked, 1 if faulty and 2 if normal. In a review, `canReview` must
 * accept every order before `review` changes the first one; a rejection also resets the check
 * points, and each result ends with an update of the parent task.
 */
import { inRows, includesText, needs, page, pick, type Call, type Paging, type Routes } from '../routes';
import { devicesOf, latestRecord, sheetOf, type CheckedDevice } from '../site/check-records';
import { announceRejection } from '../site/messages';
import type { User } from '../site/people';
import { dayOf } from '../site/periods';
import type { Site } from '../site/site';
import type { Filter } from '../site/table';
import { isAssignedTo, runsIn, updateTaskStatus, status, type Task, type TaskPoint } from '../site/tasks';

/**
 * Indexed by `taskType`, so the order of the names must not change.
 */
const typeNames = ['巡查', '检查', '保养'];
/**
 * Indexed by `taskPeriodType`.
 */
const cycleNames = ['每两年', '每年', '每半年', '每季度', '每两月', '每月', '每半月', '每周'];
/**
 * Indexed by `periodType`. The first entry only fills the place of 0, for which `cycleOf` uses
 * `cycleNames`.
 */
const periodNames = ['', '日常', '自定义'];

interface Scope {
  site: Site;
  user: User;
  projectId: number;
}

/** Work orders of a project, latest first. */
export function workOrders({ site, projectId }: Omit<Scope, 'user'>, filter: Filter<Task>): Task[] {
  // `typeTask: 1` picks the work orders and leaves out other tasks, such as the parents that
  // `review` updates.
  return site.tasks
    .where({ projectId, typeTask: 1, ...filter })
    .sort((one, other) => other.periodStartTime.localeCompare(one.periodStartTime));
}

/** Work orders that the user executes or reviews. */
export function myTasks(scope: Scope, filter: Filter<Task>): Task[] {
  return workOrders(scope, filter).filter((row) => isAssignedTo(row, scope.user.id));
}

/**
 * A `periodType` of 2 gives `自定义`. With 0, the cycle decides: a `taskPeriodType` of 5 gives `每月`.
 */
export const cycleOf = ({ periodType, taskPeriodType }: Task): string =>
  periodType ? periodNames[periodType] : cycleNames[taskPeriodType];

/** Date range or time range of a task, as text. */
export function periodOf({ typeTask, periodStartTime, periodEndTime, checkStartTime, checkEndTime }: Task): string {
  // The time range needs both check times; otherwise the days of the period are shown. `2024-05-01
  // 08:00:00` and `2024-05-01 17:30:00` become `2024-05-01 08:00 至 17:30`, where the end has no
  // date of its own.
  return typeTask && checkStartTime && checkEndTime
    ? `${checkStartTime.slice(0, 16)} 至 ${checkEndTime.slice(11, 16)}`
    : `${dayOf(periodStartTime)} 至 ${dayOf(periodEndTime)}`;
}

/** A work order with its progress, as the app shows it. */
export function describeTask({ site, user }: { site: Site; user: User }, task: Task) {
  const points = site.taskPoints.where({ taskId: task.id });
  const count = (result: number) => points.filter(({ taskCheckPointStatus }) => taskCheckPointStatus === result).length;
  const names = (ids: number[]) => ids.map((id) => site.users.get(id)?.userName);
  const faultCount = count(1);
  const normalCount = count(2);
  const checkedCount = faultCount + normalCount;
  // An order without stored points falls back to the number of its planned check points, and to 0
  // without those.
  const checkPointNum = points.length || (task.checkPointIds?.length ?? 0);
  // Takes the list of IDs out of the reply; `_` is not used.
  const { checkPointIds: _, ...fields } = task;
  // The two rates have different bases. With 30 points, 7 checked and 2 of them faulty,
  // `checkedRate` is 7 of 30, rounded to 23, and `faultRate` is 2 of 7, kept to two decimals as
  // 28.57. Both are 0 when there is nothing to divide by. `isReview` depends on the user passed
  // in: it is 1 only for a reviewer of an order that is waiting.
  return {
    ...fields,
    checkPointNum,
    checkedCount,
    noCheckedCount: checkPointNum - checkedCount,
    normalCount,
    faultCount,
    checkedRate: checkPointNum ? Math.round((checkedCount / checkPointNum) * 100) : 0,
    faultRate: checkedCount ? Math.round((faultCount / checkedCount) * 10000) / 100 : 0,
    taskTypeDesc: typeNames[task.taskType],
    taskPeriodTypeDesc: cycleOf(task),
    title: `共${checkPointNum}个巡查点，${task.periodEndTime}截止`,
    periodStartTimeDesc: periodOf(task),
    taskExecutorsName: names(task.executorIds),
    taskReviewName: names(task.reviewerIds),
    isReview: task.taskStatus === status.waiting && task.reviewerIds.includes(user.id) ? 1 : 0,
  };
}

/** A check point of a work order, as the app shows it. */
export function describeTaskPoint(site: Site, taskPoint: TaskPoint) {
  // Expects that the check point still exists.
  const point = site.checkPoints.get(taskPoint.checkPointId)!;
  const { buildingName, floorName } = site.placeOf(point);
  // The check point's own `id` is not taken over, so `id` in the result stays that of the task
  // point, and `checkPointId` names the check point.
  const { projectId, qrNo, pointName: checkPointName, pointLocation, imgUrl } = point;
  return { ...taskPoint, projectId, qrNo, checkPointName, pointLocation, imgUrl, buildingName, floorName };
}

export const taskFields = `id taskName taskType taskStatus periodType taskTypeDesc taskPeriodTypeDesc periodStartTimeDesc title checkPointNum
  checkedCount noCheckedCount normalCount faultCount faultRate taskExecutorsName`;
const detailFields = `${taskFields} review remark taskReviewName isReview`;
export const pointFields = 'id checkPointId checkPointName qrNo taskCheckPointStatus buildingName floorName pointLocation';
const deviceFields = 'id checkPointId deviceTypeId num deviceName qrNo imgUrl brand spec model memo';
const itemFields = `id checkName checkType checkSpecification minValue maxValue unit checkResult checkValue hideTip faultType
  resultDescription`;

/** A device of a check record, with its check items. */
export const describeDevice = (device: CheckedDevice, fields: string) => ({
  ...pick(device, `deviceName deviceQrNo deviceCount createTime handleStatus faultDeviceCount faultDescription ${fields}`),
  checkItemTaskList: device.checkItemTaskList.map((item) => pick(item, itemFields)),
});

interface TaskQuery extends Paging {
  id?: number;
  /**
   * Empty or missing means all statuses.
   */
  taskStatusArr?: number[];
  taskType?: number;
  typeTask?: number;
  taskName?: string;
  /** `startTime` and `endTime` are months, "YYYY-MM". */
  startTime?: string;
  endTime?: string;
}

interface PointQuery extends Paging {
  id: number;
  name?: string;
  taskCheckPointStatus?: number;
  buildingId?: number;
  buildingFloorId?: number;
}

interface Review {
  /** 1 submitted, 2 rejected, 3 accepted. */
  reviewStatus: number;
  taskIds: number[];
  reviewOpinion?: string;
  /**
   * These are IDs of memberships, not of users; `review` translates them.
   */
  executorUserList?: { id: number }[];
  /**
   * A new deadline for a rejected order. If it is empty, the old one stays.
   */
  periodEndTime?: string;
}

function findPoints(
  site: Site,
  { id: taskId, name, taskCheckPointStatus, buildingId, buildingFloorId }: PointQuery,
): TaskPoint[] {
  // Status is stored with the task point, but building, floor and name belong to the check point,
  // so they need this second lookup. A point that fails it gives undefined and drops out.
  return site.taskPoints.where({ taskId, taskCheckPointStatus }).filter(({ checkPointId }) => {
    const [point] = site.checkPoints.where({ id: checkPointId, buildingId, buildingFloorId });
    // One search text serves for both the name and the QR number.
    return point && (includesText(point.pointName, name) || includesText(point.qrNo, name));
  });
}

function canReview({ user, body }: Call<Review>, task: Task): boolean {
  // Submitting is up to the executors while the order is being executed. The decision is up to the
  // reviewers, and only while the order is waiting.
  if (body.reviewStatus === 1) return task.taskStatus === status.executing && task.executorIds.includes(user.id);
  return task.taskStatus === status.waiting && task.reviewerIds.includes(user.id);
}

const person = inRows('executorUserList', 'id parentId orgName orgType userName userId deleted');
const reviewFields: Record<number, string> = { 2: `reviewOpinion periodEndTime ${person}`, 3: 'reviewOpinion' };
/**
 * Submitting needs no fields beyond the common three, so `??` adds an empty text for it.
 */
const fieldsOfReview = ({ reviewStatus }: Review) => `projectId taskIds reviewStatus ${reviewFields[reviewStatus] ?? ''}`;

export const task: Routes = {
  /** Roles with their members. The search text matches names of people and roles. */
  '/task/app/findRole': ({ site, projectId, body }: Call<{ userName?: string }>) => {
    const members = site.members.where({ projectId });
    // Main and additional roles both count, so a person can appear in several groups. `orgUserId`
    // is the membership ID, the kind that `review` looks up. If the search text matches the role's
    // name, all its members stay.
    const groups = site.roles.all.map(({ id, roleName }) => ({
      id,
      roleName,
      userList: members
        .filter(({ roleId, otherRoleIds = [] }) => roleId === id || otherRoleIds.includes(id))
        .map(({ id: orgUserId, userId }) => ({ userId, userName: site.users.get(userId)!.userName, orgUserId }))
        .filter(({ userName }) => includesText(userName, body.userName) || includesText(roleName, body.userName)),
    }));
    // A search leaves out roles without a match; without a search, roles with no members are
    // listed too.
    return { object: body.userName ? groups.filter(({ userList }) => userList.length) : groups };
  },

  '/task/findMyTaskList': (call: Call<TaskQuery>) => {
    const { id, taskType, typeTask, taskStatusArr, taskName, startTime, endTime } = call.body;
    // Monthly statistics request no task type and include everybody's work orders.
    const all = typeTask && taskType === undefined ? workOrders(call, { id }) : myTasks(call, { id, taskType });
    const asked = all.filter((row) => includesText(row.taskName, taskName) && runsIn(row, startTime, endTime));
    // Counts before the status filter is applied, so the report shows all four statuses whichever
    // of them are selected.
    const count = (taskStatus: number) => asked.filter((row) => row.taskStatus === taskStatus).length;
    const found = taskStatusArr?.length ? asked.filter(({ taskStatus }) => taskStatusArr.includes(taskStatus)) : asked;
    return {
      object: {
        // The last three fields are for the monthly statistics.
        list: page(found, call.body).map((row) =>
          pick(describeTask(call, row), `${taskFields} checkedRate taskPeriodType checkCount`),
        ),
        totalCount: found.length,
        taskStatusReport: {
          executing: count(status.executing),
          completed: count(status.completed),
          toBeAudit: count(status.waiting),
          expired: count(status.expired),
        },
      },
    };
  },

  '/task/findTaskLocations': (call: Call<{ id: number }>) => {
    const { site, body } = call;
    const found = site.tasks.get(body.id);
    if (!found) return { status: 220, msg: '工单不存在' };
    const points = site.taskPoints.where({ taskId: found.id });
    // A list of IDs, which finds the devices of all points in one search. An order without points
    // skips that search and gets an empty list.
    const checkPointId = points.map((point) => point.checkPointId);
    return {
      object: {
        task: pick(describeTask(call, found), taskFields),
        taskCheckPointList: points.map((point) => pick(describeTaskPoint(site, point), `${pointFields} projectId`)),
        deviceList: points.length ? site.devices.where({ checkPointId }).map((device) => pick(device, deviceFields)) : [],
      },
    };
  },

  '/task/findTaskLocation': (call: Call<PointQuery>) => {
    const { site, body } = call;
    const found = site.tasks.get(body.id);
    if (!found) return { status: 220, msg: '工单不存在' };
    // Filtered before paging, so `totalCount` is the number of matches and not the size of the
    // page. The counts inside `task` ignore the filter.
    const points = findPoints(site, body);
    return {
      object: {
        // The pictures and `checkStartTime` are for the monthly statistics.
        list: page(points, body).map((point) => pick(describeTaskPoint(site, point), `${pointFields} imgUrl`)),
        task: { ...pick(describeTask(call, found), detailFields), checkStartTime: periodOf(found) },
        totalCount: points.length,
      },
    };
  },

  '/task/saveTaskReview': needs(fieldsOfReview, (call: Call<Review>) => {
    const { site, body } = call;
    const tasks = body.taskIds.map((id) => site.tasks.get(id));
    // The length is tested separately, because `every` is true for an empty list. One unknown
    // order, or one that the user may not review now, refuses the whole request before anything is
    // written.
    if (!tasks.length || !tasks.every((row) => row && canReview(call, row)))
      return { status: 500, msg: '工单状态已变更，请刷新后重试' };
    for (const row of tasks) review(site, row!, body);
    return {};
  }),

  '/task/findMyExecuteTaskList': (call: Call<TaskQuery>) => {
    // `myTasks` also returns orders that the user only reviews, so the executors are tested here
    // again.
    const mine = myTasks(call, { taskStatus: status.executing }).filter(
      ({ taskName, executorIds }) => executorIds.includes(call.user.id) && includesText(taskName, call.body.taskName),
    );
    const list = page(mine, call.body).map((row) => pick(describeTask(call, row), taskFields));
    return { object: { list, totalCount: mine.length } };
  },

  /** The user's work orders in which this check point has not been inspected yet. */
  '/task/findScanQrNoCheckTaskList': (call: Call<{ checkPointQrNo: string }>) => {
    // A missing code is replaced by a text, because an undefined condition would not filter and
    // some check point would be found.
    const [point] = call.site.checkPoints.where({ qrNo: call.body.checkPointQrNo || 'none' });
    // IDs of the orders in which this point is still unchecked. An unknown point is searched as 0,
    // again so that the condition does not vanish.
    const open = new Set(
      call.site.taskPoints.where({ checkPointId: point?.id ?? 0, taskCheckPointStatus: 0 }).map(({ taskId }) => taskId),
    );
    const mine = myTasks(call, { taskStatus: status.executing }).filter(
      ({ id, executorIds }) => open.has(id) && executorIds.includes(call.user.id),
    );
    return mine.length ? { listObj: mine.map((row) => pick(row, 'id taskName')) } : { status: 220, msg: '暂无数据' };
  },

  '/task/downloadOfflineTask': (call: Call<{ id: number }>) => {
    const { site, body } = call;
    const found = site.tasks.get(body.id);
    if (!found) return { status: 220, msg: '工单不存在' };
    const tcpList = site.taskPoints.where({ taskId: found.id }).map((point) => {
      const record = point.taskCheckPointStatus ? latestRecord(site, point) : undefined;
      // A checked point brings the devices of its latest record. An unchecked one, or one without
      // a record, gets the sheet for this order from `sheetOf`.
      const devices = record ? devicesOf(site, record) : sheetOf(site, found, point.checkPointId);
      return {
        ...pick(describeTaskPoint(site, point), `${pointFields} taskId`),
        checkRecords: devices.map((device) => describeDevice(device, 'deviceTypeId needHandle')),
        createUserName: call.user.userName,
      };
    });
    return { object: { task: pick(describeTask(call, found), detailFields), tcpList } };
  },
};

/** Applies the result of a review. A rejected work order starts again from the beginning. */
function review(site: Site, task: Task, { reviewStatus, reviewOpinion, executorUserList, periodEndTime }: Review): void {
  if (reviewStatus === 1) {
    // Orders with `review` set go on to the reviewers; the others are completed at once.
    site.tasks.change(task.id, { taskStatus: task.review ? status.waiting : status.completed });
  } else if (reviewStatus === 3) {
    site.tasks.change(task.id, { taskStatus: status.completed, reviewOpinion });
  } else {
    // Turns memberships into users. An unknown membership gives an empty array, which `flatMap`
    // drops.
    const chosen = (executorUserList ?? []).flatMap(({ id }) => site.members.get(id)?.userId ?? []);
    // The set removes duplicates, so users 4, 4 and 7 become 4 and 7; if nobody was chosen, the
    // executors stay. A new deadline also clears `checkEndTime`, after which `periodOf` shows days
    // instead of times.
    site.tasks.change(task.id, {
      taskStatus: status.executing,
      reviewOpinion,
      executorIds: chosen.length ? [...new Set(chosen)] : task.executorIds,
      ...(periodEndTime && { periodEndTime, checkEndTime: '' }),
    });
    // Every point is unchecked again, including those found normal, so the executors must repeat
    // the whole order.
    for (const { id } of site.taskPoints.where({ taskId: task.id })) {
      site.taskPoints.change(id, { taskCheckPointStatus: 0, checkerId: 0, checkTime: '' });
    }
    // Reads the order again after the changes, so the message is based on the new executors and
    // deadline.
    announceRejection(site, site.tasks.get(task.id)!);
  }
  // Comes last for all three results, so that the parent is updated from the order's new status.
  updateTaskStatus(site, task.parentId);
}
