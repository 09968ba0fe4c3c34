/*
 * Checks how replies of the backend are turned into rows, pages and records, or into a missing
 * value with a reason. The replies contain decoys in other fields, so a reader that looks in the
 * wrong place fails.
 */
import { connectionError } from './reasons';
import { Place, isMissing, list, page, read, record } from './readers';

const row = { id: 1 };

// Without a place, rows come from `listObj` and the total from the envelope. For `object.list` the
// total 2 lies beside the list, and the outer 0 must be ignored. The last place accepts `listObj`
// when `object` is absent.
it.each<[Place | undefined, object]>([
  [undefined, { listObj: [row], totalCount: 2, object: { list: [], totalCount: 0 } }],
  ['object', { object: [row], totalCount: 2, listObj: [] }],
  ['object.list', { object: { list: [row], totalCount: 2 }, listObj: [], totalCount: 0 }],
  ['object|listObj', { listObj: [row], totalCount: 2 }],
])('rows are read only from the field of the operation: %s of %j', (place, reply) => {
  const envelope = { status: 200, ...reply };
  expect(read(list(place), envelope)).toEqual([row]);
  expect(read(page(place), envelope)).toMatchObject({ rows: [row], total: 2 });
});

// One row without a total gives `Infinity`, so that loading can go on; no rows give 0.
it.each([
  [[row], Infinity],
  [[], 0],
])('a list without a total may have more rows, unless it is empty: %j', (listObj, total) => {
  expect(read(page(), { status: 200, listObj })).toMatchObject({ total });
});

it('a record is read only from the field of its operation', () => {
  const envelope = { status: 200, object: row, obj: { id: 2 } };
  expect([read(record(), envelope), read(record('obj'), envelope)]).toEqual([row, { id: 2 }]);
});

// An empty message or an absent status falls back to the general connection error.
it.each([
  [{ status: 200 }, undefined],
  [{ status: 220, msg: '暂无数据' }, undefined],
  [{ status: 500, msg: '没有权限' }, '没有权限'],
  [{ status: 403, msg: '' }, connectionError],
  [{}, connectionError],
])('only status 200 and 220 can mean an empty result: %j', (reply, why) => {
  for (const reader of [list(), page(), record()]) {
    const answer = read(reader, reply);
    // An answer that is not missing counts as undefined here, which is what the first two rows
    // expect.
    expect(isMissing(answer) ? answer.why : undefined).toBe(why);
  }
});

it('the result of mapping a missing list is missing, too', () => {
  // `map` can be called without checking the result first, and the reason from the reply survives
  // it.
  const made = read(list<number>(), { status: 500, msg: '没有权限' }).map((row) => row + 1);
  expect(isMissing(made) && made.why).toBe('没有权限');
});
