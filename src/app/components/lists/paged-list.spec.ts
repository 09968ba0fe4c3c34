import { Subject } from 'rxjs';
import { connectionError } from '@app/services/request/reasons';
import { Missing, PageReply, Paging } from '@app/services/request/readers';
import { PagedList } from './paged-list';

interface Row {
  id: number;
}

describe('PagedList', () => {
  let form: { name: string; kinds: number[] };
  let requests: { query: typeof form & Paging; reply: Subject<PageReply<Row>> }[];
  let list: PagedList<Row, typeof form>;

  const rows = (...ids: number[]) => ids.map((id) => ({ id }));
  const ids = () => list.rows.map(({ id }) => id);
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

  it('asks page after page by the query of the first, and ends with the last', () => {
    answer({ rows: rows(1, 2), total: 5 });
    form.name = 'typed, but not applied';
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

  it('shows a row once that newer ones pushed to the next page, and ends where the rows do', () => {
    answer({ rows: rows(1, 2), total: 4 });
    void list.more();
    answer({ rows: rows(2, 3), total: 5 });
    void list.more();
    answer({ rows: [], total: 5 });
    expect([ids(), list.total, list.hasNext]).toEqual([[1, 2, 3], 3, false]);
  });

  it('reads from the top again when rows have left it, so that none is skipped', () => {
    answer({ rows: rows(1, 2), total: 5 });
    void list.more();
    // The second no longer belongs here: the third stands on the first page now.
    answer({ rows: rows(4, 5), total: 4 });
    expect(requests.slice(2).map(({ query }) => query.pageIndex)).toEqual([1, 2]);
    answer({ rows: rows(1, 3), total: 4 }, 2);
    answer({ rows: rows(4, 5), total: 4 });
    expect([ids(), list.hasNext]).toEqual([[1, 3, 4, 5], false]);
  });

  it('shows rows with the same ID that its screen tells apart', () => {
    list = make({ idOf: ({ id, task }: Row & { task?: string }) => `${id} ${task}` });
    void list.reload();
    answer({ rows: [{ id: 1, task: 'a' } as Row], total: 2 });
    void list.more();
    answer({ rows: [{ id: 1, task: 'b' } as Row], total: 2 });
    expect(ids()).toEqual([1, 1]);
  });

  it('keeps the rows when a further page is missing, and asks for it again', () => {
    answer({ rows: rows(1, 2), total: 4 });
    void list.more();
    answer(Missing.because('没有权限'));
    expect([ids(), list.total, list.trouble, list.isStale]).toEqual([[1, 2], 4, '没有权限', false]);
    void list.retry();
    expect(requests.at(-1)!.query.pageIndex).toBe(2);
  });

  it('asks for no page beyond the total, whatever comes in place of new rows', () => {
    answer({ rows: rows(1, 2), total: 5 });
    for (let page = 2; page < 9; page++) {
      void list.more();
      if (requests.length === page) answer({ rows: rows(1, 2), total: 5 });
    }
    expect([requests.length, ids()]).toEqual([3, [1, 2]]);
  });

  it('goes on from the rows that came when the backend sends fewer than it was asked for', () => {
    list = make({ pageSize: 50 });
    void list.reload();
    answer({ rows: rows(1, 2), total: 3 });
    void list.more();
    answer({ rows: rows(3), total: 3 });
    expect([ids(), list.hasNext]).toEqual([[1, 2, 3], false]);
  });

  it('reads all that is shown anew, at once, and keeps it when a page is missing', () => {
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

  it('follows what comes on top as far down as the user reads, all pages at once', async () => {
    answer({ rows: rows(5, 6), total: 4 });
    void list.more();
    answer({ rows: rows(7, 8), total: 4 });
    const asked = () => requests.splice(0).map(({ query, reply }) => [query.pageIndex, reply] as const);
    const answerAll = (total: number, first: number) => {
      for (const [page, reply] of asked()) {
        reply.next({ rows: rows(first + 2 * page - 2, first + 2 * page - 1), total });
        reply.complete();
      }
    };
    asked();
    // At the top he sees the newest.
    list.inView = () => [0, 1];
    const followed = list.follow();
    answerAll(5, 4);
    expect([await followed, ids()]).toEqual([true, [4, 5, 6, 7]]);

    list.inView = () => [1, 3];
    void list.follow();
    answerAll(9, 0);
    expect([requests.length, ids()]).toEqual([5, [4, 5, 6, 7]]);
    answerAll(9, 0);
    expect(ids()).toEqual([0, 1, 2, 3, 4, 5, 6, 7, 8, 9]);
  });

  it('loses no row in view when news come between its pages', () => {
    answer({ rows: rows(5, 6), total: 4 });
    void list.more();
    answer({ rows: rows(7, 8), total: 4 });
    list.inView = () => [1, 2];
    void list.follow();
    answer({ rows: rows(5, 6), total: 4 }, 2);
    answer({ rows: rows(6, 7), total: 5 });
    void list.follow();
    answer({ rows: rows(2, 3), total: 7 }, 4);
    answer({ rows: rows(4, 5), total: 7 });
    // It reads on until the sixth is there too.
    expect([requests.length, ids()]).toEqual([10, [5, 6, 7]]);
  });

  it('lets a search end before it follows, and keeps its rows when that fails', async () => {
    const followed = list.follow();
    expect(requests).toHaveLength(1);
    answer({ rows: rows(1), total: 1 });
    await vi.advanceTimersByTimeAsync(0);
    expect(requests).toHaveLength(2);
    answer(new Missing());
    expect([await followed, ids(), list.isStale]).toEqual([false, [1], true]);
  });

  it('shows the newest answer, whatever comes late', () => {
    form.name = 'a';
    void list.renew('search');
    form.name = 'ab';
    void list.renew('search');
    answer({ rows: rows(9), total: 1 });
    answer({ rows: rows(1, 2), total: 5 }, 0);
    answer({ rows: rows(3), total: 5 }, 1);
    expect([ids(), list.cause]).toEqual([[9], 'search']);
  });

  it('tells an empty list from a missing one, and says why it is missing', () => {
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

  it('keeps what it shows when the same is lost on its way, but not the answer to another question', () => {
    answer({ rows: rows(1, 2), total: 2 });
    void list.reload();
    answer(new Missing());
    expect([ids(), list.isStale]).toEqual([[1, 2], true]);
    void list.retry();
    expect([requests.length, requests.at(-1)!.query.pageIndex]).toEqual([3, 1]);
    void list.renew('filter');
    answer(new Missing());
    expect([ids(), list.trouble]).toEqual([[], connectionError]);
  });

  it('takes the rows of an earlier query away when the newer ones are slow', () => {
    answer({ rows: rows(1, 2), total: 2 });
    void list.renew('search');
    expect(ids()).toEqual([1, 2]);
    vi.advanceTimersByTime(1000);
    expect([ids(), list.isGrowing, list.answered]).toEqual([[], true, false]);
    answer({ rows: rows(3), total: 1 });
    expect(ids()).toEqual([3]);
  });
});
