/*
 * Tests the backend in three parts: the initial data is reproducible and its pictures can be
 * drawn, home cards follow saved choices and new check records, and message state belongs to one
 * user. The first test builds its own Site objects under a mocked clock. The other two go through
 * one shared TestBackend, sign in first, and compare figures read before and after a change, so
 * they need no fixed totals.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { Files } from './files';
import { messageKinds } from './site/message-kinds';
import { Site } from './site/site';
import { Table } from './site/table';
import { TestBackend } from './testing';

const backend = new TestBackend();

/**
 * Properties that are not a Table map to undefined, which JSON writes as null inside an array, so
 * two sites can differ here by their table rows but not by other values.
 */
const contentsOf = (site: Site) =>
  JSON.stringify(Object.values(site).map((value: unknown) => (value instanceof Table ? value.all : undefined)));

test('the initial data is the same after each start, and all its pictures can be drawn', (context) => {
  // Both sites must have the same time stamps.
  context.mock.timers.enable({ apis: ['Date'], now: Date.now() });
  const site = new Site();
  assert.ok(site.sensors.where({ projectId: 11 }).length > 4500);
  const contents = contentsOf(site);
  assert.ok(contents === contentsOf(new Site()));

  const files = new Files();
  // In the JSON text the quotes of an image tag are escaped, so its path ends at a backslash,
  // while a thumbnail path ends at a plain quote. "{files}/news/chart-0.svg" yields
  // "news/chart-0.svg", and the Set drops repeats.
  const named = new Set(contents.match(/(?<=\{files\}\/)[^"\\]+/g));
  assert.ok(named.size > 50);
  // A path for which read returns nothing fails too, because String turns the missing data into
  // the word "undefined".
  const spoilt = [...named].filter((path) => /undefined|NaN/.test(String(files.read(path)?.data)));
  assert.deepEqual(spoilt, []);
});

test('home cards show the selected apps and current figures of their project', async () => {
  await backend.signIn();
  const readCards = async (projectId: number) => {
    const path = '/project/project/findAppHomeUserProjectData';
    const { object } = await backend.call<{ homeData: Record<string, number>[] }>(path, { projectId, permissionAll: true });
    return object.homeData;
  };
  const choose = (moduleType: string) =>
    backend.call('/project/project/appModule/saveAppHomeUserProjectModule', { projectId: 11, moduleType });
  await choose('14,15,17');
  const [records, repairs, ...more] = await readCards(11);
  // Three modules were chosen, but 17 is expected to add no card. Project 12 still shows more than
  // two, so the choice must be kept per project.
  assert.deepEqual([records.modelIndex, repairs.modelIndex, more.length], [14, 15, 0]);
  assert.ok((await readCards(12)).length > 2);

  const { object } = await backend.call<{ list: { id: number }[] }>('/task/task/findMyTaskList/11', { taskStatusArr: [1] });
  const [{ id: taskId }] = object.list;
  const readTask = async () => {
    const path = '/task/task/findTaskLocations/11';
    type Details = { task: { faultCount: number }; taskCheckPointList: { checkPointId: number; taskCheckPointStatus: number }[] };
    return (await backend.call<Details>(path, { id: taskId })).object;
  };
  const before = await readTask();
  const point = before.taskCheckPointList.find(({ taskCheckPointStatus }) => taskCheckPointStatus === 0)!;
  const device = { deviceName: '', deviceTypeId: 1, qrNo: '', num: 1, checkItemTaskList: [], needHandle: true };
  const record = { ...point, taskId, taskName: '', checkRecords: [device], imageUrls: [] };
  await backend.call('/task/checkRecord/saveCheckRecord/11', record);
  assert.equal((await readTask()).task.faultCount, before.task.faultCount + 1);
  // Index 0 is again the card with modelIndex 14, so both figures come from the same card.
  assert.equal((await readCards(11))[0].faultDeviceCount, records.faultDeviceCount + 1);
});

test('messages can be read, deleted and muted by each user, and refer to existing records', async () => {
  await backend.signIn();
  type Category = { messageType: number; unreadCount: number; isNotify: number };
  const readKinds = async (query = {}) => {
    const { listObj } = await backend.call<Category[]>('/message/message/findMessageCategoryList', query);
    return new Map(listObj.map((category) => [category.messageType, category]));
  };
  const countUnread = async () => {
    const path = '/message/message/findByUserUnreadMessageCount';
    return (await backend.call<{ msgTotal: number; alarmMsgTotal: number }>(path)).obj;
  };
  const kinds = await readKinds();
  const unread = await countUnread();
  assert.equal(kinds.size, Object.keys(messageKinds).length);
  assert.ok(!(await readKinds({ alarmMsg: '1' })).has(2));

  await backend.call('/message/message/updateMessageStatus', { messageType: -3, alarmMsg: '1' });
  await backend.call('/message/message/deleteMessage', { messageType: -1 });
  await backend.call('/message/message/saveUserMsgManage', { msgType: 9, isNotify: 1 });
  const later = await readKinds();
  assert.deepEqual(
    [later.get(-3)?.unreadCount, later.has(-1), later.get(9)?.isNotify, later.size],
    [0, false, 1, kinds.size - 1],
  );
  // Both counts date from before the changes. With 4 unread messages in -3 and 3 in -1, the alarm
  // total must drop by 7, and muting type 9 must not alter it.
  const gone = kinds.get(-3)!.unreadCount + kinds.get(-1)!.unreadCount;
  assert.equal((await countUnread()).alarmMsgTotal, unread.alarmMsgTotal - gone);

  await backend.signIn('inspector');
  assert.ok((await readKinds()).has(-1));

  const site = new Site();
  const homes: Record<number, { get(id: number): unknown }> = { 2: site.tasks, 4: site.repairOrders };
  // Types other than 2 and 4 are looked up among the sensor events first and then among the
  // sensors.
  const find = (type: number, id: number) =>
    type in homes ? homes[type].get(id) : (site.sensorEvents.get(id) ?? site.sensors.get(id));
  const lost = site.messages.all.filter(({ messageType, recordId }) => recordId && !find(messageType, recordId));
  assert.deepEqual(lost, []);
});
