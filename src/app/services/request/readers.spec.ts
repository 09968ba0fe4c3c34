import { list, page, read } from './readers';

const row = { id: 1 };

it.each([
  [{ listObj: [null, row], totalCount: 2 }],
  [{ object: [row, null], totalCount: 2 }],
  [{ object: { list: [row], totalCount: 2 } }],
  [{ object: { listObj: [null, row], totalCount: 2 } }],
])('rows are found wherever a service puts them, without its empty ones: %j', (reply) => {
  const envelope = { status: 200, ...reply };
  expect(read(list(), envelope)).toEqual([row]);
  expect(read(page(), envelope)).toMatchObject({ rows: [row], total: 2 });
});
