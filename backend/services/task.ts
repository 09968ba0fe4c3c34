import { holds, page, type Call, type Paging, type Routes } from '../routes';
import type { User } from '../site/people';
import type { Site } from '../site/site';
import type { Filter } from '../site/table';
import { isMine, status, type Task, type TaskPoint } from '../site/tasks';
import { timeText } from '../site/time';

const typeNames = ['巡查', '检查', '保养'];
const cycleNames = ['每两年', '每年', '每半年', '每季度', '每两月', '每月', '每半月', '每周'];
const periodNames = ['', '日常', '自定义'];

interface Scope {
  site: Site;
  user: User;
  projectId: number;
}

/** A user's work orders, latest first. */
export function myTasks({ site, user, projectId }: Scope, filter: Filter<Task>): Task[] {
  return site.tasks
    .where({ projectId, typeTask: 1, ...filter })
    .filter((row) => isMine(row, user.id))
    .sort((one, other) => other.periodStartTime.localeCompare(one.periodStartTime));
}

/** A work order as lists and details show it. */
export function describeTask({ site, user }: { site: Site; user: User }, task: Task) {
  const points = site.taskPoints.where({ taskId: task.id });
  const count = (result: number) => points.filter(({ taskCheckPointStatus }) => taskCheckPointStatus === result).length;
  const names = (ids: number[]) => ids.map((id) => site.users.get(id)?.userName);
  const faultCount = count(1);
  const normalCount = count(2);
  const checkedCount = faultCount + normalCount;
  return {
    ...task,
    checkPointNum: points.length,
    checkedCount,
    noCheckedCount: points.length - checkedCount,
    normalCount,
    faultCount,
    faultRate: checkedCount ? Math.round((faultCount / checkedCount) * 10000) / 100 : 0,
    taskTypeDesc: typeNames[task.taskType],
    taskPeriodTypeDesc: task.periodType ? periodNames[task.periodType] : cycleNames[task.taskPeriodType],
    periodStartTimeDesc: `${task.periodStartTime} 至 ${task.periodEndTime}`,
    taskExecutorsName: names(task.executorIds),
    taskReviewName: names(task.reviewerIds),
    isReview: task.reviewerIds.includes(user.id) ? 1 : 0,
  };
}

/** A check point of a work order as its lists show it. */
export function describeTaskPoint(site: Site, taskPoint: TaskPoint) {
  const point = site.checkPoints.get(taskPoint.checkPointId)!;
  const { buildingName, floorName } = site.placeOf(point);
  const { projectId, qrNo, pointName: checkPointName, pointLocation, imgUrl } = point;
  return { ...taskPoint, projectId, qrNo, checkPointName, pointLocation, imgUrl, buildingName, floorName };
}

interface TaskQuery extends Paging {
  id?: number;
  taskStatusArr?: number[];
  taskType?: number;
  taskName?: string;
  /** Months, "YYYY-MM". */
  startTime?: string;
  endTime?: string;
}

type SentRecord = Pick<TaskPoint, 'checkPointId' | 'taskId' | 'imageUrls'> & { checkRecords: { needHandle?: boolean }[] };

export const task: Routes = {
  '/task/findMyTaskList': (call: Call<TaskQuery>) => {
    const { id, taskType, taskStatusArr, taskName, startTime = '', endTime = '9999' } = call.body;
    const mine = myTasks(call, { id, taskType }).filter(
      (row) =>
        holds(row.taskName, taskName) && row.periodStartTime.slice(0, 7) <= endTime && row.periodEndTime.slice(0, 7) >= startTime,
    );
    const count = (taskStatus: number) => mine.filter((row) => row.taskStatus === taskStatus).length;
    const found = taskStatusArr?.length ? mine.filter(({ taskStatus }) => taskStatusArr.includes(taskStatus)) : mine;
    return {
      object: {
        list: page(found, call.body).map((row) => describeTask(call, row)),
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
    const checkPointId = points.map((point) => point.checkPointId);
    return {
      object: {
        task: describeTask(call, found),
        taskCheckPointList: points.map((point) => describeTaskPoint(site, point)),
        deviceList: points.length ? site.devices.where({ checkPointId }) : [],
      },
    };
  },

  '/checkRecord/saveCheckRecord': ({ site, user, body }: Call<SentRecord>) => {
    const { taskId, checkPointId, checkRecords, imageUrls } = body;
    const [point] = site.taskPoints.where({ taskId, checkPointId });
    if (!point) return { status: 500, msg: '巡查点不在工单中' };
    const faulty = checkRecords.some(({ needHandle }) => needHandle);
    site.taskPoints.change(point.id, {
      checkRecords,
      imageUrls,
      taskCheckPointStatus: faulty ? 1 : 2,
      checkerId: user.id,
      checkTime: timeText(new Date()),
    });
    return {};
  },
};
