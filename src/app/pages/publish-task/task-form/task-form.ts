import { PublishedTask, SentTask, TaskDeviceRow, TaskUser } from '@app/services/published-task';

export const PeriodType = { Cycle: 0, Daily: 1, Custom: 2 };

/** A task as edited in the form. Values that do not apply to the selected type of period are kept, but not sent. */
export interface TaskForm extends PublishedTask {
  executorUserList: TaskUser[];
  reviewUserList: TaskUser[];
  checkPointIds: number[];
  /** How many days before the start of the task people are reminded, in addition to `hour` and `minute`. */
  day: number | '';
  /** Two digits, like `minute`. */
  hour: string;
  minute: string;
  /** "HH:mm" */
  checkStartTime: string;
  checkEndTime: string;
}

export const emptyTask = (): TaskForm => ({
  id: undefined,
  taskName: '',
  remark: '',
  taskType: 0,
  periodType: PeriodType.Cycle,
  taskPeriodType: '',
  periodStartTime: '',
  periodEndTime: '',
  day: '',
  hour: '',
  minute: '',
  checkCount: 0,
  checkStartTime: '',
  checkEndTime: '',
  intervalTime: '',
  review: 1,
  executorUserList: [],
  reviewUserList: [],
  checkPointIds: [],
});

export const twoDigits = (value: number): string => String(value).padStart(2, '0');
export const dayOf = (moment = ''): string => moment.split(' ')[0];
const timeOf = (moment?: string): string => /\d\d:\d\d/.exec(moment ?? '')?.[0] ?? '';

/** Whether the check points are inspected several times a day, between two times. */
export const hasRounds = ({ periodType, checkCount }: TaskForm): boolean => periodType === PeriodType.Daily && checkCount === 1;

export function fromStored(task: PublishedTask, devices: TaskDeviceRow[] = []): TaskForm {
  const minutes = task.remindTime ?? 0;
  return {
    ...emptyTask(),
    ...task,
    executorUserList: task.executorUserList ?? [],
    reviewUserList: task.reviewUserList ?? [],
    checkPointIds: pointsOf(devices),
    checkStartTime: timeOf(task.checkStartTime),
    checkEndTime: timeOf(task.checkEndTime),
    day: Math.floor(minutes / 1440),
    hour: twoDigits(Math.floor(minutes / 60) % 24),
    minute: twoDigits(minutes % 60),
  };
}

const isSet = (value: unknown): boolean => String(value ?? '').trim() !== '';

/** Returns a message if a required value is missing, or ''. */
export function findProblem(task: TaskForm): string {
  const { taskName, taskType, periodType, periodStartTime, periodEndTime, checkStartTime, checkEndTime } = task;
  const incomplete = '请完善信息';
  if (![taskName, taskType, periodType, periodStartTime, periodEndTime].every(isSet)) return incomplete;
  if (!task.executorUserList.length) return '请选择执行人';
  if (!task.checkPointIds.length) return '请选择巡查点';
  if (!task.checkPointIds.every(Boolean)) return '巡查点数据不完整，无法提交';
  if (task.review === 1 && !task.reviewUserList.length) return '请选择审核人';
  if (periodType === PeriodType.Cycle && !isSet(task.taskPeriodType)) return incomplete;
  return hasRounds(task) && !(checkStartTime && checkEndTime) ? incomplete : '';
}

export const pointsOf = (devices: TaskDeviceRow[]): number[] => [...new Set(devices.map(({ checkPointId }) => checkPointId))];

/** Converts the form values to a request. */
export function toSent(task: TaskForm): SentTask {
  const { id, taskName, remark, taskType, periodType, taskPeriodType, periodStartTime, periodEndTime, review } = task;
  const { intervalTime, reviewUserList } = task;
  return {
    ...(id && { id }),
    taskName,
    ...(remark && { remark }),
    taskType,
    periodType,
    ...(periodType === PeriodType.Cycle && { taskPeriodType }),
    periodStartTime,
    periodEndTime,
    remindTime: Math.max(Number(task.day), 0) * 1440 + Number(task.hour) * 60 + Number(task.minute),
    ...(periodType === PeriodType.Daily && { checkCount: task.checkCount }),
    ...(hasRounds(task) && {
      checkStartTime: `${dayOf(periodStartTime)} ${task.checkStartTime}:00`,
      checkEndTime: `${dayOf(periodEndTime)} ${task.checkEndTime}:00`,
      ...(isSet(intervalTime) && { intervalTime }),
    }),
    review,
    executorUserList: task.executorUserList,
    ...(reviewUserList.length && { reviewUserList }),
    checkPointIds: task.checkPointIds,
  };
}
