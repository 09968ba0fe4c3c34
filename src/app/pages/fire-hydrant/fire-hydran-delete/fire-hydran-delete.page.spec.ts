import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular';
import { DeviceView } from '@app/components/devices/device-view';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { hydrant } from '@app/kinds/hydrant';
import { BasePageService } from '@app/services/base-page.service';
import { SystemService } from '@app/services/system.service';
import { FireHydranDeletePage } from './fire-hydran-delete.page';

it('unbinds what is ticked, if anything is', () => {
  const unbind = vi.fn();
  const toast = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: MonitoredDevices, useValue: { kind: hydrant, unbind } },
      { provide: BasePageService, useValue: { toast, send: () => Promise.resolve(true), wayBack: () => vi.fn() } },
      { provide: NavController, useValue: {} },
      { provide: SystemService, useValue: {} },
    ],
  });
  const page = TestBed.runInInjectionContext(() => new FireHydranDeletePage());
  page.confirm();
  expect([toast.mock.calls, unbind.mock.calls]).toEqual([[[{ message: '请选择设备' }]], []]);
  page.selection.add([{ id: 1 }, { id: 3 }] as DeviceView[]);
  page.confirm();
  expect(unbind.mock.calls).toEqual([[[1, 3]]]);
});
