/*
 * Pins down how a task's dates are cut into periods and what saving that task does to its work
 * orders. The first test is a pure table of inputs and expected periods. The second calls the
 * handlers directly on a `Site` held in memory, without HTTP or tokens, and moves the clock by
 * hand. Its steps build on each other: the task saved first is later renamed, shortened,
 * rescheduled and deleted, so they can't be reordered.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { periodsOf, type Schedule } from './site/periods';
import { updateWorkOrders } from './site/work-orders';
import { Site } from './site/site';
import { setClock } from './site/time';
import { publishedTask } from './services/published-task';
import type { Call, Reply } from './routes';

const cycles = { week: 7, halfMonth: 6, month: 5, quarter: 3, year: 1, twoYears: 0 };

/** The start and end of each period of a task. */
function periods(from: string, to: string, schedule: Partial<Schedule>): string[] {
  // `schedule` is spread last so that a case can override the defaults, which are `periodType` 0
  // with the weekly cycle.
  const task = { periodType: 0, taskPeriodType: 7, periodStartTime: from, periodEndTime: to, ...schedule };
  // Periods with check times are shortened for comparison: 2024-12-31 08:00:00 to 14:00:00 becomes
  // "12-31 08:00/14:00".
  return periodsOf(task).map((period) =>
    period.checkStartTime
      ? `${period.checkStartTime.slice(5, 16)}/${period.checkEndTime.slice(11, 16)}`
      : `${period.periodStartTime}/${period.periodEndTime}`,
  );
}

test('periods have no gaps, also across months and years of different lengths', () => {
  // Both dates of a period are inclusive. Starts are counted from the first date and not from the
  // previous period: from 31 January the next ones are 29 February and 31 March, so a short month
  // doesn't shift those after it. In the last case the window 08:00 to 17:30 applies to each day,
  // and steps of 6 hours give 08:00 and 14:00, the second cut off at 17:30.
  const cases: [from: string, to: string, schedule: Partial<Schedule>, expected: string[]][] = [
    [
      '2024-01-31',
      '2024-04-29',
      { taskPeriodType: cycles.month },
      ['2024-01-31/2024-02-28', '2024-02-29/2024-03-30', '2024-03-31/2024-04-29'],
    ],
    ['2023-02-15', '2023-03-14', { taskPeriodType: cycles.halfMonth }, ['2023-02-15/2023-03-01', '2023-03-02/2023-03-14']],
    ['2024-12-28', '2025-01-05', { taskPeriodType: cycles.week }, ['2024-12-28/2025-01-03', '2025-01-04/2025-01-05']],
    ['2024-11-30', '2025-03-01', { taskPeriodType: cycles.quarter }, ['2024-11-30/2025-02-27', '2025-02-28/2025-03-01']],
    ['2024-02-29', '2026-03-01', { taskPeriodType: cycles.twoYears }, ['2024-02-29/2026-02-27', '2026-02-28/2026-03-01']],
    ['2024-12-31', '2025-01-01', { periodType: 1 }, ['2024-12-31/2024-12-31', '2025-01-01/2025-01-01']],
    ['2024-12-31', '2025-03-01', { periodType: 2 }, ['2024-12-31/2025-03-01']],
    [
      '2024-12-31',
      '2025-01-01',
      {
        periodType: 1,
        checkCount: 1,
        checkStartTime: '2024-12-31 08:00:00',
        checkEndTime: '2025-01-01 17:30:00',
        intervalTime: 6,
      },
      ['12-31 08:00/14:00', '12-31 14:00/17:30', '01-01 08:00/14:00', '01-01 14:00/17:30'],
    ],
  ];
  for (const [from, to, schedule, expected] of cases) assert.deepEqual(periods(from, to, schedule), expected);
});

test('a published task creates, reminds of, changes and deletes its work orders', () => {
  setClock('2024-12-30 10:00');
  const site = new Site();
  const [manager, inspector] = site.users.all;
  const projectId = 11;
  // Brings the work orders up to date before the handler runs, as the server does for its
  // requests.
  const call = (path: string, body: object, user = manager): Reply => {
    updateWorkOrders(site);
    const handler = publishedTask[`/task/app/${path}`] as (call: Call) => Reply;
    return handler({ site, user, projectId, body: { projectId, ...body } } as Call);
  };
  // `published` is declared further down, so this may only be called after the task has been
  // saved.
  const orders = () => site.tasks.where({ parentId: published.id }).map(({ taskStatus }) => taskStatus);
  const checkPointIds = site.checkPoints.where({ projectId }).map(({ id }) => id);
  const sent = {
    taskName: '夜间巡查',
    taskType: 0,
    periodType: 1,
    checkCount: 0,
    periodStartTime: '2024-12-29',
    periodEndTime: '2025-01-02',
    remindTime: 90,
    review: 0,
    executorUserList: [{ userId: inspector.id, userName: '张伟' }],
    checkPointIds: checkPointIds.slice(0, 40),
  };

  // 28 December lies before the start and also before today, so the first message shows that the
  // start date is checked first.
  const refused: [string, object][] = [
    ['任务结束时间不能早于开始时间', { periodEndTime: '2024-12-28' }],
    ['任务结束时间不能早于今天', { periodStartTime: '2024-11-01', periodEndTime: '2024-11-02' }],
    ['任务名称已存在', { taskName: site.tasks.where({ projectId, typeTask: 0 })[0].taskName }],
    [
      '巡查结束时间必须晚于开始时间',
      { checkCount: 1, checkStartTime: '2024-12-29 18:00:00', checkEndTime: '2025-01-02 08:00:00' },
    ],
  ];
  for (const [msg, changes] of refused) assert.equal(call('saveTask', { ...sent, ...changes }).msg, msg);
  // The same body succeeds for the manager below, so it is the user that is refused here.
  assert.equal(call('saveTask', sent, inspector).status, 500);

  assert.deepEqual(call('saveTask', sent), {});
  const [published] = site.tasks.where({ taskName: sent.taskName, typeTask: 0 });
  // The period that ended yesterday gets no work order.
  assert.deepEqual(orders(), [1, 0, 0, 0]);
  const messages = () => site.messages.where({ userId: inspector.id }).filter(({ title }) => title === sent.taskName).length;
  assert.equal(messages(), 1);
  // Midnight, where one daily period gives way to the next, is 120 minutes away, more than the
  // `remindTime` of 90. At 23:00 it is 60 minutes away and the second message arrives.
  setClock('2024-12-30 22:00');
  updateWorkOrders(site);
  assert.equal(messages(), 1);
  setClock('2024-12-30 23:00');
  updateWorkOrders(site);
  assert.equal(messages(), 2);
  setClock('2024-12-31 09:00');
  updateWorkOrders(site);
  assert.deepEqual(orders(), [2, 1, 0, 0]);

  const [, running] = site.tasks.where({ parentId: published.id });
  const [inspected, dropped] = site.taskPoints.where({ taskId: running.id });
  site.taskPoints.change(inspected.id, { taskCheckPointStatus: 2 });
  // Leaves out the first two points, one inspected and one not, and adds those from index 40 to
  // 44.
  const fewer = checkPointIds.slice(2, 45);
  call('saveTask', { ...sent, id: published.id, taskName: '跨年巡查', periodEndTime: '2025-01-01', checkPointIds: fewer });
  assert.deepEqual(orders(), [2, 1, 0]);
  assert.equal(running.taskName, '跨年巡查');
  // The extra row is the inspected point, which stays although it is no longer selected; the
  // untouched one is removed.
  assert.equal(site.taskPoints.where({ taskId: running.id }).length, fewer.length + 1);
  assert.equal(site.taskPoints.get(dropped.id), undefined);

  const stored = () =>
    call('findTaskById', { id: published.id }).object as { task: Partial<Schedule>; deviceList: { checkPointId: number }[] };
  assert.deepEqual(new Set(stored().deviceList.map(({ checkPointId }) => checkPointId)), new Set(fewer));
  assert.equal(stored().task.checkCount, 0);
  const { checkCount: _, ...once } = sent;
  assert.deepEqual(call('saveTask', { ...once, id: published.id, periodType: 2 }), {});
  // Saving replaces the schedule: a `checkCount` that isn't sent is cleared instead of keeping its
  // old 0.
  assert.equal(stored().task.checkCount, undefined);
  call('deletedTask', { deleted: 1, ids: [published.id] });
  assert.deepEqual([orders(), site.taskPoints.where({ taskId: running.id })], [[], []]);
});
