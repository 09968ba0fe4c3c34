/*
 * Checks the helper functions for queries, dates, percentages, URLs and copies, mostly with tables
 * of inputs and expected results. Dates are built from local time parts, so the formatted texts
 * don't depend on the time zone.
 */
import {
  buildParams,
  deepCopy,
  formatDate,
  getBlobFromBase64,
  getMonthLastDay,
  getRequest,
  percentageNum,
  percentageStr,
} from './utilities';

describe('utilities', () => {
  it('remove empty filters from a query', () => {
    const query = { pageIndex: 1, status: -1, name: '', list: [], flag: false, count: 0, none: null, bad: NaN, unset: undefined };
    // False and 0 are real filter values and stay, while -1 and NaN count as empty.
    expect(buildParams(query)).toEqual({ pageIndex: 1, flag: false, count: 0 });
    expect(query.status).toBe(-1);
  });

  it.each([
    ['YYYY-MM-DD', '2023-05-07'],
    ['YYYY-MM-DD HH:mm:ss', '2023-05-07 09:03:02'],
    ['M/D', '5/7'],
    ['YY', '23'],
    ['q S', '2 4'],
  ])('format a date as %s', (pattern, text) => {
    // Months count from 0, so 4 is May, and floor(4 / 3) + 1 gives quarter 2.
    expect(formatDate(new Date(2023, 4, 7, 9, 3, 2, 4), pattern)).toBe(text);
  });

  it('format no date as an empty text', () => expect(formatDate(null)).toBe(''));

  it.each([
    [new Date(2023, 11, 31, 23), '2023-12-31'],
    [new Date(2024, 1, 1), '2024-02-29'],
  ])('find the last day of the month of %s', (date, last) => {
    // Day 0 of the next month is the last day of this one, set at midnight UTC.
    expect(getMonthLastDay(date).toISOString()).toBe(`${last}T00:00:00.000Z`);
  });

  it.each([
    [0, 0, '0%'],
    [1, 3, '33.33%'],
    [1, 8, '12.5%'],
    [57, 100, '56.99%'],
    [3, 3, '100%'],
  ])('give %i of %i as %s', (part, whole, text) => {
    expect(percentageStr(part, whole)).toBe(text);
    // Both functions cut after two decimals: 1 of 3 gives 3333.33, floored to 3333, so 33.33.
    expect(percentageNum(part, whole)).toBe(parseFloat(text));
  });

  it.each([
    ['http://pc.example/login', {}],
    ['http://pc.example/login?uuid=a%20b&key=c=d&flag', { uuid: 'a b', key: 'c', flag: '' }],
    ['?name=%u706B%C4&half=%u70', { name: '火Ä', half: '%u70' }],
    ['?sum=1+1', { sum: '1+1' }],
  ])('read the query of %s', (address, fields) => {
    // An escape without enough hex digits stays as it is, and so does a plus sign.
    expect(getRequest(address)).toEqual(fields);
  });

  it('turn a data URL into binary data', async () => {
    const blob = getBlobFromBase64('data:image/jpeg;base64,/9j/');
    expect(blob.type).toBe('image/jpeg');
    expect([...new Uint8Array(await blob.arrayBuffer())]).toEqual([0xff, 0xd8, 0xff]);
  });

  it('copy nested lists and objects', () => {
    const original = { list: [{ id: 1 }, null], empty: null };
    const copy = deepCopy(original);
    expect(copy).toEqual(original);
    // A shared inner object would change the original here too.
    copy.list[0]!.id = 2;
    expect(original.list[0]!.id).toBe(1);
    expect(deepCopy(null)).toBeNull();
  });
});
