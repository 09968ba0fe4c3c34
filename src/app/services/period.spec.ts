/*
 * Checks periods around midnight and the ends of months. Only `Date` is simulated, as nothing here
 * waits for timers.
 */
import { monthToDate, periodOf, sinceYesterday, withNewest } from './period';

/**
 * A time without a zone is local, so the current day is the same wherever the tests run.
 */
const day = (time: string) => vi.setSystemTime(new Date(time));

describe('A period', () => {
  beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'] }));
  afterEach(() => vi.useRealTimers());

  it.each([
    { now: '2027-03-01T00:02', month: '2027-02-28' },
    { now: '2027-03-02T00:02', month: '2027-03-01' },
    { now: '2027-03-31T23:58', month: '2027-03-01' },
  ])('includes the previous day at $now', ({ now, month }) => {
    day(now);
    expect([monthToDate(), sinceYesterday()].map(({ endTime }) => endTime)).toEqual([now.slice(0, 10), now.slice(0, 10)]);
    expect(monthToDate().createTime).toBe(month);
    // Counts back in UTC from noon, so that the time zone can't shift the result: '2027-03-01'
    // gives '2027-02-28'.
    const yesterday = new Date(`${now.slice(0, 10)}T12:00Z`);
    yesterday.setUTCDate(yesterday.getUTCDate() - 1);
    expect(sinceYesterday().createTime).toBe(yesterday.toISOString().slice(0, 10));
  });

  it('is requested until tomorrow if it ends today', () => {
    day('2027-02-28T23:59');
    // The third query ended yesterday and the fourth has no end, so both must stay unchanged.
    const queries = [periodOf('2027-02-01'), { startDate: '', endDate: '2027-02-28' }, periodOf('', '2027-02-27'), { id: 1 }];
    const asked = [{ endTime: '2027-03-01' }, { endDate: '2027-03-01' }, { endTime: '2027-02-27' }, { id: 1 }];
    expect(queries.map(withNewest)).toMatchObject(asked);
  });

  it('ends on the current day if its last day was today, else on its last day', () => {
    day('2027-03-30T23:59');
    const periods = [
      periodOf('2027-03-01'),
      periodOf('2027-03-30', '2027-03-30'),
      periodOf('2027-03-01', '2027-03-29'),
      periodOf('', ''),
    ];
    // Midnight passes between creating and reading the periods. The two that ended on March 30,
    // then the current day, now end on April 1.
    day('2027-04-01T00:01');
    // Copies the periods like the body of a request.
    expect(periods.map((period) => structuredClone({ ...period }).endTime)).toEqual([
      '2027-04-01',
      '2027-04-01',
      '2027-03-29',
      '',
    ]);
  });
});
