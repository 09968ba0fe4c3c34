/*
 * Tests what happens to typed text in binding forms when selections change, and how the picker
 * shows rows without a name. Subjects play the backend, so each test decides when a response
 * arrives. A Subject replays nothing, so a response must be sent after the form has asked for it.
 */
import { TestBed } from '@angular/core/testing';
import { Subject, firstValueFrom, of } from 'rxjs';
import { Hydrants } from '@app/components/devices/hydrants';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { WaterGauges } from '@app/components/devices/water-devices';
import { DeviceService } from '@app/services/device.service';
import { OverlayService } from '@app/services/overlay.service';
import { CheckPoint, Device, DeviceType, SystemDeviceType, SystemService } from '@app/services/system.service';
import { deepCopy } from '@app/services/utilities';
import { WatergageService } from '@app/services/watergage.service';
import { BindingForm } from './binding-form';
import { PickOneService, SelectPage } from './pick-one.component';
import { PointFirstForm } from './point-first';

describe('text typed into a binding form', () => {
  const places = new Subject<object>();
  const types = new Subject<SystemDeviceType[]>();
  const devices = new Subject<Device[]>();
  const point = { id: 1, pointName: '', qrNo: 'P' } as CheckPoint;
  // The id equals the lower limit, so types with different limits also have different ids.
  const typeOf = (minValue: number, unit: string) =>
    ({ id: minValue, deviceSysName: '', deviceType: DeviceType.waterGage, minValue, maxValue: 90, unit }) as SystemDeviceType;

  function make<F extends BindingForm>(Form: new (kind: MonitoredDevices) => F, kind: new () => MonitoredDevices): F {
    const systemService = { loadDeviceType: () => types, loadNotBoundDevices: () => devices };
    TestBed.configureTestingModule({
      providers: [
        { provide: DeviceService, useValue: { findCheckPointDetails: () => places } },
        { provide: SystemService, useValue: systemService },
        { provide: WatergageService, useValue: {} },
      ],
    });
    // The form and the classes it uses call inject(), so it is created in an injection context.
    return TestBed.runInInjectionContext(() => new Form(TestBed.inject(kind)));
  }

  it('is kept when a check point is selected and its devices are loaded', () => {
    const form = make(PointFirstForm, Hydrants);
    form.inputs[0].typedNo = 'C1';
    form.setCheckPoint(point);
    // Typed after the check point is selected but before the types arrive. The response may change
    // the unit, but not this limit.
    form.inputs[0].minValue = '0.4';
    // A single type is preselected, and that sends the request for devices. The devices must
    // therefore be emitted after the types.
    types.next([typeOf(20, 'MPa')]);
    devices.next([{ id: 3 } as Device]);
    expect(form.inputs[0]).toMatchObject({ sensorNo: 'C1', minValue: '0.4', maxValue: '1', range: { unit: 'MPa' } });
    // Unlike a change of type, a reset replaces the inputs, so the typed number and limit are
    // lost.
    form.reset();
    expect(form.inputs[0]).toMatchObject({ sensorNo: '', minValue: '0.3', maxValue: '1' });
  });

  it('is cleared if the new device type has other sensors; unchanged ranges get its default values', () => {
    const form = make(BindingForm, WaterGauges);
    form.setCheckPoint(point);
    types.next([typeOf(20, 'MPa')]);
    form.inputs[0].typedNo = 'A';
    // Both types have the same sensor label, so the number stays. The lower limit was not edited
    // and follows the new type, from 30 to 0.3.
    form.setDeviceType(typeOf(30, 'kPa'));
    expect(form.inputs[0]).toMatchObject({ sensorNo: 'A', minValue: '0.3', range: { unit: 'kPa' } });
    // A water tank has a sensor with another label, so the fields are replaced and the number is
    // dropped.
    form.setDeviceType({ ...typeOf(40, 'm'), deviceType: DeviceType.waterTank });
    expect(form.inputs[0]).toMatchObject({ sensorNo: '', minValue: '0.4', label: '液位传感器ID' });
  });

  it('replaces the location of the check point only if the user has changed it', () => {
    const form = make(BindingForm, Hydrants);
    form.setCheckPoint(point);
    expect(form.value.place).toBeUndefined();
    places.next({ pointLocation: 'A' });
    expect(form.place!.text).toBe('A');
    // A loaded location does not count as a change, so it stays out of the stored content.
    expect(form.value.place).toBeUndefined();
    form.place!.type('B');
    // Showing a draft requests the location again. The response C must not replace the typed B.
    form.show(deepCopy(form.value));
    places.next({ pointLocation: 'C' });
    expect(form.value.place).toMatchObject({ pointLocation: 'B' });
  });
});

it('the picker offers rows without a name, too', async () => {
  const modal = vi.fn();
  TestBed.configureTestingModule({ providers: [{ provide: OverlayService, useValue: { modal } }] });
  const rows = of([{ id: 1, qrNo: 'P1' } as CheckPoint]);
  void TestBed.inject(PickOneService).pick('巡查点名称', rows, ({ pointName }) => pointName);
  // The second argument of modal() holds the inputs of the picker page, so its rows can be read
  // without rendering it.
  const { source } = modal.mock.lastCall![1] as SelectPage;
  expect(await firstValueFrom(source)).toMatchObject([{ text: '-', code: 'P1' }]);
});
