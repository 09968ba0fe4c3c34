import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { FamilyName } from './site/monitoring/families';
import { TestBackend } from './testing';

const backend = new TestBackend();
const projectId = 11;
const ever = { createTime: '2000-01-01', startTime: '2000-01-01', endTime: '2999-12-31' };

type Row = Record<string, number & string>;
const post = <T = Row[]>(path: string, body: object = {}, service = 'iot') =>
  backend.call<T>(`/${service}${path}/${projectId}`, { projectId, ...body });

/** Where the figures of a kind of device stand, and which filters of its lists find what each of them counts. */
interface Kind {
  name: FamilyName;
  devices: string;
  summary: string;
  events: string;
  eventSummary: string;
  handling: string;
  handlingCode: number;
  /** Sent with every request. */
  body?: object;
  /** The figure of all devices, then each with the filter for devices and that for events. */
  total: string;
  figures: Record<string, [devices: object, events: object]>;
  card: number;
}

const water = {
  devices: '/water/device/findWaterDeviceList',
  summary: '/water/device/findWaterDeviceSummaryReport',
  events: '/water/record/findWaterDeviceEventList',
  eventSummary: '/water/record/findWaterDeviceEventSummaryReport',
  handling: '/water/event/handle/%WaterEvent',
};

const kinds: Kind[] = [
  {
    ...water,
    name: 'water-gauge',
    handlingCode: 2,
    body: { deviceTypes: [2, 13, 14] },
    total: 'waterTotal',
    figures: {
      superHigh: [{ monitorStatuss: [2] }, { eventTypes: [2] }],
      ultralow: [{ monitorStatuss: [3] }, { eventTypes: [3] }],
      lowPower: [{ electricQuantityStatus: 2 }, { eventTypes: [1] }],
      offLine: [{ deviceStatuss: [2] }, { eventTypes: [4] }],
    },
    card: 10,
  },
  {
    ...water,
    name: 'immersion',
    handlingCode: 3,
    body: { deviceType: 3 },
    total: 'deviceTotal',
    figures: {
      leak: [{ leakMonitorStatuss: [2] }, { eventTypes: [5] }],
      lowPower: [{ electricQuantityStatus: 2 }, { eventTypes: [1] }],
      offLine: [{ deviceStatuss: [2] }, { eventTypes: [4] }],
    },
    card: 11,
  },
  {
    ...water,
    name: 'hydrant',
    handlingCode: 8,
    body: { deviceType: 8 },
    total: 'deviceTotal',
    figures: {
      faultEvent: [{ faultEvents: [2, 3] }, { faultStatus: 2 }],
      lowPower: [{ electricQuantityStatus: 2 }, { eventTypes: [1] }],
      offLine: [{ deviceStatuss: [2] }, { eventTypes: [4] }],
    },
    card: 9,
  },
  {
    name: 'smoke',
    devices: '/smoke/device/findSmokeDeviceList',
    summary: '/smoke/device/findSomkeDeviceSummaryReport',
    events: '/smoke/event/findSmokeEventList',
    eventSummary: '/smoke/event/findSmokeEventSummaryReport',
    handling: '/smoke/handle/event/%SmokeEvent',
    handlingCode: 11,
    total: 'deviceTotal',
    figures: Object.fromEntries(
      Object.entries({ smokeNum: 1, offLine: 21, lowPower: 4, sensorFault: 5 }).map(([figure, code]) => {
        const filter = { leakMonitorStatuss: [code] };
        return [figure, [filter, filter]];
      }),
    ),
    card: 8,
  },
  {
    name: 'acousto',
    devices: '/linkage/device/findLinkageDeviceList',
    summary: '/linkage/device/findLinkageDeviceSummary',
    events: '/linkage/event/findLinkageEventList',
    eventSummary: '/linkage/event/findLinkageEventSummaryReport',
    handling: '/linkage/event/handle/%LinkageEvent',
    handlingCode: 7,
    total: 'deviceTotal',
    figures: { failDevice: [{ eventTypes: [2] }, { eventType: 2 }], offLine: [{ deviceStates: [2] }, { eventType: 3 }] },
    card: 28,
  },
  {
    name: 'eye',
    devices: '/fireEyeDevice/findFireEyeDeviceList',
    summary: '/fireEyeDevice/findFireEyeDeviceMonitoringStatus',
    events: '/fireEyeEvent/findFireEyeEventList',
    eventSummary: '/fireEyeEvent/findFireEyeEventSummary',
    handling: '/fire/eye/handle/%FireEyeEvent',
    handlingCode: 6,
    total: '',
    figures: Object.fromEntries(
      Object.entries({ flameCount: 8, smokeCount: 2, occlusionCount: 16, faultEventCount: 32 }).map(([figure, code]) => [
        figure,
        [{ eventType: code }, { eventTypeArray: [code] }],
      ]),
    ),
    card: 31,
  },
];

const payload = ({ object, obj }: { object: Row; obj: Row }) => object ?? obj;
const cardOf = async (card: number) => {
  await post('/project/appModule/saveAppHomeUserProjectModule', { moduleType: String(card) }, 'project');
  const { object } = await post<{ homeData: Row[] }>('/project/findAppHomeUserProjectData', {}, 'project');
  return object.homeData[0];
};

for (const kind of kinds) {
  const { name, body = {}, figures } = kind;

  test(`${name}: every figure is the length of the list behind it, also after an alarm and its handling`, async () => {
    await backend.signIn();
    const count = async (path: string, filter: object) => (await post(path, { ...body, pageSize: 1, ...filter })).totalCount;
    const compare = async () => {
      const devices = payload(await post<Row>(kind.summary, body));
      const events = payload(await post<Row>(kind.eventSummary, { ...body, ...ever }));
      const card = await cardOf(kind.card);
      if (kind.total) assert.equal(devices[kind.total], await count(kind.devices, {}));
      for (const [figure, [ofDevices, ofEvents]] of Object.entries(figures)) {
        assert.ok(devices[figure] > 0, figure);
        assert.equal(devices[figure], await count(kind.devices, ofDevices), figure);
        assert.equal(events[figure], await count(kind.events, { ...ever, ...ofEvents }), figure);
        if (figure in card) assert.equal(card[figure], devices[figure], figure);
      }
    };
    await compare();
    const before = await count(kind.events, { handleStatus: 2 });
    const raised = await backend.control<{ id: number; title: string }>('raise', { kind: name });
    await compare();

    const [event] = (await post(kind.events, { ...body, pageSize: 1 })).listObj;
    assert.equal(event.id, raised.id);
    const { faultEventType } = event;
    const types = await post('/fault/type/findFireFaultTypeList', { deviceType: kind.handlingCode, faultEventType }, 'device');
    const [{ id: deviceFaultTypeId, faultType }] = types.listObj;
    const handling = { eventIds: [event.id], deviceFaultTypeId, description: '已处理', imgUrls: '' };
    const path = (verb: string, end = '') => kind.handling.replace('%', verb) + end;
    const columns = async () => {
      const { object } = await post<Row[][]>(path('find', 'FaultTypeColumnChart'), { ...body, ...ever });
      return object.flat().reduce((sum, { faultCount }) => sum + faultCount, 0);
    };
    const handled = await columns();
    assert.equal((await post(path('save', 'Handle'), handling)).status, 200);
    assert.equal(await columns(), handled + 1);
    const [record] = (await post(path('find', 'HandleList'), { eventId: event.id })).listObj;
    assert.deepEqual([record.faultType, record.createUserName], [faultType, '陈志远']);
    assert.equal(await count(kind.events, { handleStatus: 2 }), before);
  });
}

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
