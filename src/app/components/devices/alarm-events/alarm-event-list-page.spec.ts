/*
 * Tests the event list without a template, with smoke detectors as the kind of device. `open`
 * builds the page from route and query parameters, with stubs for the services that load data,
 * navigate and show messages. The stubs reply synchronously, so the list is filled as soon as
 * `open` returns. Tests change `found` to alter the next reply, and read the calls of the mocks to
 * see what the page asked for.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { AlertOptions, NavController } from '@ionic/angular';
import { Subject, of } from 'rxjs';
import { HandlingKinds } from '@app/components/devices/exception-handling/handling-kinds';
import { NetworkService } from '@app/platform/network';
import { BasePageService } from '@app/services/base-page.service';
import { OverlayService } from '@app/services/overlay.service';
import { SmokeAlarmEvent, SmokeDetectorService } from '@app/services/smoke-detector.service';
import { SystemService } from '@app/services/system.service';
import { AlarmEventListBase } from './alarm-event-list-page';
import { AlarmEvents } from './alarm-events';
import { AlarmEventsModule } from './alarm-events.module';
import { EventChartsComponent } from './event-charts.component';
import { SmokeEvents } from './smoke-events';

describe('AlarmEventListBase', () => {
  const navigateForward = vi.fn();
  const toast = vi.fn();
  const confirmations: string[] = [];
  // All three ids are equal, so a test can name an event by one number whichever id the code
  // reads.
  const event = (id: number, faultEventType = 1, confirm = 1) =>
    ({ id, deviceId: id, smokeDeviceId: id, faultEventType, confirm, eventTypeDesc: `${id}` }) as SmokeAlarmEvent;
  let found: SmokeAlarmEvent[];
  // Reads `found` at each call, so that a test can replace the events between two requests.
  const getAlarmEvents = vi.fn((_query: object) => of({ rows: found, total: found.length }));

  // Replies without counts, which the page treats as a failed count.
  const loadEventCount = vi.fn(() => of(undefined));

  function open(route: Record<string, string> = {}, query: Record<string, string> = {}) {
    vi.clearAllMocks();
    // `clearAllMocks` resets mocks, not plain arrays.
    confirmations.length = 0;
    // Stands for a user who confirms at once, so that handling continues without a dialog.
    const alertCancel = ({ message }: AlertOptions, confirm: () => void) => {
      confirmations.push(String(message));
      confirm();
    };
    // Must be provided before the page is constructed, because a field initializer already reads
    // the snapshot to find out what the list was opened for.
    const snapshot = { paramMap: convertToParamMap(route), queryParamMap: convertToParamMap(query) };
    const nothing = () => of([]);
    TestBed.configureTestingModule({
      providers: [
        { provide: AlarmEvents, useExisting: SmokeEvents },
        { provide: ActivatedRoute, useValue: { snapshot } },
        { provide: BasePageService, useValue: { alertCancel, toast } },
        { provide: NavController, useValue: { navigateForward } },
        {
          provide: SmokeDetectorService,
          useValue: { getAlarmEvents, loadEventCount, loadEventFaultCount: nothing },
        },
        {
          provide: SystemService,
          useValue: { loadBuildings: nothing, findCheckPointList: nothing, findDeviceTypeByCheckPoint: nothing },
        },
      ],
    });
    // The page injects its services in field initializers, so it needs an injection context.
    // Angular doesn't manage this instance, hence the explicit `ngOnInit`.
    const page = TestBed.runInInjectionContext(() => new AlarmEventListBase<SmokeAlarmEvent>());
    page.ngOnInit();
    return page;
  }

  beforeEach(() => (found = [event(1), event(2), event(3, 2), event(4, 1, 2)]));

  // An id from a message stays a string ('7'), whereas one from the route becomes a number (8).
  // Either replaces the period in the request.
  it.each<{ by: string; route: Record<string, string>; query: Record<string, string>; asked: object }>([
    { by: 'a list of devices', route: {}, query: {}, asked: { createTime: expect.any(String), endTime: expect.any(String) } },
    { by: 'a message', route: {}, query: { recordId: '7', messStr: '消息跳转' }, asked: { smokeDeviceId: '7' } },
    { by: 'one event', route: { id: '8' }, query: {}, asked: { id: 8 } },
  ])('loads the events that $by opened it for', ({ route, query, asked }) => {
    open(route, query);
    const common = { orderCols: ['createTime'], orderDesc: true, pageIndex: 1, pageSize: 15 };
    expect(getAlarmEvents).toHaveBeenLastCalledWith({ ...common, ...asked });
    // Events are only counted if the list has a period.
    expect(loadEventCount).toHaveBeenCalledTimes('createTime' in asked ? 1 : 0);
  });

  it('shows the names of all selected filters, and clears them together', () => {
    const page = open();
    expect(page.filterInfo).toBe('');
    for (const group of page.groups) page.setStatus(group, group.chips[1]);
    expect(page.filterInfo).toBe(page.groups.map(({ chips }) => chips[1].text).join('/'));
    page.clearFilters();
    expect(page.filterInfo).toBe('');
  });

  it('passes each selected event once, in the order of selection, also after the list was filtered', async () => {
    const page = open();
    // Starts batch mode; before that, `choose` would open the handling page of a single event.
    page.batch.dealWith(page.list);
    [page.list[1], page.list[0]].forEach((row) => page.choose(row));
    // Event 2 returns with a new `confirm` value, so the expected result proves that the selection
    // takes over the reloaded row and still keeps its place before event 1.
    found = [event(1), event(2, 1, 2)];
    page.setStatus(page.groups[0], page.groups[0].chips[1]);
    await page.batch.done();
    expect(confirmations).toHaveLength(1);
    expect(TestBed.inject(HandlingKinds).deviceArr).toEqual([event(2, 1, 2), event(1)]);
    const params = { deviceType: 11, selected: '2,1', faultEventType: 1, eventTypeDesc: '2' };
    expect(navigateForward).toHaveBeenCalledExactlyOnceWith(['/exception-handling', params]);
  });

  it('loads missing counts again when the network is back, and keeps the selection', async () => {
    const restored = new Subject<void>();
    // Adds to the testing module that `open` configures further. This has to come first, because
    // `open` creates the injector, after which the module can't be configured any more.
    TestBed.configureTestingModule({
      imports: [AlarmEventsModule],
      providers: [
        { provide: NetworkService, useValue: { restored } },
        { provide: OverlayService, useValue: {} },
      ],
    });
    const page = open();
    page.batch.dealWith(page.list);
    page.choose(page.list[0]);
    const charts = TestBed.createComponent(EventChartsComponent);
    charts.componentRef.setInput('page', page);
    charts.detectChanges();
    // Forgets the request made when the page opened, so that the next one can only come from
    // `restored`.
    loadEventCount.mockClear();
    restored.next();
    await vi.waitFor(() => expect(loadEventCount).toHaveBeenCalled());
    // A full refresh would cancel the batch, so this fails if the reconnect used `doRefresh`
    // instead of `retry`.
    expect([page.batch.processing, page.batch.selection.ids]).toEqual([true, [1]]);
  });

  it('refuses to handle an empty selection or events of different types', async () => {
    const page = open();
    page.batch.dealWith(page.list);
    await page.batch.done();
    // Rows 0 and 2 have `faultEventType` 1 and 2. The refusal before left batch mode on, so these
    // calls select.
    [page.list[0], page.list[2]].forEach((row) => page.choose(row));
    await page.batch.done();
    expect(toast).toHaveBeenCalledTimes(2);
    // Both refusals show a toast, and the second keeps the two selected events, so the user can
    // correct the choice.
    expect([navigateForward.mock.calls.length, page.batch.processing, page.batch.selection.size]).toEqual([0, true, 2]);
  });
});
