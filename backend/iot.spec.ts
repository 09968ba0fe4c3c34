import assert from 'node:assert/strict';
import { test } from 'node:test';
import { TestBackend } from './testing';

const backend = new TestBackend();
const projectId = 11;
const ever = { createTime: '2000-01-01', startTime: '2000-01-01', endTime: '2999-12-31' };

type Row = Record<string, number & string>;
const post = <T = Row[]>(path: string, body: object = {}, service = 'iot') =>
  backend.call<T>(`/${service}${path}/${projectId}`, { projectId, ...body });

test('a water gauge that is bound, changed and unbound is so in the next read; what has changed meanwhile is refused', async () => {
  await backend.signIn();
  const deviceTypes = [2, 13, 14];
  const find = async (body: object) => (await post('/water/device/findWaterDeviceList', { deviceTypes, ...body })).listObj;
  const free = async () => (await post('/device/findDeviceListNotBoundIot', { deviceTypes }, 'device')).listObj;
  const [{ id: deviceId }] = await free();
  const [{ sensorNo: taken }] = await find({ pageSize: 1 });
  const save = (sensorNo: string) => post('/water/device/saveWaterDevice', { deviceId, sensorNo, minValue: 20, maxValue: 90 });

  assert.match((await save(taken)).msg, /已被绑定/);
  assert.equal((await save('86250000001')).status, 200);
  assert.match((await save('86250000002')).msg, /已绑定/);
  assert.ok(!(await free()).some(({ id }) => id === deviceId));

  const [bound] = await find({ deviceId });
  assert.deepEqual([bound.sensorNo, bound.minValue, bound.maxValue], ['86250000001', 20, 90]);
  const changed = { id: bound.id, sensorNo: '86250000003', minValue: 30, maxValue: 90 };
  assert.equal((await post('/water/device/modifyWaterDevice', changed)).status, 200);
  const ranges = (await post('/water/device/findWaterDeviceEditList', { id: bound.id })).listObj;
  assert.deepEqual([ranges[0].minValue, ranges[1].minValue, ranges.length], [30, 20, 3]);

  assert.equal((await post('/water/device/delWaterDevice', { ids: [bound.id] })).status, 200);
  assert.deepEqual(await find({ deviceId }), []);
  assert.match((await post('/water/device/modifyWaterDevice', changed)).msg, /已解绑/);
  assert.match((await post('/water/device/delWaterDevice', { ids: [bound.id] })).msg, /已解绑/);
  assert.ok((await free()).some(({ id }) => id === deviceId));
});

test('a reading leads to the events that lasted while it was taken', async () => {
  await backend.signIn();
  const { listObj } = await post('/water/record/findWaterDeviceEventList', {
    deviceTypes: [2, 13, 14],
    eventTypes: [2],
    pageSize: 20,
    ...ever,
  });
  const event = listObj.find(({ recoverStatus }) => recoverStatus)!;
  const readings = await post('/water/record/findWaterDeviceRecordList', { deviceId: event.deviceId, monitorStatuss: [2] });
  const reading = readings.listObj.find(({ createTimeDesc }) => createTimeDesc === event.createTime)!;
  assert.ok(reading.presentValue > reading.maxValue);
  const found = await post('/water/record/findWaterDeviceEventList', { recordId: reading.id });
  assert.deepEqual(
    found.listObj.map(({ id }) => id),
    [event.id],
  );
});
