/*
 * Runs a bare subclass of `DeviceListPage` with the smoke kind and checks which reply ends up in
 * `counts`. Every count request gets its own Subject, so the test decides in which order the
 * replies arrive.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { Subject, of } from 'rxjs';
import { Counts, MonitoredDevices } from '@app/components/devices/monitored-devices';
import { smoke } from '@app/kinds/smoke';
import { CommonService } from '@app/services/common.service';
import { OverlayService } from '@app/services/overlay.service';
import { SystemService } from '@app/services/system.service';
import { DeviceListPage } from './device-list-page';

it('the device list shows the newest counts, and none after an error', () => {
  const answers: Subject<Counts | undefined>[] = [];
  // `push` returns the new length, so subtracting 1 gives the index of the Subject just added.
  const count = () => answers[answers.push(new Subject()) - 1];
  const nothing = () => of([]);
  const places = { loadBuildings: nothing, findCheckPointList: nothing, findDeviceTypeByCheckPoint: nothing };
  TestBed.configureTestingModule({
    providers: [
      { provide: ActivatedRoute, useValue: { snapshot: { queryParamMap: convertToParamMap({}) } } },
      { provide: CommonService, useValue: { holds: () => of(true) } },
      { provide: MonitoredDevices, useValue: { kind: smoke, count, find: () => of({ rows: [], total: 0 }) } },
      { provide: OverlayService, useValue: {} },
      { provide: SystemService, useValue: places },
    ],
  });
  const page = TestBed.runInInjectionContext(() => new (class extends DeviceListPage {})());
  page.ngOnInit();
  const alarms = page.config.counters.find((counter) => page.chipOf(counter)?.filter)!;
  page.setStatus(page.chipOf(alarms)!);
  expect(answers).toHaveLength(2);
  // The second request answers first. The first was unsubscribed by `setStatus`, so its late 0
  // must not replace the 1.
  answers[1].next({ [alarms.key]: 1 });
  answers[0].next({ [alarms.key]: 0 });
  expect(page.counts).toEqual({ [alarms.key]: 1 });
  page.doRefresh();
  // `loadCounts` assigns whatever arrives, so an undefined reply clears the counts shown before.
  answers[2].next(undefined);
  expect(page.counts).toBeUndefined();
});
