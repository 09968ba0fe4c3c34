/*
 * Feeds single events through `SmokeDetectors.findRecords` with a stubbed service and checks the
 * resulting records.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of } from 'rxjs';
import { rowsOf } from '@app/services/request/readers';
import { SmokeAlarmEvent, SmokeDetectorService } from '@app/services/smoke-detector.service';
import { SmokeDetectors } from './smoke-detectors';

/**
 * Fields shared by all cases. A case overrides some of them, such as `deviceStatus` 2 for a
 * detector that is not online.
 */
const event = { id: 1, deviceId: 2, smokeDeviceId: 3, faultEventType: 1, sensorId: 'S', deviceStatus: 1, signalValue: 3 };

// Covers recovered and open events, and the values that need conversion: a charge of 875 becomes
// 8.75, a charge of 0 stays 0, and the signal '/' becomes undefined.
it.each<[Partial<SmokeAlarmEvent>, object]>([
  [
    { eventType: 21, recoverStatus: 1, electricQuantity: 10_000 },
    { state: { condition: { text: '离线 已恢复', tone: 'normal' } }, isOnline: true, isNormal: true },
  ],
  [{ eventType: 1, recoverStatus: 1 }, { state: { condition: { text: '报警 已恢复', tone: 'normal' } } }],
  [
    { eventType: 4, recoverStatus: 2, electricQuantity: 875 },
    { state: { condition: { text: '电量低', tone: 'fault' }, signal: '3', isOnline: true, battery: 8.75 }, isNormal: false },
  ],
  [
    { eventType: 1, signalValue: '/', electricQuantity: 0, deviceStatus: 2 },
    { state: { condition: { text: '报警', tone: 'fault' }, signal: undefined, isOnline: false, battery: 0 }, isNormal: false },
  ],
])('shows the event %j as a record', async (fields, expected) => {
  const getAlarmEvents = () => of({ rows: [{ ...event, ...fields }], total: 1 });
  TestBed.configureTestingModule({ providers: [{ provide: SmokeDetectorService, useValue: { getAlarmEvents } }] });
  const records = await firstValueFrom(TestBed.inject(SmokeDetectors).findRecords({ deviceId: 2, pageIndex: 1, pageSize: 15 }));
  // Compares only the listed fields, so a case can leave out the id or the time.
  expect(rowsOf(records)).toMatchObject([expected]);
});
