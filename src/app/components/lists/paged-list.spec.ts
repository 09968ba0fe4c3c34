import { Subject } from 'rxjs';
import { PageReply, Paging } from '@app/services/request/readers';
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

  it.each(['refused', 'failed'] as const)('keeps the rows when a further page is %s, and asks for it again', (reply) => {
    answer({ rows: rows(1, 2), total: 4 });
    void list.more();
    answer(reply);
    expect([ids(), list.total, list.failed]).toEqual([[1, 2], 4, true]);
    void list.retry();
    expect(requests.at(-1)!.query.pageIndex).toBe(2);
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

  it('tells an empty list from a refused and from a lost one', () => {
    const state = () => [list.rows.length, list.answered, list.failed];
    answer('failed');
    expect(state()).toEqual([0, false, true]);
    void list.retry();
    answer('refused');
    expect(state()).toEqual([0, true, false]);
    void list.reload();
    answer({ rows: [], total: 0 });
    expect(state()).toEqual([0, true, false]);
  });

  it('keeps what it shows when the same is lost on its way, but not the answer to another question', () => {
    answer({ rows: rows(1, 2), total: 2 });
    void list.reload();
    answer('failed');
    expect(ids()).toEqual([1, 2]);
    void list.retry();
    expect([requests.length, requests.at(-1)!.query.pageIndex]).toEqual([3, 1]);
    void list.renew('filter');
    answer('failed');
    expect([ids(), list.failed]).toEqual([[], true]);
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

  it('leaves it to the screen what a refusal takes away', () => {
    list = make({ keepsWhenRefused: true });
    void list.reload();
    answer({ rows: rows(1), total: 1 });
    void list.reload();
    answer('refused');
    expect(ids()).toEqual([1]);
  });
});
