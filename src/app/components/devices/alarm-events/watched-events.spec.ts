/*
 * Checks the live and history pages together with the event classes of fire alarm hosts and
 * early-warning detectors, against a mocked backend service. Each test calls open, which
 * configures the injector, creates the page and runs ngOnInit, so the first list request has been
 * sent when it returns. The tests then inspect the arguments of the mocks, the state of the page
 * or the lines from describe. All tests share the mocks, so special answers are queued before
 * open.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { of } from 'rxjs';
import { EarlyWarnService, FireAlarmEvent, VesaEvent } from '@app/services/early-warn.service';
import { LiveConnection } from '@app/services/live-connection';
import { monthToDate, sinceYesterday, tomorrow } from '@app/services/period';
import { Missing } from '@app/services/request/readers';
import { formatDate } from '@app/services/utilities';
import { AlarmEvents } from './alarm-events';
import { EventHistoryPage } from './event-history-page';
import { FireEvents, LiveFireEvents } from './fire-events';
import { LiveEventsPage } from './live-events-page';
import { LiveVesaEvents, VesaEvents } from './vesa-events';

const connection = { open: vi.fn(), check: vi.fn() } as unknown as LiveConnection;
class History extends EventHistoryPage {
  readonly live = connection;
}
/**
 * LiveEventsPage is abstract, and open needs a class that it can create with new.
 */
class Live extends LiveEventsPage {
  readonly live = connection;
}

describe('live and history screens of events', () => {
  const today = formatDate(new Date());
  const { createTime: yesterday } = sinceYesterday();
  const { createTime: monthStart } = monthToDate();
  const nothing = () => of({ rows: [], total: 0 });
  const service = {
    findFireChart: vi.fn(nothing),
    findEventListApp: vi.fn(nothing),
    loadFireEventFaultCount: () => of([]),
    loadEarlyEventFaultCount: () => of([]),
    findVesaEventChart: () => of([]),
    findVesaDeviceListApp: vi.fn(() => of<unknown>(undefined)),
    fireAlarm: () => of({ deviceSum: 3, deviceOnLineCount: 1, fireSum: 1, faultSum: 2, monitorSum: 0 }),
    findFireAlarm: vi.fn(() => of<unknown[]>([])),
  };

  function open<T extends History | Live>(
    type: new () => T,
    events: new () => AlarmEvents,
    query: Record<string, string> = {},
  ): T {
    // Clears the recorded calls but keeps answers queued with mockReturnValueOnce, so a test can
    // queue them before open.
    vi.clearAllMocks();
    // A test may open two pages, and configuring a test module that is already in use would throw.
    TestBed.resetTestingModule();
    const snapshot = { paramMap: convertToParamMap({}), queryParamMap: convertToParamMap(query) };
    TestBed.configureTestingModule({
      providers: [
        { provide: AlarmEvents, useExisting: events },
        { provide: ActivatedRoute, useValue: { snapshot } },
        { provide: EarlyWarnService, useValue: service },
      ],
    });
    // The page injects dependencies in its field initialisers, so it must be created inside an
    // injection context.
    const page = TestBed.runInInjectionContext(() => new type());
    page.ngOnInit();
    return page;
  }

  const paging = { pageIndex: 1, pageSize: 15 };
  const form = { timeStr: '', flag: true, monitorType: '', fireAlarmNo: '' };

  it('load the events of fire alarm hosts with all required fields', () => {
    open(Live, LiveFireEvents);
    const days = { startTime: yesterday, endTime: today };
    // The whole argument is compared here, so the empty form fields have to be sent as well.
    const live = { ...paging, ...form, eventTypeArr: [1, 7, 2], recoverStatus: 2, ...days };
    expect(service.findFireChart).toHaveBeenLastCalledWith(live);
    open(History, FireEvents);
    const history = { ...live, startTime: monthStart, recoverStatus: '', timeType: 'day', alarmPosition: '' };
    expect(service.findFireChart).toHaveBeenLastCalledWith(history);
  });

  it('include the new day when the live screen is still open after midnight', () => {
    const page = open(Live, LiveFireEvents);
    // Only Date is faked, so real timers and promises go on. The page was opened a day earlier:
    // its start stays at the old yesterday while its end must move.
    vi.useFakeTimers({ now: Date.now() + 24 * 60 * 60 * 1000, toFake: ['Date'] });
    const days = { startTime: yesterday, endTime: formatDate(new Date()) };
    const ways = [() => page.doRefresh(), () => page.filterDone(), () => page.search({ target: { value: 'a' } } as never)];
    for (const read of ways) {
      // Clearing before each way to reload keeps an earlier call from passing the check.
      service.findFireChart.mockClear();
      read();
      expect(service.findFireChart).toHaveBeenLastCalledWith(expect.objectContaining(days));
    }
    vi.useRealTimers();
    // Proves that the clock did reach another day; otherwise the loop would pass with unchanged
    // dates.
    expect(days.endTime).not.toBe(today);
  });

  it.each([
    { fires: 0, days: [today] },
    { fires: 1, days: [today, tomorrow()] },
  ])('show tomorrow in the chart only if it has events: $fires', ({ fires, days }) => {
    // Both days get the same count: with 0 tomorrow is left out but today stays, with 1 both
    // appear.
    const fireEventReportList = [today, tomorrow()].map((createTime) => ({ createTime, fireEvent: fires }));
    service.findFireChart.mockReturnValueOnce(of({ rows: [], total: 0, more: { fireEventReportList } }));
    expect(open(History, FireEvents)).toMatchObject({ ring: { xAxis: { data: days } } });
  });

  it('apply filters when the user confirms them, without those that are no longer shown', () => {
    const page = open(History, FireEvents);
    const [types, supervisory] = page.groups;
    page.setStatus(supervisory, supervisory.chips[1]);
    // Switching off the third chip leaves [1, 7] of [1, 7, 2], and the choice made in the second
    // group must then be sent as empty.
    page.setStatus(types, types.chips[2]);
    // The one call comes from opening the page; choosing chips must not send a request by itself.
    expect(service.findFireChart).toHaveBeenCalledOnce();
    page.filterDone();
    const asked = { eventTypeArr: [1, 7], monitorType: '' };
    expect(service.findFireChart).toHaveBeenLastCalledWith(expect.objectContaining(asked));
    page.reset();
    page.filterDone();
    expect(service.findFireChart).toHaveBeenLastCalledWith(expect.objectContaining({ eventTypeArr: [] }));
  });

  // A day in the query sets both start and end to that day and the types to [21]. An empty time
  // falls back to month to date with the default types, and a recordId is sent as id with empty
  // dates.
  it.each<{ query: Record<string, string>; asked: object }>([
    {
      query: { time: '2026-03-04', messStr: 'x' },
      asked: { startTime: '2026-03-04', endTime: '2026-03-04', eventTypeArr: [21] },
    },
    { query: { time: '', messStr: 'x' }, asked: { startTime: monthStart, endTime: today, eventTypeArr: [1, 7, 2] } },
    { query: { recordId: '9', messStr: 'x' }, asked: { id: '9', startTime: '', endTime: '' } },
  ])('load the events for a message with $query', ({ query, asked }) => {
    open(History, FireEvents, query);
    expect(service.findFireChart).toHaveBeenLastCalledWith(expect.objectContaining(asked));
  });

  it('send an empty selection of types, and 0 as a status, for early-warning detectors', () => {
    const page = open(Live, LiveVesaEvents);
    const [types] = page.groups;
    // The five types start selected, so this switches each off. The empty selection must still be
    // sent, and status 0 must not be dropped as falsy.
    for (const chip of types.chips.slice(0, 5)) page.setStatus(types, chip);
    page.filterDone();
    const days = { timeType: 'day', timeStr: yesterday, startTime: yesterday, endTime: today };
    expect(service.findEventListApp).toHaveBeenLastCalledWith({ ...paging, ...days, eventTypeArr: [], recoverStatus: 0 });
    page.reset();
    expect(types.query).toEqual({ eventTypeArr: [4, 3, 2, 1, 0] });
  });

  it('show each event count as a ring with its share of the total', () => {
    // The counts are 1, 2 and 0, so the whole is 3 and each ring holds its count and the rest: 3 -
    // 1 = 2, 3 - 2 = 1 and 3 - 0 = 3.
    const { rings, total, online } = open(Live, LiveFireEvents).summary;
    expect([total, online]).toEqual([3, 1]);
    expect(rings.map(({ value }) => value.map((part) => part.value))).toEqual([
      [1, 2],
      [2, 1],
      [0, 3],
    ]);
    expect(rings.map(({ textColor }) => textColor)).toEqual(['#fe5741', '#fd9541', '#51bafc']);
  });

  it('show an error instead of the devices only if they were never loaded', async () => {
    const known = [{ fireAlarmNo: '1', brand: '', status: '在线' }];
    // The first load fails, the second finds one device and the third fails again, so the error
    // shows only until devices are known.
    const answers = [new Missing(), [{ fireAlarmNo: '1', deviceStatus: 1 }], new Missing()];
    for (const answer of answers) service.findFireAlarm.mockReturnValueOnce(of(answer));
    const page = open(Live, LiveFireEvents);
    for (const shown of [new Missing(), known, known]) {
      // Waiting for a timer lets the awaited work of loadAround finish before the check.
      await new Promise((resolve) => setTimeout(resolve));
      expect(page.summary.devices).toEqual(shown);
      page.doRefresh();
    }
  });

  it('show the counts even if the response contains no devices', () => {
    // There is no listObj, and the table must then be empty rather than undefined, which would
    // mean loading.
    const counts = { totalCount: 3, onlineCount: 2, eventItem: { actionTotal: 1, faultTotal: 4 } };
    service.findVesaDeviceListApp.mockReturnValueOnce(of(counts));
    const { total, devices, rings } = open(Live, LiveVesaEvents).summary;
    expect([total, devices, rings.map(({ totalCount }) => totalCount)]).toEqual([3, [], [1, 4]]);
  });

  it.each<Partial<VesaEvent> & { expected: string }>([
    { createTime: '2026-03-04 05:06:07', recoverTime: '2026-03-04 06:00:00', recoverStatus: 0, expected: '2026-03-04 05:06' },
    {
      createTime: '2026-03-04 05:06:07',
      recoverTime: '2026-03-04 06:00:00',
      recoverStatus: 1,
      expected: '2026-03-04 05:06--2026-03-04 06:00',
    },
    { recoverTime: '2026-03-04 06:00:00', recoverStatus: 1, expected: '2026-03-04 06:00' },
    { recoverStatus: 1, expected: '' },
  ])('show the time of an event as "$expected"', ({ expected, ...event }) => {
    // Opening a page configures the test module from which the event class is then taken.
    open(History, VesaEvents);
    expect(TestBed.inject(VesaEvents).describe(event as VesaEvent)[0].text).toBe(expected);
  });

  it("show the backend's name for an event of an unknown type", () => {
    open(History, FireEvents);
    // Type 99 is not among the types of the kind, so typeLine falls back to eventTypeDesc.
    const event = { eventType: 99, eventTypeDesc: '屏蔽' } as FireAlarmEvent;
    expect(TestBed.inject(FireEvents).describe(event)[1].text).toBe('屏蔽');
  });
});
