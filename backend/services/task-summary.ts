/*
 * Computes the statistics of one month for a project: work orders, check results, devices and the
 * people who checked. `tasksOf` selects the work orders of the month and `pointsOf` takes their
 * check points from it, so the figures and the list of points rest on the same selection. Device
 * figures do not depend on work orders and come from the registered devices. The handlers only
 * read, and compute everything anew for each request.
 */
import { includesText, paged, pick, type Call, type Paging, type Routes } from '../routes';
import type { Site } from '../site/site';
import { runsIn, status, type Task, type TaskPoint } from '../site/tasks';
import { describeTask, describeTaskPoint, workOrders } from './task';

/**
 * The part of a call that counting needs, so `countTasks` can be used without the body of a
 * request.
 */
interface Scope {
  site: Site;
  projectId: number;
}

interface MonthQuery extends Paging {
  /** First day of the month. */
  createTime: string;
}

interface PointQuery extends MonthQuery {
  /**
   * Null or missing means any result, while 0 is a real value that selects unchecked points.
   */
  taskCheckPointStatus?: number | null;
  checkPointName?: string;
  checkPointQrNo?: string;
  /** Part of an executor's name. */
  name?: string;
}

const shownFields =
  'imgUrl checkPointName qrNo taskCheckPointStatus buildingName floorName pointLocation taskExecutorsName taskName';

/**
 * `2024-05-01` gives `2024-05`.
 */
const monthOf = ({ body }: Call<MonthQuery>) => body.createTime.slice(0, 7);

/**
 * Work orders in any other status are left out of the task and check point figures.
 */
const startedStatuses = [status.executing, status.expired, status.completed, status.waiting];

function tasksOf(scope: Scope, month: string): Task[] {
  // The month is both start and end of the range.
  return workOrders(scope, { taskStatus: startedStatuses }).filter((row) => runsIn(row, month, month));
}

function pointsOf(scope: Scope, month: string): TaskPoint[] {
  return tasksOf(scope, month).flatMap(({ id }) => scope.site.taskPoints.where({ taskId: id }));
}

/** Counts the work orders of a month. `faultCount` is the number of unfinished ones. */
export function countTasks(scope: Scope, month: string) {
  const tasks = tasksOf(scope, month);
  // Expired orders count as over too. Of 10 orders with 6 completed and 1 expired, `completedNum`
  // is 7 and `faultCount` 3.
  const isOver = ({ taskStatus }: Task) => taskStatus === status.completed || taskStatus === status.expired;
  const completedNum = tasks.filter(isOver).length;
  return { taskNum: tasks.length, completedNum, faultCount: tasks.length - completedNum };
}

/** Monthly statistics. Each figure equals the number of rows in the list behind it. */
export const taskSummary: Routes = {
  '/taskSummary/taskOverview': (call: Call<MonthQuery>) => ({ obj: countTasks(call, monthOf(call)) }),

  '/taskSummary/checkOverview': (call: Call<MonthQuery>) => {
    const points = pointsOf(call, monthOf(call));
    // The results are 2 for normal, 1 for faulty and 0 for unchecked. `checkedNum` is the sum of
    // all three.
    const count = (result: number) => points.filter((point) => point.taskCheckPointStatus === result).length;
    return { obj: { checkedNum: points.length, normalCount: count(2), faultNum: count(1), noCheckedCount: count(0) } };
  },

  /** Devices that were registered by the end of the month, grouped by system. */
  '/taskSummary/deviceDetails': (call: Call<MonthQuery>) => {
    const { site, projectId, body } = call;
    const devices = site.devices.where({ projectId }).filter(({ createTime }) => createTime.slice(0, 7) <= monthOf(call));
    // Types with parent 0 are the systems, and devices belong to them through the types directly
    // below.
    const rows = site.deviceTypes.where({ parentId: 0 }).flatMap(({ id: parentId, deviceSysName: deviceName }) => {
      const types = new Set(site.deviceTypes.where({ parentId }).map(({ id }) => id));
      const here = devices.filter(({ deviceTypeId }) => types.has(deviceTypeId));
      const faultNum = here.filter(({ deviceStatus }) => deviceStatus === 2).length;
      // `flatMap` drops the empty array, so systems without devices get no row.
      return here.length ? { deviceName, deviceCount: here.length, faultNum } : [];
    });
    return paged(rows, body);
  },

  '/taskSummary/userOverview': (call: Call<MonthQuery>) => {
    const counts = new Map<number, number>();
    for (const { taskCheckPointStatus, checkerId } of pointsOf(call, monthOf(call))) {
      // Skips result 0, as nobody has checked that point yet.
      if (taskCheckPointStatus) counts.set(checkerId, (counts.get(checkerId) ?? 0) + 1);
    }
    // Names are looked up after counting by ID, so two people with the same name keep separate
    // rows.
    const rows = [...counts].map(([id, totalCount]) => ({ checkerName: call.site.users.get(id)?.userName, totalCount }));
    return paged(
      rows.sort((one, other) => other.totalCount - one.totalCount),
      call.body,
    );
  },

  '/taskSummary/findCheckOverviewList': (call: Call<PointQuery>) => {
    const { site, body } = call;
    const { taskCheckPointStatus: wanted, checkPointName, checkPointQrNo, name } = body;
    // Holds the same orders from which `pointsOf` takes its points, so the lookups by `taskId`
    // below find their order.
    const tasks = new Map(tasksOf(call, monthOf(call)).map((row) => [row.id, row]));
    const isFound = ({ taskId, checkPointId, taskCheckPointStatus }: TaskPoint) => {
      const point = site.checkPoints.get(checkPointId);
      const executors = tasks.get(taskId)!.executorIds.map((id) => site.users.get(id)?.userName);
      // If no result is wanted, the status is compared with itself and passes. `??` keeps a wanted
      // 0, which `||` would discard. For the name, one matching executor is enough.
      return (
        (wanted ?? taskCheckPointStatus) === taskCheckPointStatus &&
        includesText(point?.pointName, checkPointName) &&
        includesText(point?.qrNo, checkPointQrNo) &&
        executors.some((executor) => includesText(executor, name))
      );
    };
    const points = pointsOf(call, monthOf(call)).filter(isFound);
    return paged(points, body, (point) => {
      const task = describeTask(call, tasks.get(point.taskId)!);
      // An unchecked point has an empty `checkTime`, so the start of the order's period is shown
      // instead.
      const createTime = point.checkTime || task.periodStartTime;
      return { ...pick({ ...task, ...describeTaskPoint(site, point) }, shownFields), createTime };
    });
  },
};
