/*
 * Tests `PagedList` against a source that is answered by hand. Each page that the list asks for
 * adds its query and an open `Subject` to `requests`, and `answer` replies to one of them, so
 * replies can come late, out of order or as an error. Before each test, a list has sent the
 * request for its first page, which is `requests[0]` and still open. Row numbers serve as IDs, so
 * the expected arrays show order, gaps and duplicates.
 */
import { Subject } from 'rxjs';
import { connectionError } from '@app/services/request/reasons';
import { Missing, PageReply, Paging } from '@app/services/request/readers';
import { PagedList } from './paged-list';

interface Row {
  id: number;
}

const rows = (...ids: number[]) => ids.map((id) => ({ id }));

describe('PagedList', () => {
  let form: { name: string; kinds: number[] };
  let requests: { query: typeof form & Paging; reply: Subject<PageReply<Row>> }[];
  let list: PagedList<Row, typeof form>;

  const ids = () => list.rows.map(({ id }) => id);
  // Replies to the newest request by default. Parallel pages are requested in ascending order, so
  // without an index the reply goes to the last page.
  const answer = (reply: PageReply<Row>, index = requests.length - 1) => {
    requests[index].reply.next(reply);
    requests[index].reply.complete();
  };
  const make = (options = {}) =>
    new PagedList<Row, typeof form>({
      load: (query) => {
        requests.push({ query, reply: new Subject() });
        return requests.at(-1)!.reply;
      },
      query: () => form,
      pageSize: 2,
      ...options,
    });

  beforeEach(() => {
    vi.useFakeTimers();
    form = { name: '', kinds: [1] };
    requests = [];
    list = make();
    void list.reload();
  });

  afterEach(() => vi.useRealTimers());

  it('loads all pages with the query of the first one', () => {
    answer({ rows: rows(1, 2), total: 5 });
    form.name = 'typed, but not applied';
    // Changes the array inside the form, which a shallow copy of the query would pass on to page
    // 2.
    form.kinds.push(2);
    void list.more();
    void list.more();
    answer({ rows: rows(3, 4), total: 5 });
    void list.more();
    answer({ rows: rows(5), total: 5 });
    void list.more();
    expect(requests.map(({ query }) => query)).toEqual(
      [1, 2, 3].map((pageIndex) => ({ name: '', kinds: [1], pageIndex, pageSize: 2 })),
    );
    expect([ids(), list.hasNext]).toEqual([[1, 2, 3, 4, 5], false]);
  });

  it('shows a row once if new rows have moved it to the next page', () => {
    answer({ rows: rows(1, 2), total: 4 });
    void list.more();
    // The 4 rows received, counting row 2 twice, are fewer than 5, so a third page is requested.
    // It is empty, so the total drops to the 3 rows shown.
    answer({ rows: rows(2, 3), total: 5 });
    void list.more();
    answer({ rows: [], total: 5 });
    expect([ids(), list.total, list.hasNext]).toEqual([[1, 2, 3], 3, false]);
  });

  it('reloads the first page when rows were removed, so that none is skipped', () => {
    answer({ rows: rows(1, 2), total: 5 });
    void list.more();
    // Row 2 was removed, so row 3 has moved to the first page.
    answer({ rows: rows(4, 5), total: 4 });
    expect(requests.slice(2).map(({ query }) => query.pageIndex)).toEqual([1, 2]);
    // Nothing is shown until both pages have arrived. They replace the list, and the first reply
    // for page 2 is dropped.
    answer({ rows: rows(1, 3), total: 4 }, 2);
    answer({ rows: rows(4, 5), total: 4 });
    expect([ids(), list.hasNext]).toEqual([[1, 3, 4, 5], false]);
  });

  it('shows rows with the same ID if `idOf` returns different values', () => {
    list = make({ idOf: ({ id, task }: Row & { task?: string }) => `${id} ${task}` });
    void list.reload();
    answer({ rows: [{ id: 1, task: 'a' } as Row], total: 2 });
    void list.more();
    answer({ rows: [{ id: 1, task: 'b' } as Row], total: 2 });
    expect(ids()).toEqual([1, 1]);
  });

  it('keeps the rows when the next page fails to load, and retries it', () => {
    answer({ rows: rows(1, 2), total: 4 });
    void list.more();
    answer(Missing.because('没有权限'));
    expect([ids(), list.total, list.trouble, list.isStale]).toEqual([[1, 2], 4, '没有权限', false]);
    // The failed request began at page 2, so the list is not stale and `retry` calls `more`.
    void list.retry();
    expect(requests.at(-1)!.query.pageIndex).toBe(2);
  });

  // A short third page gives a total of 2 * 2 + 1 = 5. An empty one ends the list at 4 rows. A
  // repeated one is full but adds no row, which also ends the list.
  it.each([
    ['a short page', rows(5)],
    ['an empty page', []],
    ['a repeated page', rows(3, 4)],
  ])('without a total, asks for more pages until it gets %s', (_, last) => {
    answer({ rows: rows(1, 2), total: Infinity });
    void list.more();
    answer({ rows: rows(3, 4), total: Infinity });
    expect([list.total, list.hasNext]).toEqual([Infinity, true]);
    void list.more();
    answer({ rows: last, total: Infinity });
    expect([list.total, list.hasNext]).toEqual([list.rows.length, false]);
    expect(ids().slice(0, 4)).toEqual([1, 2, 3, 4]);
  });

  it('loads no page beyond the total, even if pages contain no new rows', () => {
    answer({ rows: rows(1, 2), total: 5 });
    // Duplicates count as received: 2, 4, then 6 rows, which passes the total of 5 after three
    // requests. Later calls of `more` send nothing, so there is nothing to answer.
    for (let page = 2; page < 9; page++) {
      void list.more();
      if (requests.length === page) answer({ rows: rows(1, 2), total: 5 });
    }
    expect([requests.length, ids()]).toEqual([3, [1, 2]]);
  });

  it('continues after the last row if the backend limits the page size', () => {
    list = make({ pageSize: 50 });
    void list.reload();
    // Only 2 of 3 rows were received, so there is more. Calculating 1 * 50 from the page size
    // would end the list here.
    answer({ rows: rows(1, 2), total: 3 });
    void list.more();
    answer({ rows: rows(3), total: 3 });
    expect([ids(), list.hasNext]).toEqual([[1, 2, 3], false]);
  });

  it('reloads all pages in parallel, and keeps the rows if one fails', () => {
    answer({ rows: rows(3, 4), total: 5 });
    void list.more();
    answer({ rows: rows(5, 6), total: 5 });
    void list.refresh();
    expect(requests.slice(2).map(({ query }) => query)).toEqual([1, 2].map((pageIndex) => ({ ...form, pageIndex, pageSize: 2 })));
    answer({ rows: rows(2, 3), total: 6 }, 2);
    expect([ids(), list.isGrowing]).toEqual([[3, 4, 5, 6], false]);
    answer(new Missing());
    expect([ids(), list.isStale]).toEqual([[3, 4, 5, 6], true]);
    void list.retry();
    answer({ rows: rows(2, 3), total: 6 }, 4);
    answer({ rows: rows(4, 5), total: 6 });
    expect([ids(), list.pageIndex, list.trouble]).toEqual([[2, 3, 4, 5], 2, '']);
  });

  it('loads new rows together with all pages down to the visible rows', async () => {
    answer({ rows: rows(5, 6), total: 4 });
    void list.more();
    answer({ rows: rows(7, 8), total: 4 });
    // Takes the requests out of the array, so that later counts cover only the next batch.
    const asked = () => requests.splice(0).map(({ query, reply }) => [query.pageIndex, reply] as const);
    const answerAll = (total: number, first: number) => {
      for (const [page, reply] of asked()) {
        reply.next({ rows: rows(first + 2 * page - 2, first + 2 * page - 1), total });
        reply.complete();
      }
    };
    asked();
    // The user is at the top of the list.
    list.inView = () => [0, 1];
    const followed = list.follow();
    answerAll(5, 4);
    expect([await followed, ids()]).toEqual([true, [4, 5, 6, 7]]);

    list.inView = () => [1, 3];
    // Asks for 3 pages. The total then grows from 5 to 9, which moves position 3 to 3 + 9 - 5 = 7.
    // That is beyond the 6 rows received, so 5 pages are requested.
    void list.follow();
    answerAll(9, 0);
    expect([requests.length, ids()]).toEqual([5, [4, 5, 6, 7]]);
    answerAll(9, 0);
    expect(ids()).toEqual([0, 1, 2, 3, 4, 5, 6, 7, 8, 9]);
  });

  it('keeps the visible rows if new ones are added while pages are loading', () => {
    answer({ rows: rows(5, 6), total: 4 });
    void list.more();
    answer({ rows: rows(7, 8), total: 4 });
    list.inView = () => [1, 2];
    void list.follow();
    answer({ rows: rows(5, 6), total: 4 }, 2);
    // Row 6 is on both pages, because a row was added between the replies. The lower total, 4, is
    // kept, so the next `follow` calculates 2 + 7 - 4 = 5, more than the 4 rows it got. With a
    // total of 5 the result would be 4, and it would stop without row 6.
    answer({ rows: rows(6, 7), total: 5 });
    void list.follow();
    answer({ rows: rows(2, 3), total: 7 }, 4);
    answer({ rows: rows(4, 5), total: 7 });
    // Loads a further page, because row 6 is not loaded yet.
    expect([requests.length, ids()]).toEqual([10, [5, 6, 7]]);
  });

  it('waits for a search before loading new rows, and keeps the results if that fails', async () => {
    const followed = list.follow();
    expect(requests).toHaveLength(1);
    answer({ rows: rows(1), total: 1 });
    // Lets the waiting `follow` continue, which happens in a promise callback after the first
    // response.
    await vi.advanceTimersByTimeAsync(0);
    expect(requests).toHaveLength(2);
    answer(new Missing());
    expect([await followed, ids(), list.isStale]).toEqual([false, [1], true]);
  });

  it('ignores the response to an earlier search', () => {
    form.name = 'a';
    void list.renew('search');
    form.name = 'ab';
    void list.renew('search');
    answer({ rows: rows(9), total: 1 });
    // The newer search has unsubscribed from both earlier requests, so these replies change
    // nothing.
    answer({ rows: rows(1, 2), total: 5 }, 0);
    answer({ rows: rows(3), total: 5 }, 1);
    expect([ids(), list.cause]).toEqual([[9], 'search']);
  });

  it('distinguishes an empty list from a failed request, and shows the reason', () => {
    const state = () => [list.rows.length, list.answered, list.trouble];
    answer(new Missing());
    expect(state()).toEqual([0, false, connectionError]);
    void list.retry();
    answer(Missing.because('没有权限'));
    expect(state()).toEqual([0, false, '没有权限']);
    void list.reload();
    answer({ rows: [], total: 0 });
    expect(state()).toEqual([0, true, '']);
  });

  it('keeps the rows when reloading fails, but not when a new filter fails', () => {
    answer({ rows: rows(1, 2), total: 2 });
    void list.reload();
    answer(new Missing());
    expect([ids(), list.isStale]).toEqual([[1, 2], true]);
    void list.retry();
    expect([requests.length, requests.at(-1)!.query.pageIndex]).toEqual([3, 1]);
    // Marks the rows as outdated, so this failure removes them, while the failed reload above kept
    // them.
    void list.renew('filter');
    answer(new Missing());
    expect([ids(), list.trouble]).toEqual([[], connectionError]);
  });

  it('removes the rows of the previous search if the new one is slow', () => {
    answer({ rows: rows(1, 2), total: 2 });
    void list.renew('search');
    expect(ids()).toEqual([1, 2]);
    // Longer than `oldRowsTimeout`, so the old rows are removed. The request goes on, and its
    // reply is still shown.
    vi.advanceTimersByTime(1000);
    expect([ids(), list.isGrowing, list.answered]).toEqual([[], true, false]);
    answer({ rows: rows(3), total: 1 });
    expect(ids()).toEqual([3]);
  });
});
