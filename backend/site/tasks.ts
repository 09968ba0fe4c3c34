import type { Schedule } from './periods';
import type { Building } from './places';
import type { Site } from './site';
import type { Row } from './table';
import { ago, dateText, day, hour, timeText } from './time';

/** A published task (`typeTask` 0) or a work order that was created from it (`typeTask` 1). */
export interface Task extends Row, Schedule {
  projectId: number;
  /** ID of the published task; 0 if this is one. */
  parentId: number;
  typeTask: number;
  taskName: string;
  /** 0 patrol, 1 check, 2 maintenance. */
  taskType: number;
  /** 0 not started, 1 executing, 2 expired, 3 completed, 4 waiting for review. */
  taskStatus: number;
  /** Minutes before the start. */
  remindTime?: number;
  isReminded?: boolean;
  /** 1 if the result has to be reviewed. */
  review: number;
  remark: string;
  reviewOpinion?: string;
  executorIds: number[];
  reviewerIds: number[];
  /** Selected check points. When a work order starts, a `TaskPoint` is created for each. */
  checkPointIds?: number[];
}

/** A check point in a work order. */
export interface TaskPoint extends Row {
  taskId: number;
  checkPointId: number;
  /** 0 not checked, 1 fault, 2 normal. */
  taskCheckPointStatus: number;
  checkerId: number;
  checkTime: string;
}

/** Template for published tasks. */
interface Plan {
  name: string;
  taskType: number;
  periodType: number;
  taskPeriodType: number;
  /** Length of a period. */
  days: number;
  /**
   * First and last period for which work orders are created: 0 is the current one, 1 the previous one, -1 the next one.
   */
  first: number;
  last: number;
  /** Number of check points per work order. */
  points: number;
}

const plans: Plan[] = [
  { name: '每周防火巡查', taskType: 0, periodType: 0, taskPeriodType: 7, days: 7, first: 7, last: -1, points: 60 },
  { name: '重点部位每日巡查', taskType: 0, periodType: 1, taskPeriodType: 7, days: 1, first: 6, last: -1, points: 12 },
  { name: '月度消防设施检查', taskType: 1, periodType: 0, taskPeriodType: 5, days: 30, first: 4, last: -1, points: 45 },
  { name: '季度维护保养', taskType: 2, periodType: 0, taskPeriodType: 3, days: 90, first: 2, last: -1, points: 45 },
  { name: '节前专项检查', taskType: 1, periodType: 2, taskPeriodType: 7, days: 3, first: -1, last: -1, points: 30 },
  { name: '高温季节专项巡查', taskType: 0, periodType: 2, taskPeriodType: 7, days: 10, first: 3, last: 2, points: 30 },
];

export const status = { notStarted: 0, executing: 1, expired: 2, completed: 3, waiting: 4 } as const;

export function addTasks(site: Site): void {
  for (const building of site.buildings.all) {
    for (const plan of plans) publish(site, building, plan);
  }
}

function publish(site: Site, building: Building, plan: Plan): void {
  const { random } = site;
  const [manager, inspector, reviewer] = site.users.all.map(({ id }) => id);
  const staff = site.members.where({ projectId: building.projectId }).slice(4);
  const [colleague] = random.some(staff, 1);
  const common = {
    projectId: building.projectId,
    taskName: `${building.buildingName}${plan.name}`,
    taskType: plan.taskType,
    periodType: plan.periodType,
    taskPeriodType: plan.taskPeriodType,
    review: plan.periodType === 0 ? 1 : 0,
    remark: `按计划对${building.buildingName}的消防设施逐点检查，发现问题现场处理或报修。`,
    executorIds: [inspector, ...(random.chance(0.7) ? [manager] : []), ...(colleague ? [colleague.userId] : [])],
    reviewerIds: plan.periodType === 0 ? [reviewer, manager] : [],
  };
  const begun = random.between(0, plan.days - 1);
  const start = (periods: number) => dateText(ago((begun + periods * plan.days) * day));
  const end = (periods: number) => dateText(ago((begun + (periods - 1) * plan.days + 1) * day));
  const parent = site.tasks.add({
    ...common,
    parentId: 0,
    typeTask: 0,
    taskStatus: status.notStarted,
    periodStartTime: start(plan.first),
    periodEndTime: end(plan.last),
  });
  const points = site.checkPoints.where({ projectId: building.projectId, buildingId: building.id });
  const chosen = random.some(points, plan.points).map(({ id }) => id);
  for (let periods = plan.first; periods >= plan.last; periods--) {
    const period = { periodStartTime: start(periods), periodEndTime: end(periods) };
    // In some buildings, the first work order of each task has expired.
    const missed = periods === plan.first && periods > 0 && building.id % 3 === 0;
    const taskStatus = missed ? status.expired : statusOf(site, periods, common.review);
    const task = site.tasks.add({ ...common, ...period, parentId: parent.id, typeTask: 1, taskStatus });
    for (const checkPointId of chosen) addPoint(site, task, checkPointId, (begun + periods * plan.days) * day, plan.days * day);
  }
  updateTaskStatus(site, parent.id);
}

/** Updates the status of a published task from the status of its work orders. */
export function updateTaskStatus(site: Site, parentId: number): void {
  const states = new Set(site.tasks.where({ parentId }).map(({ taskStatus }) => taskStatus));
  const { notStarted, executing, expired, completed, waiting } = status;
  const isOver = !states.has(notStarted) && !states.has(executing) && !states.has(waiting);
  const ahead = states.has(notStarted) && states.size === 1;
  site.tasks.change(parentId, {
    taskStatus: isOver ? (states.has(expired) ? expired : completed) : ahead ? notStarted : executing,
  });
}

/** IDs of the check points of a work order or published task. */
export function checkPointIdsOf(site: Site, { id, checkPointIds }: Task): number[] {
  const [first] = site.tasks.where({ parentId: id });
  const points = site.taskPoints.where({ taskId: id }).map(({ checkPointId }) => checkPointId);
  return points.length ? points : (checkPointIds ?? (first ? checkPointIdsOf(site, first) : []));
}

/** Whether a work order is in the user's list. Reviewers see it only after it was submitted. */
export function isAssignedTo({ executorIds, reviewerIds, taskStatus }: Task, userId: number): boolean {
  return executorIds.includes(userId) || (taskStatus >= status.completed && reviewerIds.includes(userId));
}

/** Whether a work order overlaps a range of months, "YYYY-MM". */
export function runsIn({ periodStartTime, periodEndTime }: Task, first = '', last = '9999'): boolean {
  return periodStartTime.slice(0, 7) <= last && periodEndTime.slice(0, 7) >= first;
}

function statusOf({ random }: Site, periodsAgo: number, review: number): number {
  if (periodsAgo < 0) return status.notStarted;
  if (periodsAgo === 0) return status.executing;
  if (periodsAgo === 1 && review && random.chance(0.6)) return status.waiting;
  return random.chance(0.88) ? status.completed : status.expired;
}

/** Share of checked points, by status. */
const progress = [0, 0.45, 0.7, 1, 1];

export function addPoint(
  site: Site,
  { id: taskId, projectId, taskStatus, executorIds }: Task,
  checkPointId: number,
  begun: number,
  length: number,
  done = progress[taskStatus],
): void {
  const { random } = site;
  const point = { taskId, checkPointId, taskCheckPointStatus: 0, checkerId: 0, checkTime: '' };
  if (random.chance(done)) {
    point.taskCheckPointStatus = random.chance(0.04) ? 1 : 2;
    point.checkerId = random.pick(executorIds);
    point.checkTime = timeText(ago(Math.max(begun - random.next() * length, random.next() * hour)));
    site.checkRecords.add({
      projectId,
      taskId,
      checkPointId,
      checkerId: point.checkerId,
      createTime: point.checkTime,
      result: point.taskCheckPointStatus,
      imageUrls: [site.checkPoints.get(checkPointId)?.imgUrl ?? ''],
    });
  }
  site.taskPoints.add(point);
}
