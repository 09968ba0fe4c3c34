/*
 * Runs through the registry of labels, check points and devices over the test backend's HTTP
 * interface. The tests change data with the app's own calls and compare what later calls return;
 * the control command `records` supplies rows to start from and shows tables directly. A label and
 * the check point registered on it share an ID, which most expectations about moving and reusing
 * labels rest on.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { TestBackend } from './testing';

const backend = new TestBackend();

/**
 * Also used for rows of check points. A label without a `buildingId` is free.
 */
interface Label {
  id: number;
  qrNo: string;
  projectId: number;
  buildingId?: number;
}

/**
 * The ID is an empty string as long as the device hasn't been stored.
 */
interface Card {
  id: number | '';
  deviceName: string;
  checkPointId: number;
  num: number;
}

/**
 * `named('lng lat')` gives `{ lng: '', lat: '' }`, like a form that was left blank.
 */
const named = (fields: string) => Object.fromEntries(fields.split(' ').map((field) => [field, '']));
/**
 * The cast covers the fields that each test still has to add: name, check point and number.
 */
const newCard = named(
  'id deviceTypeId qrNo memo brand model spec imgUrl expiryDate expiryDateEnd sendModifyTime sendModifyTimeEnd',
) as unknown as Card;
const newPoint = { ...named('orgId manageRegion lng lat imgUrl'), projectId: 11, card: [] };

/**
 * The service name comes first and the project last, so '/device/findDeviceList' is sent to
 * '/device/device/findDeviceList/11'.
 */
const post = <T>(path: string, body = {}) => backend.call<T>(`/device${path}/11`, body);
const look = async (qrNo: string) => (await backend.call<Label>(`/device/qrcode/${qrNo}`)).object;
const labels = (projectId: number) => backend.control<Label[]>('records', { table: 'labels', where: { projectId } });
const cardsAt = async (checkPointId: number) => (await post<Card[]>('/device/findDeviceList', { checkPointId })).listObj ?? [];
const countPoints = async () =>
  (await post<{ pointTotalNum: number }>('/check/point/findCheckPointAndDeviceReport')).object.pointTotalNum;

test('a check point is registered with devices and moved to another label, which releases the first one', async () => {
  await backend.signIn();
  const [first, second] = await labels(11);
  // Counted before the change, so the test depends on the difference and not on the number of
  // points in the data.
  const count = await countPoints();
  const point = {
    ...newPoint,
    id: first.id,
    qrNo: first.qrNo,
    pointName: '配电间',
    buildingId: 101,
    buildingFloorId: 1001,
    pointLocation: '门口',
  };
  assert.equal((await post('/check/point/modifyCheckPoint', point)).status, 200);
  assert.deepEqual([(await look(first.qrNo)).buildingId, await countPoints()], [101, count + 1]);

  const card = { ...newCard, deviceName: '应急照明灯', checkPointId: first.id, num: 2 };
  await post('/device/saveDevices', { saveDevices: [card, { ...card, deviceName: '警铃' }] });
  const [lamp, bell] = await cardsAt(first.id);
  // Status 99 deletes. One request changes the lamp, deletes the bell and sends a card that is
  // marked as deleted before it ever got an ID; that last one must not be stored.
  await post('/device/saveDevices', {
    saveDevices: [
      { ...lamp, num: 3 },
      { ...bell, status: 99 },
      { ...card, status: 99 },
    ],
  });
  const left = await cardsAt(first.id);
  assert.deepEqual(
    left.map(({ id, num }) => [id, num]),
    [[lamp.id, 3]],
  );

  // Only the code differs from the first request. The ID still names the same check point.
  await post('/check/point/modifyCheckPoint', { ...point, qrNo: second.qrNo });
  const [free, moved] = [await look(first.qrNo), await look(second.qrNo)];
  assert.deepEqual([free.buildingId, free.projectId, moved.id, moved.buildingId], [undefined, 11, first.id, 101]);
  // The check point took the first ID along to its new label, so the released label needs another
  // one; otherwise two rows would share it.
  assert.notEqual(free.id, first.id);
  assert.equal(await countPoints(), count + 1);
});

test('a check point cannot use a label that is taken or belongs to another project', async () => {
  await backend.signIn();
  const [{ id }] = await labels(11);
  const [foreign] = await labels(12);
  const [taken] = await backend.control<Label[]>('records', { table: 'checkPoints', where: { projectId: 11 } });
  const point = { ...newPoint, id, pointName: '配电间', buildingId: 101, buildingFloorId: 1001, pointLocation: '' };
  // One label is free but belongs to project 12, the other already carries a check point of
  // project 11.
  for (const { qrNo } of [foreign, taken]) {
    const { status, msg } = await post('/check/point/modifyCheckPoint', { ...point, qrNo });
    assert.deepEqual([status, Boolean(msg)], [500, true]);
  }
});

test('a check point that is sent with its devices replaces the stored one', async () => {
  await backend.signIn();
  const [{ id }] = await backend.control<Label[]>('records', { table: 'checkPoints', where: { projectId: 11 } });
  const { obj: point } = await post<Record<string, unknown>>('/check/point/findCheckPoint', { id });
  // Sends the whole point with some changes and reads it again, so each result shows the reply and
  // what was really stored. A change to `undefined` counts as a field that isn't sent.
  const save = async (changes: object) => {
    const { status, msg } = await post('/check/point/modifyCheckPoint', { ...point, ...changes });
    const { obj } = await post<Record<string, unknown>>('/check/point/findCheckPoint', { id });
    return [status, msg, obj['baiduLng'], obj['imgUrl']];
  };
  const { baiduLng, imgUrl } = point;
  assert.deepEqual(await save({ card: undefined }), [400, '缺少字段：card', baiduLng, imgUrl]);
  assert.deepEqual(await save({ card: [] }), [200, undefined, baiduLng, imgUrl]);
  // The cases build on each other: the 5 stored here has to become 0 in the next one, where the
  // field is left out. A picture that isn't sent is kept instead.
  assert.deepEqual(await save({ imgUrl: undefined, baiduLng: 5 }), [200, undefined, 5, imgUrl]);
  assert.deepEqual(await save({ card: [], baiduLng: undefined }), [200, undefined, 0, imgUrl]);
});

test('a deleted device takes its sensor and events along, and the lists of monitored devices still work', async () => {
  await backend.signIn();
  const devices = await backend.control<Card[]>('records', { table: 'devices', where: { projectId: 11, iotBound: true } });
  // A later device overwrites an earlier one of the same name, which leaves one device for each
  // name.
  const kinds = new Map(devices.map((device) => [device.deviceName, device]));
  const saveDevices = [...kinds.values()].map((device) => ({ ...device, status: 99 }));
  const events = () => backend.control<{ deviceId: number; sourceId?: number }[]>('records', { table: 'sensorEvents' });
  const deleted = new Set(saveDevices.map(({ id }) => id));
  // An event can refer to a device in two ways, as its own device or as its source, and both must
  // be gone.
  const isLeft = ({ deviceId, sourceId = 0 }: { deviceId: number; sourceId?: number }) =>
    deleted.has(deviceId) || deleted.has(sourceId);
  // Without events at the start, the check after the deletion would pass for nothing.
  assert.ok((await events()).some(isLeft));
  assert.equal((await post('/device/saveDevices', { saveDevices })).status, 200);
  assert.ok(!(await events()).some(isLeft));
  // A list that stumbles over a deleted row would answer with HTTP 500, and the path is the
  // message that tells which one it was.
  for (const path of [
    '/water/device/findWaterDeviceList',
    '/smoke/device/findSmokeDeviceList',
    '/linkage/device/findLinkageDeviceList',
    '/fireAlarm/info/findFireAlarmListApp',
    '/water/device/findHydrantDeviceCheckPoints',
    '/fireEyeDevice/findFireEyeDeviceList',
  ])
    assert.equal((await backend.call(`/iot${path}/11`, { pageIndex: 1, pageSize: 15 })).http, 200, path);
});
