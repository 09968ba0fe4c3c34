/*
 * Compares the monthly summary with the lists behind it, and saves a daily report to read it back.
 * The first test computes each figure twice, once from the overview and once by counting or adding
 * rows, so a change to only one of the two calculations shows up. The second saves repeatedly on
 * the same backend, and each save starts from the texts that the previous one left.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { ago, dateText, day } from './site/time';
import { TestBackend } from './testing';

const backend = new TestBackend();
// All work orders of this month are finished.
const pastMonth = () => dateText(ago(20 * day)).slice(0, 7);

test('monthly figures match the number of rows in the corresponding lists', async () => {
  await backend.signIn('inspector');
  const month = pastMonth();
  // The small page is deliberate: `totalCount` has to cover all rows and not just the 5 returned.
  const query = { createTime: `${month}-01`, pageIndex: 1, pageSize: 5 };
  const summary = async <T>(name: string, more = {}) => backend.call<T>(`/task/taskSummary/${name}/11`, { ...query, ...more });

  const tasks = (await summary<Record<string, number>>('taskOverview')).obj;
  const countTasks = async (taskStatusArr: number[]) => {
    const body = { taskStatusArr, typeTask: 1, startTime: month, endTime: month, pageIndex: 1, pageSize: 10 };
    return (await backend.call<{ totalCount: number }>('/task/task/findMyTaskList/11', body)).object.totalCount;
  };
  // Figures of 0 on both sides would match without proving anything.
  assert.ok(tasks.completedNum && tasks.faultCount);
  assert.deepEqual([tasks.completedNum, tasks.faultCount], [await countTasks([2, 3]), await countTasks([1, 4])]);

  const points = (await summary<Record<string, number>>('checkOverview')).obj;
  // 0, 1 and 2 select the points that are unchecked, faulty and normal.
  const countPoints = async (taskCheckPointStatus: number | null) =>
    (await summary('findCheckOverviewList', { taskCheckPointStatus })).totalCount;
  const expected = [points.checkedNum, points.noCheckedCount, points.faultNum, points.normalCount];
  // `Promise.all` keeps the order of its input, so the counts line up with `expected`.
  assert.deepEqual(expected, await Promise.all([null, 0, 1, 2].map(countPoints)));

  // Page size 0 returns all rows. With the 5 from `query`, the sum would miss the other people.
  const people = await summary<{ totalCount: number }[]>('userOverview', { pageSize: 0 });
  const checked = people.listObj.reduce((sum, { totalCount }) => sum + totalCount, 0);
  assert.equal(checked, points.faultNum + points.normalCount);

  const systems = await summary<{ deviceCount: number; faultNum: number }[]>('deviceDetails', { pageSize: 0 });
  const registry = (await backend.call<Record<string, number>>('/device/check/point/findCheckPointAndDeviceReport/11')).object;
  const sum = (field: 'deviceCount' | 'faultNum') => systems.listObj.reduce((total, row) => total + row[field], 0);
  assert.deepEqual([sum('deviceCount'), sum('faultNum')], [registry.deviceTotalNum, registry.deviceExceptionNum]);
});

test('a daily report is saved for the current day, and texts that lack their ID are stored a second time', async () => {
  await backend.signIn();
  const people = { personnel: '张伟', company: '', director: '', owners: '', engineer: '' };
  // The text is stored decoded: %26 comes back as "&".
  const text = { reportFromTitleId: 1, titleName: '工作', content: '水压0.4MPa%26正常' };
  const save = async (reportFromRecordList: object[]) => {
    await backend.call('/report/from/saveReportFrom/11', { ...people, weather: '晴', reportFromRecordList });
    const reply = await backend.call<{ reportFrom: object; reportFromRecordList: { content: string }[] }>(
      '/report/from/findReportFromList/11',
    );
    return reply.object;
  };
  const { reportFrom, reportFromRecordList: stored } = await save([text]);
  // The weather is sent too, but isn't part of this object in the reply.
  assert.deepEqual(reportFrom, people);
  assert.deepEqual(
    stored.map(({ content }) => content),
    ['水压0.4MPa&正常'],
  );
  // Texts that were read back carry their IDs and are updated in place, so there is still one. The
  // same text without an ID is added as a second one.
  assert.equal((await save(stored)).reportFromRecordList.length, 1);
  assert.equal((await save([text])).reportFromRecordList.length, 2);
});
