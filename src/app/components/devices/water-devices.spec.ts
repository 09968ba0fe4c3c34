/*
 * Checks the request bodies that `WaterGauges` produces when a double-ended gauge is bound or
 * modified. The HTTP backend is replaced by Angular's testing one, so a test subscribes to a call
 * first and then compares what was sent.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { SignedInState } from '@app/services/session/signed-in-state';
import { DeviceType, SystemDeviceType } from '@app/services/system.service';
import { WaterDevice } from '@app/services/water-device';
import { WaterGauges } from './water-devices';
import { waterView } from './water-view';

describe('WaterGauges', () => {
  const projectId = 3;
  const place = { checkPointId: 4, pointQrNo: 'A4', deviceId: 5, deviceTypeId: 6 };
  const type = { id: 6, deviceSysName: '', deviceType: DeviceType.bothWaterGage, minValue: -1, maxValue: 120 };
  let gauges: WaterGauges;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    // The project goes in as a string, yet both tests expect the number 3 in the body.
    TestBed.inject(SignedInState).set('projectId', `${projectId}`);
    gauges = TestBed.inject(WaterGauges);
  });

  // `expectOne` throws unless exactly one request was made, so this must run after `subscribe()`.
  const sent = () => TestBed.inject(HttpTestingController).expectOne(() => true).request.body;

  it('binds one of two sensors, and keeps a limit of -0.01', () => {
    const inputs = gauges.inputsForType(type as SystemDeviceType);
    // Index 1 is the supply end, whose fields have no suffix. The system end stays empty, and
    // `toEqual` ignores its undefined fields.
    inputs[1].typedNo = 'S1';
    gauges.bind(place, inputs).subscribe();
    expect(sent()).toEqual({ projectId, ...place, sensorNo: 'S1', minValue: -1, maxValue: 120 });
  });

  it('sends empty fields for a sensor that was removed, so that the backend deletes it', () => {
    const row = { ...type, ...place, id: 7, id2: 8, sensorNo: 'S1', sensorNo2: 'S2', minValue2: 0, maxValue2: 90 } as WaterDevice;
    const device = waterView(row);
    const inputs = gauges.inputsOf(device);
    Object.assign(inputs[1], { typedNo: '', minValue: '', maxValue: '' });
    gauges.modify(device, inputs).subscribe();
    // `modify` copies four IDs from the row, and the code of the point is not among them.
    const { pointQrNo: _, ...ids } = place;
    const supply = { sensorNo: '', minValue: '', maxValue: '' };
    expect(sent()).toEqual({ projectId, ...ids, id: 7, id2: 8, ...supply, sensorNo2: 'S2', minValue2: 0, maxValue2: 90 });
  });
});
