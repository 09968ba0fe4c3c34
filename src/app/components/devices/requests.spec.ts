/*
 * Pins down the JSON bodies that the device services send, without a server. A test calls a method
 * and subscribes to it, then `sent` takes the one open request from the testing backend and its
 * body is compared with the expected object. The setup before each test provides that backend and
 * a signed-in project, which is where `projectId` in the bodies comes from. The tests for changed
 * sensors first answer a load request, because saving starts from the loaded row.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Observable } from 'rxjs';
import { DragService } from '@app/services/drag.service';
import { EarlyWarnService } from '@app/services/early-warn.service';
import { SignedInState } from '@app/services/session/signed-in-state';
import { DeviceView } from './device-view';
import { ElectricalMonitors } from './electrical-monitors';
import { HandlingKinds } from './exception-handling/handling-kinds';
import { Hydrants } from './hydrants';
import { MonitoredDevices } from './monitored-devices';
import { SensorInput } from './sensor-fields/sensor-input';
import { SmokeDetectors } from './smoke-detectors';
import { thresholdGroups } from './thresholds/thresholds';
import { ImmersionSensors } from './water-devices';

/**
 * A number, as the bodies are expected to contain it, although the session state is given the text
 * '3'.
 */
const projectId = 3;

/** Returns the body of the request as JSON, which drops undefined fields but keeps null. */
function sent(): unknown {
  // `expectOne` fails unless exactly one open request matches. As the condition accepts any
  // request, a second unexpected request fails the test too.
  const { body } = TestBed.inject(HttpTestingController).expectOne(() => true).request;
  return JSON.parse(JSON.stringify(body));
}

// The testing provider has to come after `provideHttpClient`, since it replaces the backend that
// the first one sets up.
beforeEach(() => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  TestBed.inject(SignedInState).set('projectId', `${projectId}`);
});

describe('a changed sensor', () => {
  // `deviceTypeId` is null on purpose: it must reach the saved body as null instead of being
  // dropped.
  const ids = { id: 1, checkPointId: 4, deviceId: 5, deviceTypeId: null };
  // Flattens groups, rows and fields into the 14 field names: 1 for leakage, 4 for temperature, 3
  // for current and 6 for voltage.
  const thresholds = thresholdGroups.flatMap(({ rows }) => rows.flatMap(({ fields }) => fields));
  // All thresholds are empty texts except the leakage value, which the later key overwrites with
  // '300'.
  const texts = { ...Object.fromEntries(thresholds.map((field) => [field, ''])), leakageAlarmValue: '300' };

  /** Loads a device, changes the id of its sensor, and returns the request that saves it. */
  function change(devices: MonitoredDevices, object: 'listObj' | 'object', row: object) {
    // Filled synchronously by `flush` below, so it is set before `inputsOf` reads it.
    let found: unknown;
    devices.findOne(5).subscribe((device) => (found = device));
    const reply = object === 'listObj' ? { listObj: [row] } : { object: { listObj: [row] } };
    // Answering the load also removes it from the open requests, so that `sent` finds only the
    // save.
    TestBed.inject(HttpTestingController)
      .expectOne(() => true)
      .flush({ status: 200, ...reply });
    // The id has to differ from the loaded 'C1'. `modify` may return undefined if nothing has
    // changed, and then `sent` would find no request.
    const inputs: SensorInput[] = devices.inputsOf(found as DeviceView);
    inputs[0].typedNo = 'C2';
    devices.modify(found as DeviceView, inputs)?.subscribe();
    return sent();
  }

  it('is saved with the null fields that were loaded, but without missing fields', () => {
    // `signalValue` is loaded but missing from the expected body: measured values must not be sent
    // back.
    const smoke = { ...ids, devId: null, sensorId: 'C1', networkType: 'NB_CT', signalValue: 3 };
    const expected = { projectId, ...ids, devId: null, sensorId: 'C2', networkType: 'NB_CT', deviceType: 19 };
    expect(change(TestBed.inject(SmokeDetectors), 'listObj', smoke)).toEqual(expected);
    // This row has no `devId`, so the body must not have one either, whereas the null `devId` of
    // the smoke detector is kept.
    const water = { ...ids, sensorNo: 'C1', presentValue: 3 };
    expect(change(TestBed.inject(ImmersionSensors), 'listObj', water)).toEqual({
      ...{ projectId, ...ids, sensorNo: 'C2' },
      deviceType: 3,
    });
  });

  it('of an electrical-fire monitor is saved with strings, except for a new brand', () => {
    // The number 300 is expected as '300' and the null `tempValue` as ''. The row's `id` is not
    // expected in the body at all.
    const row = { id: 1, checkPointId: 4, deviceId: 5, sensorNo: 'C1', leakageAlarmValue: 300, brand: 2, tempValue: null };
    const expected = { projectId, deviceId: '5', checkPointId: '4', sensorNo: 'C2', tempValue: '', ...texts };
    expect(change(TestBed.inject(ElectricalMonitors), 'object', row)).toEqual({ ...expected, brand: '2' });
    // Without a stored brand, the body gets the number 1, while the loaded brand 2 is sent as the
    // text '2'.
    const { brand: _, ...unbranded } = row;
    expect(change(TestBed.inject(ElectricalMonitors), 'object', unbranded)).toEqual({ ...expected, brand: 1 });
  });
});

const handling = { eventIds: [7], deviceIds: [5], deviceFaultTypeId: 3, description: '误报', imgUrls: '' };

// Columns are the field with the sensor's own id, the code of the kind, and the part of the body
// that is specific to this kind. Three kinds expect no `deviceType`, though the event has one.
it.each([
  ['waterId', 2, { waterIds: [9], deviceType: 2 }],
  ['waterId', 3, { waterIds: [9], deviceType: 3 }],
  ['waterId', 8, { waterIds: [9], deviceType: 8 }],
  ['smokeDeviceId', 11, { smokeDeviceIds: [9], deviceType: 19 }],
  ['fireAlarmDeviceId', 4, { fireAlarmDeviceIds: [9] }],
  ['vesaDeviceId', 5, { vesaDeviceIds: [9] }],
  ['linkageDeviceId', 7, { linkageDeviceIds: [9] }],
  ['fireEyeDeviceId', 6, { fireEyeDeviceIds: [9], deviceType: 6 }],
])('handling an event sends the %s of its sensor (kind %i)', (ownId, code, own) => {
  // The event has device type 19 in every row, so the 2 expected for code 2 can't have been copied
  // from the event.
  const event = { id: 7, deviceId: 5, faultEventType: 1, deviceType: 19, [ownId]: 9 };
  TestBed.inject(HandlingKinds).of(code)!.save(handling, [event], event).subscribe();
  expect(sent()).toEqual({ projectId, ...handling, ...own });
});

/**
 * Used in both the query and the expected body, which shows that the order is passed on unchanged.
 */
const newest = { orderCols: ['createTime'], orderDesc: true };

// The requests are wrapped in functions because the table is built before `beforeEach` has
// configured the injector.
it.each<[string, () => Observable<unknown>, object]>([
  ['unbinding sends only the IDs of the bindings', () => TestBed.inject(Hydrants).unbind([1, 2]), { ids: [1, 2] }],
  [
    'unbinding smoke detectors sends only the IDs of the bindings',
    () => TestBed.inject(SmokeDetectors).unbind([1]),
    { ids: [1] },
  ],
  [
    'unbinding electrical-fire monitors sends the project',
    () => TestBed.inject(ElectricalMonitors).unbind([1]),
    { projectId, ids: [1] },
  ],
  ['saving the apps sends the project', () => TestBed.inject(DragService).saveNavs('1,4'), { projectId, appModuleType: '1,4' }],
  ['saving the home page sends the project', () => TestBed.inject(DragService).saveHomeData('6'), { projectId, moduleType: '6' }],
  [
    'loading one device sends no device type',
    () => TestBed.inject(Hydrants).findOne(5),
    { projectId, deviceId: 5, pageIndex: 1, pageSize: 0 },
  ],
  [
    'loading one event sends no page',
    () => TestBed.inject(HandlingKinds).of(11)!.findEvent(7),
    { projectId, id: 7, deviceTypes: [19] },
  ],
  [
    'loading the records of a camera event sends no project',
    () =>
      TestBed.inject(HandlingKinds)
        .of(6)!
        .findRecords({ deviceType: 6, eventId: 7, ...newest }),
    { deviceType: 6, eventId: 7, ...newest },
  ],
  ['loading fire alarm hosts sends the project', () => TestBed.inject(EarlyWarnService).findFireAlarm(), { projectId }],
])('%s', (_does, ask, body) => {
  // HttpClient sends nothing until someone subscribes.
  ask().subscribe();
  expect(sent()).toEqual(body);
});
