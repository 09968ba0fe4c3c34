import assert from 'node:assert/strict';
import { test } from 'node:test';
import { TestBackend } from './testing';

const backend = new TestBackend();

interface Label {
  id: number;
  qrNo: string;
  projectId: number;
  buildingId?: number;
}

interface Card {
  id?: number | '';
  deviceName: string;
  checkPointId: number;
  num: number;
}

const post = <T>(path: string, body = {}) => backend.call<T>(`/device${path}/11`, body);
const look = async (qrNo: string) => (await backend.call<Label>(`/device/qrcode/${qrNo}`)).object;
const labels = (projectId: number) => backend.control<Label[]>('records', { table: 'labels', where: { projectId } });
const cardsAt = async (checkPointId: number) => (await post<Card[]>('/device/findDeviceList', { checkPointId })).listObj ?? [];
const countPoints = async () =>
  (await post<{ pointTotalNum: number }>('/check/point/findCheckPointAndDeviceReport')).object.pointTotalNum;

test('a check point is registered with devices and moved to another label, which releases the first one', async () => {
  await backend.signIn();
  const [first, second] = await labels(11);
  const count = await countPoints();
  const point = {
    id: first.id,
    qrNo: first.qrNo,
    pointName: '配电间',
    buildingId: 101,
    buildingFloorId: 1001,
    pointLocation: '门口',
  };
  assert.equal((await post('/check/point/modifyCheckPoint', point)).status, 200);
  assert.deepEqual([(await look(first.qrNo)).buildingId, await countPoints()], [101, count + 1]);

  const card = { deviceName: '应急照明灯', checkPointId: first.id, num: 2 };
  await post('/device/saveDevices', { saveDevices: [card, { ...card, deviceName: '警铃' }] });
  const [lamp, bell] = await cardsAt(first.id);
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

  await post('/check/point/modifyCheckPoint', { ...point, qrNo: second.qrNo });
  const [free, moved] = [await look(first.qrNo), await look(second.qrNo)];
  assert.deepEqual([free.buildingId, free.projectId, moved.id, moved.buildingId], [undefined, 11, first.id, 101]);
  assert.notEqual(free.id, first.id);
  assert.equal(await countPoints(), count + 1);
});

test('a check point cannot use a label that is taken or belongs to another project', async () => {
  await backend.signIn();
  const [{ id }] = await labels(11);
  const [foreign] = await labels(12);
  const [taken] = await backend.control<Label[]>('records', { table: 'checkPoints', where: { projectId: 11 } });
  for (const { qrNo } of [foreign, taken]) {
    const { status, msg } = await post('/check/point/modifyCheckPoint', { id, qrNo, pointName: '配电间' });
    assert.deepEqual([status, Boolean(msg)], [500, true]);
  }
});
