import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular';
import { of } from 'rxjs';
import { DeviceView } from '@app/components/devices/device-view';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { hydrant } from '@app/kinds/hydrant';
import { BasePageService } from '@app/services/base-page.service';
import { Orders } from '@app/services/orders';
import { SystemService } from '@app/services/system.service';
import { FireHydranDeletePage } from './fire-hydran-delete.page';

it('unbinds the selected hydrants, and then keeps only existing ones selected, also if a search hides them', async () => {
  const device = (id: number) => ({ id }) as DeviceView;
  let bound = [1, 2, 3].map(device);
  const find = ({ deviceSysName }: { deviceSysName?: string }) => {
    const rows = deviceSysName ? [] : bound;
    return of({ rows, total: rows.length });
  };
  const unbind = vi.fn(() => (bound = bound.slice(1)));
  const toast = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: MonitoredDevices, useValue: { kind: hydrant, find, unbind } },
      { provide: BasePageService, useValue: { toast, wayBack: () => vi.fn() } },
      { provide: Orders, useValue: { send: () => Promise.resolve(false) } },
      { provide: NavController, useValue: {} },
      { provide: SystemService, useValue: {} },
    ],
  });
  const page = TestBed.runInInjectionContext(() => new FireHydranDeletePage());
  page.confirm();
  expect([toast.mock.calls, unbind.mock.calls]).toEqual([[[{ message: '请选择设备' }]], []]);
  page.selection.add([device(1), device(3)]);
  page.search({ target: { value: 'x' } } as unknown as Event);
  page.confirm();
  await vi.waitFor(() => expect(page.selection.ids).toEqual([3]));
  expect(unbind.mock.calls).toEqual([[[1, 3]]]);
});
