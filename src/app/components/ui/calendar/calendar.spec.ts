/*
 * Tests the day functions directly and the two dialog components through their class instances,
 * without rendering a template. The clock stands at 7 May 2026, on which the expected limits and
 * default selections depend. A mocked `OverlayService` records what a dialog returns when it
 * closes.
 */
import { TestBed } from '@angular/core/testing';
import { OverlayService } from '@app/services/overlay.service';
import { RangeCalendarOptions, limitsOf, rangeCalendarOptions } from './calendar-options';
import { DatePickerComponent } from './date-picker.component';
import { DatePickerModule } from './date-picker.module';
import { DayRange, chooseDay, layOutMonths } from './days';
import { RangeCalendarComponent } from './range-calendar.component';

describe('range calendar', () => {
  const close = vi.fn();

  beforeEach(() => {
    close.mockReset();
    // Only `Date` is faked, so timers and promises run normally. At 23:30, a conversion to UTC
    // would give 8 May in time zones west of Greenwich, and the expected days would no longer
    // match.
    vi.useFakeTimers({ now: new Date(2026, 4, 7, 23, 30), toFake: ['Date'] });
    TestBed.configureTestingModule({
      imports: [DatePickerModule],
      providers: [{ provide: OverlayService, useValue: { close } }],
    });
  });

  afterEach(() => vi.useRealTimers());

  it.each<[string, DayRange, string, DayRange]>([
    ['starts a range', {}, '2026-05-07', { from: '2026-05-07' }],
    ['completes the range', { from: '2026-05-07' }, '2026-06-01', { from: '2026-05-07', to: '2026-06-01' }],
    ['completes a range of one day', { from: '2026-05-07' }, '2026-05-07', { from: '2026-05-07', to: '2026-05-07' }],
    ['starts a new range before the first day', { from: '2026-05-07' }, '2026-04-30', { from: '2026-04-30' }],
    ['starts a new range after a complete one', { from: '2026-05-01', to: '2026-05-07' }, '2026-05-05', { from: '2026-05-05' }],
  ])('%s with a tap', (_, range, day, next) => {
    expect(chooseDay(range, day)).toEqual(next);
  });

  // Without `canBackwardsSelected`, the first day is the later of `from` and today: 1 January
  // gives way to 7 May, but 1 June stays.
  it.each([
    [{ canBackwardsSelected: true }, '2000-01-01', '2070-12-31'],
    [{ canBackwardsSelected: true, to: new Date(2026, 4, 7, 23, 30) }, '2000-01-01', '2026-05-07'],
    [{ canBackwardsSelected: false, from: '2026-01-01' }, '2026-05-07', '2070-12-31'],
    [{ canBackwardsSelected: false, from: '2026-06-01' }, '2026-06-01', '2070-12-31'],
  ])('with %j, allows the days from %s to %s', (options, first, last) => {
    expect(limitsOf(options)).toEqual({ first, last });
  });

  it('gives each month the height of its weeks', () => {
    // Days in the middle or at the start of a month still yield the whole month, so January and
    // May are both included.
    const places = layOutMonths('2026-01-31', '2026-05-01');
    expect(places.map(({ month }) => month)).toEqual([1, 2, 3, 4, 5]);
    // Subtracts the heading and divides by the height of a week. May 2026 starts on a Friday, so 5
    // empty places and 31 days make 36, which need 6 weeks; February starts on a Sunday and fills
    // exactly 4.
    expect(places.map(({ height }) => (height - 48) / 48)).toEqual([5, 4, 5, 5, 6]);
    expect(places[4].top).toBe(places[3].top + places[3].height);
  });

  // Calls `ngOnInit` by hand, after the options are set, because no change detection runs here.
  const open = (options: Partial<RangeCalendarOptions>) => {
    const calendar = TestBed.createComponent(RangeCalendarComponent).componentInstance;
    calendar.options = { ...rangeCalendarOptions, ...options };
    calendar.ngOnInit();
    return calendar;
  };

  it.each<[string, Partial<RangeCalendarOptions>, DayRange]>([
    ['today', {}, { from: '2026-05-07', to: '2026-05-07' }],
    ['a single day', { defaultDateRange: { from: '2026-05-01', to: '' } }, { from: '2026-05-01', to: '2026-05-01' }],
    ['no selection for an empty range', { defaultDateRange: { from: '', to: '' } }, {}],
    [
      "no selection for days that can't be selected",
      { canBackwardsSelected: false, defaultDateRange: { from: '2026-05-01', to: '2026-05-09' } },
      {},
    ],
  ])('initially selects %s, and then the tapped range', (_, options, shown) => {
    const { range } = open(options);
    expect(range).toEqual(shown);
    // The initial range is either complete or empty, so the first tap must start a new one in each
    // case.
    const begun = chooseDay(range, '2026-05-20');
    expect(chooseDay(begun, '2026-06-10')).toEqual({ from: '2026-05-20', to: '2026-06-10' });
  });

  it('returns the selected days as strings and dates', () => {
    // The end carries the time 23:30, but the returned `dateObj` is expected at midnight.
    const calendar = open({ defaultDateRange: { from: '2026-05-01', to: new Date() } });
    calendar.done();
    expect(close).toHaveBeenCalledWith({
      from: { string: '2026-05-01', dateObj: new Date(2026, 4, 1) },
      to: { string: '2026-05-07', dateObj: new Date(2026, 4, 7) },
    });
  });

  it('does not change the date picker until both days are selected', () => {
    const picker = TestBed.createComponent(DatePickerComponent).componentInstance;
    expect(limitsOf(picker.options)).toEqual({ first: '2019-01-01', last: '2026-05-07' });
    // A range with only a start must leave `dateRange` unset.
    picker.change({ from: '2026-05-01' });
    expect(picker.dateRange).toBeUndefined();
    picker.change({ from: '2026-05-01', to: '2026-05-02' });
    expect(picker.dateRange).toEqual({ from: new Date(2026, 4, 1), to: new Date(2026, 4, 2) });
  });
});
