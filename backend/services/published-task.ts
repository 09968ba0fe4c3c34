/*
 * Lets managers list, inspect, save and delete tasks. Published tasks and the work orders made
 * from them share one table: `typeTask` 0 marks a published task, and a work order refers to its
 * task by `parentId`. A save passes from the permission check through validation to the stored
 * row, and then work orders are created or updated from it. Nothing is written before the checks
 * have passed. Replies rename and reduce the stored fields to what each view expects.
 */
import { includesText, inRows, needs, page, pick, type Call, type Paging, type Reply, type Routes } from '../routes';
import { hasPermission } from '../site/people';
import { dayOf, type Schedule } from '../site/periods';
import type { Site } from '../site/site';
import { checkPointIdsOf, status, type Task } from '../site/tasks';
import { dateText } from '../site/time';
import { changeOrder, updateWorkOrders, createWorkOrders, deleteTasks } from '../site/work-orders';
import { cycleOf, describeTask, periodOf } from './task';

/**
 * `typeTask` 0 asks for published tasks, 1 for work orders. The period limits are compared with
 * days, so they must be plain day text.
 */
interface TaskQuery extends Paging {
  taskStatusArr?: number[];
  typeTask: number;
  taskName?: string;
  parentId?: number | string;
  periodStartTime?: string;
  periodEndTime?: string;
}

/**
 * People arrive as objects but are stored as plain ID lists, see `idsOf`.
 */
interface SentTask extends Schedule {
  id?: number;
  taskName?: string;
  remark?: string;
  taskType: number;
  remindTime?: number;
  review: number;
  executorUserList?: { userId: number }[];
  reviewUserList?: { userId: number }[];
  checkPointIds?: number[];
}

const editTasks = 'task_manage_edit';
const notAllowed: Reply = { status: 500, msg: '没有任务管理权限' };

/** Row of a published task in lists. */
function describeParent(site: Site, task: Task) {
  const { id, taskName, taskStatus } = task;
  // Progress of a published task is counted in work orders, not in check points.
  const orders = site.tasks.where({ parentId: id });
  return {
    id,
    taskName,
    taskStatus,
    periodStartTimeDesc: periodOf(task),
    taskPeriodTypeDesc: cycleOf(task),
    totalCount: orders.length,
    completedNum: orders.filter(({ taskStatus }) => taskStatus === status.completed).length,
  };
}

function describeOrder(call: Call, task: Task) {
  // Builds on the general task description and renames its counts for this list, for example
  // `checkedCount` to `checkedNum`. The rate gets its percent sign here.
  const { id, taskName, taskStatus, periodStartTimeDesc, taskPeriodTypeDesc, ...counts } = describeTask(call, task);
  const { checkPointNum, checkedCount: checkedNum, normalCount, faultCount: faultNum, faultRate } = counts;
  const period = { periodStartTimeDesc, taskPeriodTypeDesc };
  return { id, taskName, taskStatus, ...period, checkPointNum, checkedNum, normalCount, faultNum, faultNumDesc: `${faultRate}%` };
}

function devicesAt(site: Site, checkPointIds: number[]) {
  // Without check points there can be no devices, so the result doesn't depend on how `where`
  // treats an empty array.
  if (!checkPointIds.length) return [];
  return site.devices.where({ checkPointId: checkPointIds }).map((device) => {
    // There are two QR numbers in a row: `qrNo` is the label of the check point, `deviceQrNo` that
    // of the device.
    const { pointName, pointQrNo: qrNo, pointLocation, buildingName, floorName } = site.placeOf(device);
    const { id, checkPointId, deviceName, qrNo: deviceQrNo } = device;
    return { id, checkPointId, pointName, qrNo, deviceName, deviceQrNo, buildingName, floorName, pointLocation };
  });
}

/** Validates a task. Returns an error message or ''. */
function validateTask(site: Site, projectId: number, sent: SentTask, old?: Task): string {
  const { taskName, periodType, taskPeriodType, periodStartTime, periodEndTime, executorUserList, reviewUserList, review } = sent;
  // Must come first, because the checks below pass both times to `dayOf`.
  if (!taskName || !periodStartTime || !periodEndTime) return '任务信息不完整';
  // Written as a negated range so that a missing value fails too: comparing undefined with a
  // number is false.
  if (periodType === 0 && !(taskPeriodType >= 0 && taskPeriodType <= 7)) return '任务周期不正确';
  // Compares days, so a task may start and end on the same day.
  if (dayOf(periodEndTime) < dayOf(periodStartTime)) return '任务结束时间不能早于开始时间';
  // Applies to new tasks only. Otherwise a task whose period is over could no longer be edited.
  if (!old && dayOf(periodEndTime) < dateText()) return '任务结束时间不能早于今天';
  if (!executorUserList?.length || !sent.checkPointIds?.length) return '请选择执行人和巡查点';
  if (review === 1 && !reviewUserList?.length) return '请选择审核人';
  // Names are unique among the published tasks of a project. Work orders skip the check. A task
  // may keep its own name: saving task 7 unchanged finds only row 7, which is excluded. For a new
  // task there is nothing to exclude, so any hit counts.
  const isTaken = !old?.typeTask && site.tasks.where({ projectId, typeTask: 0, taskName }).some(({ id }) => id !== old?.id);
  return isTaken ? '任务名称已存在' : validateTimes(sent);
}

/**
 * Daily check times matter only for `periodType` 1 with a `checkCount` of 1. Other schedules pass
 * unchecked.
 */
function validateTimes({ periodType, checkCount, checkStartTime = '', checkEndTime = '', intervalTime = 1 }: SentTask): string {
  if (periodType !== 1 || checkCount !== 1) return '';
  // Drops the date and compares times of day as text: '17:30:00' is after '08:00:00'. Equal times
  // are rejected, and so are two missing ones, since both are ''.
  if (checkEndTime.slice(11) <= checkStartTime.slice(11)) return '巡查结束时间必须晚于开始时间';
  return intervalTime >= 1 && intervalTime <= 24 ? '' : '任务间隔应为1到24小时';
}

const taskFields = `taskName remark taskType periodType taskPeriodType periodStartTime periodEndTime remindTime checkCount checkStartTime
  checkEndTime intervalTime review executorUserList reviewUserList`;
/**
 * The field list depends on the schedule. `periodType` serves as an index: 0 adds
 * `taskPeriodType`, 1 adds `checkCount`, and any other value adds nothing. Check times join only
 * if `checkCount` isn't 0.
 */
const sentFields = ({ periodType, checkCount }: SentTask) =>
  `projectId taskName taskType periodType periodStartTime periodEndTime remindTime review checkPointIds
  ${inRows('executorUserList', 'userId userName')}
  ${['taskPeriodType', 'checkCount'][periodType] ?? ''} ${periodType === 1 && checkCount ? 'checkStartTime checkEndTime' : ''}`;

const idsOf = (people: { userId: number }[] = []) => people.map(({ userId }) => userId);

/** Routes for managers, who publish tasks. The backend creates work orders from published tasks. */
export const publishedTask: Routes = {
  '/task/app/findTaskList': (call: Call<TaskQuery>) => {
    const { site, projectId, body } = call;
    const { typeTask, taskName, taskStatusArr, periodStartTime, periodEndTime, parentId } = body;
    // Holds the matches before the status filter, so that the counts per status stay the same when
    // the user switches between statuses. A task matches if its period overlaps the requested one:
    // days 3 to 10 match a query for 8 to 15, because 3 <= 15 and 10 >= 8.
    const named = site.tasks
      .where({ parentId, projectId, typeTask })
      .filter(
        (row) =>
          includesText(row.taskName, taskName) &&
          (!periodEndTime || dayOf(row.periodStartTime) <= periodEndTime) &&
          (!periodStartTime || dayOf(row.periodEndTime) >= periodStartTime),
      );
    const found = named.filter(({ taskStatus }) => !taskStatusArr?.length || taskStatusArr.includes(taskStatus));
    // Open work orders are sorted by start time, all other tasks from newest to oldest.
    const isUpcoming = typeTask === 1 && found.some(({ taskStatus }) => taskStatus <= status.executing);
    // Decided once for the whole list: a single open work order is enough to sort all of it by
    // start time. Rows with equal start times fall back to the higher ID first.
    found.sort((one, other) => (isUpcoming ? one.periodStartTime.localeCompare(other.periodStartTime) : 0) || other.id - one.id);
    const count = (taskStatus: number) => named.filter((row) => row.taskStatus === taskStatus).length;
    // `totalCount` counts published tasks, even in a list of work orders. Three orders with the
    // parents 5, 5 and 6 give a `totalCount` of 2 and a `taskCount` of 3. A row whose parent is 0
    // counts by its own ID.
    return {
      object: {
        taskList: page(found, body).map((row) => (typeTask ? describeOrder(call, row) : describeParent(site, row))),
        totalCount: new Set(found.map((row) => row.parentId || row.id)).size,
        taskCount: found.length,
        executing: count(status.executing),
        notStarted: count(status.notStarted),
        completed: count(status.completed),
        expired: count(status.expired),
        toBeAudit: count(status.waiting),
      },
    };
  },

  '/task/app/findTaskById': ({ site, projectId, body }: Call<{ id: number }>) => {
    // An undefined ID would drop the condition and return some task of the project. 'none' matches
    // no row.
    const [task] = site.tasks.where({ id: body.id || 'none', projectId });
    if (!task) return { status: 500, msg: '任务不存在或已被删除' };
    const { executorIds, reviewerIds, periodType } = task;
    // Saving stores a default of 7 if no cycle was sent, so the value says nothing for other
    // period types and is hidden.
    const taskPeriodType = periodType ? undefined : task.taskPeriodType;
    // A person who has left the project stays in the list, but without an `orgUserId`.
    const people = (ids: number[]) =>
      ids.map((userId) => {
        const [member] = site.members.where({ userId, projectId });
        return { userId, userName: site.users.get(userId)?.userName, orgUserId: member?.id };
      });
    const deviceList = devicesAt(site, checkPointIdsOf(site, task)).map(({ pointLocation: location, ...row }) => ({
      ...row,
      location,
    }));
    const lists = { executorUserList: people(executorIds), reviewUserList: people(reviewerIds) };
    return { object: { task: pick({ ...task, ...lists, taskPeriodType }, taskFields), deviceList } };
  },

  /** One row for each device type at a check point. Check points without devices have one row, too. */
  '/task/app/findCheckPointListBuildingAndSys': ({ site, projectId }) => {
    // Collects the distinct device types per check point in one pass. Check points without devices
    // get no entry.
    const typesAt = new Map<number, Set<number>>();
    for (const { checkPointId, deviceTypeId } of site.devices.where({ projectId })) {
      const types = typesAt.get(checkPointId);
      if (types) types.add(deviceTypeId);
      else typesAt.set(checkPointId, new Set([deviceTypeId]));
    }
    const rows = site.checkPoints
      .where({ projectId })
      .flatMap(({ id: c, buildingId: b, buildingFloorId: f, pointName: pn, qrNo: q }) => {
        const place = { b, bn: site.buildings.get(b)?.buildingName, f, fn: site.floors.get(f)?.floorName, c, pn, q };
        // Two types at a check point give two rows. The placeholder 0 stands for no device: the
        // type lookup is expected to find nothing, so a single row with only the place remains.
        return [...(typesAt.get(c) ?? [0])].map((t) => {
          const type = site.deviceTypes.get(t);
          if (!type) return place;
          return { ...place, s: type.parentId, sn: site.deviceTypes.get(type.parentId)?.deviceSysName, t, tn: type.deviceName };
        });
      });
    return { object: rows };
  },

  '/task/app/findDeviceList': ({ site, body }: Call<{ checkPointIds: number[] }>) => ({
    object: devicesAt(site, body.checkPointIds),
  }),

  /** Creates a task. With an ID, replaces a published task or a single work order. */
  '/task/app/saveTask': needs(sentFields, ({ site, user, projectId, body }: Call<SentTask>) => {
    if (!hasPermission(site, user.id, projectId, editTasks)) return notAllowed;
    const { id, executorUserList, reviewUserList, remark = '', taskPeriodType = 7, taskName = '', ...schedule } = body;
    const old = id ? site.tasks.get(id) : undefined;
    // Covers two cases: an unknown ID, where `old` is undefined, and a task of another project.
    // Without an ID the request creates a task.
    if (id && old?.projectId !== projectId) return { status: 500, msg: '任务不存在或已被删除' };
    const msg = validateTask(site, projectId, body, old);
    if (msg) return { status: 500, msg };
    const people = { executorIds: idsOf(executorUserList), reviewerIds: idsOf(reviewUserList) };
    // These undefined values are spread first, so whatever the request sends replaces them. When a
    // task switches to a schedule without check times, they overwrite the former ones, which would
    // otherwise survive the change.
    const left = { checkCount: undefined, checkStartTime: undefined, checkEndTime: undefined, intervalTime: undefined };
    const task = { ...left, ...schedule, ...people, projectId, remark, taskPeriodType, taskName };
    // A work order is changed by itself, and the general update must follow so that it sees the
    // new values. A published task goes to `createWorkOrders` instead.
    if (old?.typeTask) {
      changeOrder(site, old, task);
      updateWorkOrders(site);
    } else {
      // Only new tasks get these values. An edited task keeps its type and status.
      const published = { parentId: 0, typeTask: 0, taskStatus: status.notStarted };
      createWorkOrders(site, old ? site.tasks.change(id, task)! : site.tasks.add({ ...task, ...published }));
    }
    return {};
  }),

  '/task/app/deletedTask': needs('projectId deleted ids', ({ site, user, projectId, body }: Call<{ ids: number[] }>) => {
    if (!hasPermission(site, user.id, projectId, editTasks)) return notAllowed;
    // An empty list must not select the whole project, hence 'none'. IDs from other projects are
    // ignored, and the request fails only if no task remains.
    const tasks = site.tasks.where({ id: body.ids?.length ? body.ids : 'none', projectId });
    if (!tasks.length) return { status: 500, msg: '任务不存在或已被删除' };
    deleteTasks(site, tasks);
    return {};
  }),
};
