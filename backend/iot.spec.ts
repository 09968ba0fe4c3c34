/*
 * Tests the monitoring API over HTTP by comparing what different requests say about the same data:
 * summaries with lists, home page cards with summaries, and lists before and after a change. Most
 * requests go through `post`, which adds the project, while `backend.control` triggers alarms on
 * demand. The tests share one backend, so what one of them binds, raises or handles is still there
 * for the next. Therefore they sign in themselves, look up free devices instead of assuming IDs,
 * and measure changes against a count taken beforehand. Two tables drive the repeated tests, one
 * for alarms and one for bindings.
 */
import assert from 'node:assert/strict';
import { once } from 'node:events';
import { test } from 'node:test';
import { WebSocket } from 'ws';
import type { FamilyName } from './site/monitoring/families';
import { ago, dateText, day } from './site/time';
import { TestBackend } from './testing';

const backend = new TestBackend();
const projectId = 11;
/**
 * Period wide enough to take in all events, for requests whose figures must not depend on a
 * default period.
 */
const ever = { createTime: '2000-01-01', startTime: '2000-01-01', endTime: '2999-12-31' };

/**
 * A function, so that the dates are computed at the time of each request and not when the module
 * is loaded.
 */
const today = () => ({ startTime: dateText(), endTime: dateText() });
const last30Days = () => ({ startTime: dateText(ago(30 * day)), endTime: dateText() });
/**
 * Adds up one field over all rows; an empty list gives 0.
 */
const sum = (rows: Row[], figure: string) => rows.reduce((total, row) => total + row[figure], 0);

/**
 * The intersection of number and string lets a test use a field as either one without a cast. In
 * return, the compiler does not notice a misspelt field or a wrong type.
 */
type Row = Record<string, number & string>;
/**
 * The project goes into both the path and the body. With the default service,
 * `/water/device/delWaterDevice` becomes `/iot/water/device/delWaterDevice/11`. Fields of `body`
 * come last and would override `projectId`.
 */
const post = <T = Row[]>(path: string, body: object = {}, service = 'iot') =>
  backend.call<T>(`/${service}${path}/${projectId}`, { projectId, ...body });

/** Requests and fields of one kind of device, for comparing its counts with its lists. */
interface Kind {
  /**
   * Passed to the `raise` command to trigger an alarm of this kind.
   */
  name: FamilyName;
  devices: string;
  summary: string;
  events: string;
  eventSummary: string;
  /**
   * Path pattern for handling events, in which `%` stands for the verb; the test appends the rest
   * of the name.
   */
  handling: string;
  /**
   * Sent as `deviceType` when fault types are requested and a handling is saved. It can differ
   * from the device types in `body`: water gauges send 2 here, but list 2, 13 and 14.
   */
  handlingCode: number;
  /** Field of an event with the id of its sensor. */
  ownId: string;
  /** Fields that all requests of this kind contain. */
  body?: object;
  /**
   * `total` is the field with the number of all devices. `figures` are the other fields, each with filters that find the same
   * devices and events.
   */
  total: string;
  /**
   * The first filter goes to the device list and the second to the event list, because the two
   * often name the same condition differently.
   */
  figures: Record<string, [devices: object, events: object]>;
  /**
   * Sent as `moduleType` to select the card on the home page that shows this kind.
   */
  card: number;
  /** Category of the messages about this kind. */
  messageType: number;
  /**
   * Filter of the event list that accepts the `recordId` of a message. Its name varies by kind,
   * although the value comes from the same message field.
   */
  record: string;
}

/**
 * Shared by three kinds that use the same requests; only the device types in their `body` tell
 * them apart.
 */
const water = {
  devices: '/water/device/findWaterDeviceList',
  summary: '/water/device/findWaterDeviceSummaryReport',
  events: '/water/record/findWaterDeviceEventList',
  eventSummary: '/water/record/findWaterDeviceEventSummaryReport',
  handling: '/water/event/handle/%WaterEvent',
  ownId: 'waterId',
};

/**
 * One test runs for each entry. A new kind needs at least one device and one event for each of its
 * figures, since the test rejects figures of 0.
 */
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
    messageType: -3,
    record: 'recordId',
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
    messageType: 7,
    record: 'recordId',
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
    messageType: 8,
    record: 'recordId',
  },
  {
    name: 'smoke',
    devices: '/smoke/device/findSmokeDeviceList',
    summary: '/smoke/device/findSomkeDeviceSummaryReport',
    events: '/smoke/event/findSmokeEventList',
    eventSummary: '/smoke/event/findSmokeEventSummaryReport',
    handling: '/smoke/handle/event/%SmokeEvent',
    handlingCode: 11,
    ownId: 'smokeDeviceId',
    total: 'deviceTotal',
    figures: Object.fromEntries(
      Object.entries({ smokeNum: 1, offLine: 21, lowPower: 4, sensorFault: 5 }).map(([figure, code]) => {
        // Both smoke lists take the same filter, so one object serves for devices and events.
        const filter = { leakMonitorStatuss: [code] };
        return [figure, [filter, filter]];
      }),
    ),
    card: 8,
    messageType: 9,
    record: 'smokeDeviceId',
  },
  {
    name: 'acousto',
    devices: '/linkage/device/findLinkageDeviceList',
    summary: '/linkage/device/findLinkageDeviceSummary',
    events: '/linkage/event/findLinkageEventList',
    eventSummary: '/linkage/event/findLinkageEventSummaryReport',
    handling: '/linkage/event/handle/%LinkageEvent',
    handlingCode: 7,
    ownId: 'linkageDeviceId',
    total: 'deviceTotal',
    figures: { failDevice: [{ eventTypes: [2] }, { eventType: 2 }], offLine: [{ deviceStates: [2] }, { eventType: 3 }] },
    card: 28,
    messageType: 15,
    record: 'linkageDeviceId',
  },
  {
    name: 'eye',
    devices: '/fireEyeDevice/findFireEyeDeviceList',
    summary: '/fireEyeDevice/findFireEyeDeviceMonitoringStatus',
    events: '/fireEyeEvent/findFireEyeEventList',
    eventSummary: '/fireEyeEvent/findFireEyeEventSummary',
    handling: '/fire/eye/handle/%FireEyeEvent',
    handlingCode: 6,
    ownId: 'fireEyeDeviceId',
    total: '',
    figures: Object.fromEntries(
      Object.entries({ flameCount: 8, smokeCount: 2, occlusionCount: 16, faultEventCount: 32 }).map(([figure, code]) => [
        figure,
        [{ eventType: code }, { eventTypeArray: [code] }],
      ]),
    ),
    card: 31,
    messageType: -2,
    record: 'id',
  },
];

/**
 * Some replies carry their content in `object` and others in `obj`; callers need not know which.
 */
const payload = ({ object, obj }: { object: Row; obj: Row }) => object ?? obj;
/**
 * Saves the module as the user's home page selection first, then reads the home page, so the first
 * entry is the requested card. The order matters, and each call replaces the selection that the
 * previous one made.
 */
const cardOf = async (card: number) => {
  await post('/project/appModule/saveAppHomeUserProjectModule', { moduleType: String(card) }, 'project');
  const { object } = await post<{ homeData: Row[] }>('/project/findAppHomeUserProjectData', {}, 'project');
  return object.homeData[0];
};

for (const kind of kinds) {
  const { name, body = {}, figures } = kind;

  // Runs in three stages: compare all figures, raise an alarm and compare again, then handle the
  // alarm and check that the counts follow.
  test(`${name}: figures match the number of rows in the corresponding lists, also after an alarm was handled`, async () => {
    await backend.signIn();
    // One row per page is enough, because only `totalCount` is used. The filter is spread last, so
    // it can replace fields of `body`.
    const count = async (path: string, filter: object) => (await post(path, { ...body, pageSize: 1, ...filter })).totalCount;
    // Fetches everything anew on each call, so it can be repeated after the alarm without
    // comparing old figures.
    const compare = async () => {
      const devices = payload(await post<Row>(kind.summary, body));
      const events = payload(await post<Row>(kind.eventSummary, { ...body, ...ever }));
      const card = await cardOf(kind.card);
      // Kinds with an empty `total` have no such figure in their summary and skip this check.
      if (kind.total) assert.equal(devices[kind.total], await count(kind.devices, {}));
      for (const [figure, [ofDevices, ofEvents]] of Object.entries(figures)) {
        // Without this check, a filter that finds nothing would agree with a figure of 0 and prove
        // nothing.
        assert.ok(devices[figure] > 0, figure);
        assert.equal(devices[figure], await count(kind.devices, ofDevices), figure);
        assert.equal(events[figure], await count(kind.events, { ...ever, ...ofEvents }), figure);
        // Cards show only some of the figures, so those that are absent are skipped.
        if (figure in card) assert.equal(card[figure], devices[figure], figure);
      }
    };
    await compare();
    // Taken before the alarm is raised. The last check expects the same number, so the new event
    // must have left this list once it is handled.
    const before = await count(kind.events, { handleStatus: 2 });
    // Without `seconds`, the command makes its reports before it replies, so the event can be
    // found at once.
    const raised = await backend.control<{ id: number; title: string }>('raise', { kind: name });
    await compare();

    // The list must start with the newest event, which is the one just raised.
    const [event] = (await post(kind.events, { ...body, pageSize: 1 })).listObj;
    assert.equal(event.id, raised.id);
    const { messageType } = kind;
    const { object: messages } = await backend.call<{ list: Row[] }>('/message/message/findMessageList', { messageType });
    // The first message of the category must lead to the raised event through the kind's own
    // filter.
    const [{ recordId }] = messages.list;
    assert.equal((await post(kind.events, { ...body, [kind.record]: recordId })).listObj[0].id, event.id);
    const { faultEventType } = event;
    // The choice of fault types depends on both the device type and the event's `faultEventType`.
    // The first one is used, and its name is kept for comparison with the saved record.
    const types = await post('/fault/type/findFireFaultTypeList', { deviceType: kind.handlingCode, faultEventType }, 'device');
    const [{ id: deviceFaultTypeId, faultType }] = types.listObj;
    // Combines the ID fields of all kinds in one body. The last name is derived from `ownId`:
    // `waterId` becomes `waterIds`, and `smokeDeviceId` becomes `smokeDeviceIds`.
    const ids = { eventIds: [event.id], deviceIds: [event.deviceId], [`${kind.ownId}s`]: [event[kind.ownId]] };
    const handling = { ...ids, deviceType: kind.handlingCode, deviceFaultTypeId, description: '已处理', imgUrls: '' };
    // For water, `path('save', 'Handle')` gives `/water/event/handle/saveWaterEventHandle`, and
    // `path('find', 'HandleList')` gives `/water/event/handle/findWaterEventHandleList`.
    const path = (verb: string, end = '') => kind.handling.replace('%', verb) + end;
    // Total of all columns in the fault type chart. The reply is a list of lists, so it is
    // flattened before the counts are added.
    const columns = async () => {
      const { object } = await post<Row[][]>(path('find', 'FaultTypeColumnChart'), { ...body, ...ever });
      return object.flat().reduce((sum, { faultCount }) => sum + faultCount, 0);
    };
    const handled = await columns();
    assert.equal((await post(path('save', 'Handle'), handling)).status, 200);
    // Only the difference is checked, because the chart already contains earlier handlings.
    assert.equal(await columns(), handled + 1);
    const [record] = (await post(path('find', 'HandleList'), { eventId: event.id })).listObj;
    // The saved record must show the name of the fault type, although only its ID was sent.
    assert.deepEqual([record.faultType, record.createUserName], [faultType, '陈志远']);
    assert.equal(await count(kind.events, { handleStatus: 2 }), before);
  });
}

/**
 * Check point fields that the bindings below have in common.
 */
const place = { checkPointId: 1, pointQrNo: 'A1', deviceTypeId: 1 };

// Follows one device from free to bound, changed and free again. Each rejected request repeats
// data that an earlier step has made invalid.
test('a water gauge is bound, changed and unbound; requests with outdated data are rejected', async () => {
  await backend.signIn();
  const deviceTypes = [2, 13, 14];
  const find = async (body: object) => (await post('/water/device/findWaterDeviceList', { deviceTypes, ...body })).listObj;
  // Asked again at each use, because binding removes the device from this list and unbinding
  // returns it.
  const free = async () => (await post('/device/findDeviceListNotBoundIot', { deviceTypes }, 'device')).listObj;
  const [{ id: deviceId }] = await free();
  const [{ sensorNo: taken }] = await find({ pageSize: 1 });
  const binding = { ...place, deviceId, minValue: 20, maxValue: 90 };
  // Varies only the sensor number, so a rejection is due to either that number or the device.
  const save = (sensorNo: string) => post('/water/device/saveWaterDevice', { ...binding, sensorNo });

  // Here the device is free but the sensor is in use. Two steps later it is the reverse: a fresh
  // number, but a device that is already bound. The two messages differ accordingly.
  assert.match((await save(taken)).msg, /已被绑定/);
  assert.equal((await save('86250000001')).status, 200);
  assert.match((await save('86250000002')).msg, /已绑定/);
  assert.ok(!(await free()).some(({ id }) => id === deviceId));

  const [bound] = await find({ deviceId });
  assert.deepEqual([bound.sensorNo, bound.minValue, bound.maxValue], ['86250000001', 20, 90]);
  const changed = { ...binding, id: bound.id, sensorNo: '86250000003', minValue: 30 };
  assert.equal((await post('/water/device/modifyWaterDevice', changed)).status, 200);
  const ranges = (await post('/water/device/findWaterDeviceEditList', { id: bound.id })).listObj;
  // The newest range comes first: 30 from the change, then 20 from the binding.
  assert.deepEqual([ranges[0].minValue, ranges[1].minValue, ranges.length], [30, 20, 3]);

  assert.equal((await post('/water/device/delWaterDevice', { ids: [bound.id] })).status, 200);
  assert.deepEqual(await find({ deviceId }), []);
  // The ID was valid until the sensor was unbound, so changing it and unbinding it again must both
  // fail with a message.
  assert.match((await post('/water/device/modifyWaterDevice', changed)).msg, /已解绑/);
  assert.match((await post('/water/device/delWaterDevice', { ids: [bound.id] })).msg, /已解绑/);
  assert.ok((await free()).some(({ id }) => id === deviceId));
});

// Clears the second sensor, then restores it while clearing the first, so both directions are
// covered on one gauge.
test('clearing one sensor of a double gauge keeps the other', async () => {
  await backend.signIn();
  const find = async (filter: object) =>
    (await post('/water/device/findWaterDeviceList', { deviceTypes: [14], ...filter })).listObj;
  // Reads the gauge again by its device, not by the sensor IDs. The last two values tell whether
  // each sensor has a reading; for the first one, `/` stands for none.
  const valuesOf = async ({ deviceId }: Row) => {
    const [{ sensorNo, sensorNo2, maxValue, maxValue2, presentValueDesc, presentValue2Desc }] = await find({ deviceId });
    return [sensorNo, sensorNo2, maxValue, maxValue2, presentValueDesc !== '/', Boolean(presentValue2Desc)];
  };
  const [gauge] = await find({ deviceStatuss: [1] });
  const { id, id2, deviceId, sensorNo, sensorNo2, minValue, maxValue } = gauge;
  // Sends both sensor IDs each time, even if one of the sensors is being cleared.
  const modify = (body: object) => post('/water/device/modifyWaterDevice', { ...place, id, id2, deviceId, ...body });
  const supply = { sensorNo, minValue, maxValue };
  const system = { sensorNo2, minValue2: 0, maxValue2: 80 };
  // Empty strings clear a sensor. The fields of the second one are then absent from the list.
  await modify({ ...supply, sensorNo2: '', minValue2: '', maxValue2: '' });
  assert.deepEqual(await valuesOf(gauge), [sensorNo, undefined, maxValue, undefined, true, false]);
  // The second sensor was removed by the previous step, so its number comes from the first read of
  // the gauge. After this, the first number is an empty string and not absent.
  await modify({ ...system, sensorNo: '', minValue: '', maxValue: '' });
  assert.deepEqual(await valuesOf(gauge), ['', sensorNo2, undefined, 80, false, true]);
  const records = await post('/water/record/findWaterDeviceRecordList', { deviceId: gauge.deviceId });
  // The gauge's records must now come from the remaining sensor alone. The set reduces its many
  // records to one number.
  assert.deepEqual(new Set(records.listObj.map((record) => record.sensorNo)), new Set([sensorNo2]));
});

test('events can be found by a reading during which they were active', async () => {
  await backend.signIn();
  const { listObj } = await post('/water/record/findWaterDeviceEventList', {
    deviceTypes: [2, 13, 14],
    eventTypes: [2],
    pageSize: 20,
    ...ever,
  });
  // The first page must contain an event with a `recoverStatus` other than 0; otherwise the test
  // stops with an error at its first use.
  const event = listObj.find(({ recoverStatus }) => recoverStatus)!;
  const readings = await post('/water/record/findWaterDeviceRecordList', { deviceId: event.deviceId, monitorStatuss: [2] });
  // Finds the reading that started the event by its time, which both replies give in the same
  // format.
  const reading = readings.listObj.find(({ createTimeDesc }) => createTimeDesc === event.createTime)!;
  assert.ok(reading.presentValue > reading.maxValue);
  // The reading's ID is the only filter, without device types or a period, and must yield exactly
  // this one event.
  const found = await post('/water/record/findWaterDeviceEventList', { recordId: reading.id });
  assert.deepEqual(
    found.listObj.map(({ id }) => id),
    [event.id],
  );
});

test('figures of electrical monitors, fire alarm hosts and early warning match their lists', async () => {
  await backend.signIn();
  // Maps the `eventType` of the list to the column of the daily analysis that counts the same
  // events.
  const types = { 1: 'leakageEventCount', 2: 'tempEventCount', 3: 'faultEventCount', 4: 'offLineCount' };
  const days = (await post<{ listObj: Row[] }>('/electrical/event/findElectricalFireEventSummaryAnalysis', last30Days())).object
    .listObj;
  for (const [eventType, figure] of Object.entries(types)) {
    const { totalCount } = await post('/electrical/event/findElectricalFireEventList', { ...last30Days(), eventType });
    assert.ok(totalCount > 0);
    // The analysis has one row per day, so its column is added up over the same 30 days that the
    // list covers.
    assert.equal(sum(days, figure), totalCount);
  }

  const fire = async (filter: object) =>
    (await post<{ totalCount: number; fireEventReportList: Row[] }>('/fireAlarm/info/findFireAlarmListApp', filter)).object;
  const sums = (await post<Row>('/fireAlarm/info/findFireAlarmRealTimeMonitorApp', today())).object;
  const fireCard = await cardOf(4);
  // For each type, four numbers must agree: the summary, the card, the list's `totalCount` and the
  // sum of its report rows.
  for (const [type, figure] of Object.entries({ 1: 'fireSum', 7: 'faultSum', 2: 'monitorSum' })) {
    const { totalCount, fireEventReportList } = await fire({ ...today(), eventTypeArr: [type] });
    assert.deepEqual(
      [sums[figure], fireCard[figure], sum(fireEventReportList, 'eventTotal')],
      [totalCount, totalCount, totalCount],
    );
  }

  const { eventItem } = (await post<{ eventItem: Row }>('/vesa/device/findVesaDeviceListApp', today())).object;
  const earlyCard = await cardOf(20);
  // Early warning has its own type codes, and its summary comes with the device list instead of a
  // separate request.
  for (const [type, figure] of Object.entries({ 0: 'faultTotal', 1: 'alarmTotal', 4: 'fireAlarm2Total' })) {
    const { totalCount } = await post('/vesa/record/findVesaDeviceEventListApp', { ...today(), eventTypeArr: [type] });
    assert.deepEqual([eventItem[figure], earlyCard[figure]], [totalCount, totalCount]);
  }
});

test('a fire appears in lists, messages and on the live channel, and starts linked alarms, which can be silenced', async () => {
  await backend.signIn();
  // Replacing `http` also turns `https` into `wss`.
  const live = new WebSocket(backend.origin.replace('http', 'ws'));
  const texts: string[] = [];
  // Attached before the connection opens, so that no message is missed.
  live.on('message', (text) => texts.push(String(text)));
  await once(live, 'open');
  live.send('reg_FIREALARM_manager0.5');
  // Waits for a first message after registering, so the channel is known to respond before the
  // fire is raised.
  await once(live, 'message');

  // Uses the same filter as the `failDevice` figure, which is checked against it at the end.
  const sounding = async () => (await post('/linkage/device/findLinkageDeviceList', { eventTypes: [2] })).listObj;
  const before = (await sounding()).length;
  const raised = await backend.control<{ id: number; place: string }>('raise', { kind: 'fire' });
  const { object } = await post<{ fireAlarmEventList: Row[] }>('/fireAlarm/info/findFireAlarmListApp', {
    ...today(),
    eventTypeArr: [1],
    recoverStatus: 2,
  });
  // The list starts with the newest event. Of the five reports, the button is therefore the last
  // one, and `detectors[3]` is the first, which is the event that `raise` returned.
  const [button, ...detectors] = object.fireAlarmEventList.slice(0, 5);
  assert.match(button.alarmDeviceName, /手动火灾报警按钮/);
  assert.deepEqual([detectors[3].id, detectors[3].alarmPosition], [raised.id, raised.place]);
  assert.ok(texts.includes('200'));
  live.close();

  type Messages = { list: Row[] };
  const { object: messages } = await backend.call<Messages>('/message/message/findMessageList', { messageType: -1, pageSize: 5 });
  assert.ok(messages.list.some(({ recordId }) => recordId === raised.id));

  const alarms = await sounding();
  // Some alarms may sound already, so the fire only has to add to them.
  assert.ok(alarms.length > before);
  const ids = alarms.map(({ id }) => id);
  assert.equal((await post('/linkage/device/updateLinkageDevice', { ids, sountAction: 1 })).status, 200);
  // All sounding alarms were sent in one request, including those from before the fire, so none
  // may remain.
  assert.deepEqual(await sounding(), []);
  assert.equal((await post<Row>('/linkage/device/findLinkageDeviceSummary')).obj.failDevice, 0);
});

/**
 * Split at any white space, including the line breaks, to give each field the value `'1'` in the
 * binding below.
 */
const monitorFields = `leakageCurrValue tempValue brand leakageAlarmValue tempAlarmValue1 tempAlarmValue2 tempAlarmValue3 tempAlarmValue4
  currentAlarmValue1 currentAlarmValue2 currentAlarmValue3 voltageAlarmValueMin1 voltageAlarmValueMin2 voltageAlarmValueMin3
  voltageAlarmValueMax1 voltageAlarmValueMax2 voltageAlarmValueMax3`;

/** Requests for binding, changing and unbinding other kinds. `number` is the field with the sensor's ID. */
const bindings = [
  {
    deviceType: 19,
    find: '/smoke/device/findSmokeDeviceList',
    save: '/smoke/device/saveSmokeDevice',
    change: '/smoke/device/updateSmokeDevice',
    remove: '/smoke/device/deletedSmokeDevice',
    number: 'sensorId',
    body: { ...place, buildingId: 1, buildingFloorId: 1, networkType: 'NB_CT', devId: '1', deviceType: 19 },
  },
  {
    deviceType: 10,
    find: '/electrical/device/findElectricalFireDevice',
    save: '/electrical/device/saveElectricalFireDevice',
    change: '/electrical/device/saveElectricalFireDevice',
    remove: '/electrical/device/deleteElectricalDevice',
    number: 'sensorNo',
    body: { ...place, ...Object.fromEntries(monitorFields.split(/\s+/).map((field) => [field, '1'])) },
  },
  {
    deviceType: 20,
    find: '/linkage/device/findLinkageDeviceList',
    save: '/linkage/device/saveLinkageDevice',
    change: '/linkage/device/updateLinkageDevice',
    remove: '/linkage/device/deleteLinkageDevice',
    number: 'sensorId',
    body: { ...place, buildingId: 1, buildingFloorId: 1, channel: 1, linkageDeviceRelationList: [] },
  },
];

// Runs the same steps for each entry. Electrical monitors use one path for saving and changing;
// there, the added `id` is what distinguishes a change.
for (const { deviceType, find, save, change, remove, number, body } of bindings) {
  test(`a device of kind ${deviceType} is bound, changed and unbound`, async () => {
    await backend.signIn();
    const [free] = (await post('/device/findDeviceListNotBoundIot', { deviceTypes: [deviceType] }, 'device')).listObj;
    // The rows are either at the top of the reply or inside `object`. Returns undefined if the
    // device is not bound.
    const read = async () => {
      const reply = await post<Row[] & { listObj: Row[] }>(find, { deviceId: free.id });
      return (reply.listObj ?? reply.object.listObj)[0];
    };
    assert.equal(await read(), undefined);
    assert.equal((await post(save, { ...body, deviceId: free.id, [number]: 'sgbj-1' })).status, 200);
    const bound = await read();
    assert.equal(bound[number], 'sgbj-1');
    assert.equal((await post(change, { ...body, id: bound.id, deviceId: free.id, [number]: 'sgbj-2' })).status, 200);
    assert.equal((await read())[number], 'sgbj-2');
    assert.equal((await post(remove, { ids: [bound.id] })).status, 200);
    assert.equal(await read(), undefined);
    assert.match((await post(remove, { ids: [bound.id] })).msg, /已解绑/);
  });
}

// A camera is bound directly to a check point, so the test starts from a free point and not from a
// free device.
test('a camera can be bound only once', async () => {
  await backend.signIn();
  const [point] = (await post('/check/point/findCheckPointNotBoundIot', { deviceTypes: [6] }, 'device')).listObj;
  // The point's `id` and `qrNo` are renamed to the fields that the camera requests expect.
  const { id: checkPointId, qrNo, buildingId, buildingFloorId } = point;
  const camera = {
    ...{ checkPointId, checkPointQrNo: qrNo, buildingId, buildingFloorId },
    ...{ videoName: '中庭球机', channelNo: 7, videoLocation: '中庭扶梯' },
  };
  const find = async () => (await post('/fireEyeDevice/findFireEyeDeviceList', { videoName: '中庭球机' })).listObj;
  assert.equal((await post('/fireEyeDevice/saveFireEyeDevice', camera)).status, 200);
  // The identical request must fail the second time, because its check point is now taken.
  assert.match((await post('/fireEyeDevice/saveFireEyeDevice', camera)).msg, /已绑定/);
  const [{ id }] = await find();
  await post('/fireEyeDevice/updFireEyeDevice', { ...camera, id, channelNo: 8 });
  const { channelNo, checkPointQrNo } = (await post<Row>('/fireEyeDevice/findFireEyeDevice', { id })).obj;
  assert.deepEqual([channelNo, checkPointQrNo], [8, qrNo]);
  // Unbinding uses the same path as a change, but with a list of IDs and `deleted`.
  await post('/fireEyeDevice/updFireEyeDevice', { ids: [id], deviceType: 6, deleted: true });
  assert.deepEqual(await find(), []);
});
