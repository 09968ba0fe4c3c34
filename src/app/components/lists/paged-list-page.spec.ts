import { Directive } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { RefreshService } from '@app/services/refresh.service';
import { Page, PagedListPage } from './paged-list-page';

interface Request {
  pageIndex: number;
  query: string;
  reply: Subject<Page<string> | undefined>;
}

@Directive()
class ListPage extends PagedListPage<string> {
  requests: Request[] = [];
  protected override readonly constructorName = 'ListPage';

  protected fetch() {
    const reply = new Subject<Page<string> | undefined>();
    this.requests.push({ pageIndex: this.pageIndex, query: this.query, reply });
    return reply;
  }

  answer(rows: string[] | undefined, total = 31, index = this.requests.length - 1) {
    const { reply } = this.requests[index];
    reply.next(rows && { rows, total });
    reply.complete();
  }
}

describe('PagedListPage', () => {
  let page: ListPage;
  const gesture = () => ({ target: { complete: vi.fn(), disabled: false } });
  const scroll = () => {
    const event = gesture();
    page.loadMoreData(event);
    return event;
  };
  const search = (value: string) => page.search({ target: { value } } as unknown as Event);

  beforeEach(() => {
    page = TestBed.runInInjectionContext(() => new ListPage());
    page.ngOnInit();
  });

  it('appends page after page, and switches the scroller off after the last', () => {
    expect(page.dataLoaded).toBe(false);
    page.answer(['a']);
    const first = scroll();
    expect(first.target.complete).not.toHaveBeenCalled();
    page.answer(['b']);
    expect(first.target.complete).toHaveBeenCalledOnce();
    scroll();
    page.answer(['c']);
    expect(page).toMatchObject({ list: ['a', 'b', 'c'], pageIndex: 3, hasNext: false, dataLoaded: true, totalCount: 31 });
    expect(scroll().target.disabled).toBe(true);
    expect(page.requests).toHaveLength(3);
  });

  it.each([
    [0, 1, 1, false],
    [15, 1, 1, false],
    [16, 1, 1, true],
    [20, 3, 2, false],
  ])('with %i rows in all after page %i', (total, asked, pageIndex, hasNext) => {
    page.pageIndex = asked;
    page.idEnd(total);
    expect(page).toMatchObject({ pageIndex, hasNext });
  });

  it.each([
    ['refused', () => page.answer(undefined)],
    ['failed', () => page.requests.at(-1)!.reply.error(new Error('offline'))],
  ])('asks again for a page that was %s', (_name, fail) => {
    // A failure is handed on a moment later, to whoever hears what nobody caught.
    vi.useFakeTimers();
    page.answer(['a']);
    const event = scroll();
    fail();
    vi.useRealTimers();
    expect(event.target.complete).toHaveBeenCalledOnce();
    expect(page.list).toEqual(['a']);
    scroll();
    page.answer(['b']);
    expect(page.requests.map(({ pageIndex }) => pageIndex)).toEqual([1, 2, 2]);
    expect(page.list).toEqual(['a', 'b']);
  });

  it('shows the newest search, whatever comes late', () => {
    search('A');
    search('AB');
    page.answer(['ab'], 1);
    page.answer(['old'], 31, 0);
    page.answer(['a'], 31, 1);
    expect(page).toMatchObject({ list: ['ab'], totalCount: 1, query: 'ab', operation: 'search', hasNext: false });
  });

  it('does not let a scroll push away the first page of a new search', () => {
    page.answer(['old']);
    search('new');
    const event = scroll();
    expect(event.target.complete).toHaveBeenCalledOnce();
    page.answer(['new']);
    expect(page).toMatchObject({ list: ['new'], pageIndex: 1 });
  });

  it('reloads once when another screen changed what it shows', () => {
    page.answer(['a']);
    TestBed.inject(RefreshService).addPage('ListPage');
    page.ionViewWillEnter();
    expect(page).toMatchObject({ list: [], dataLoaded: false });
    page.answer(['b']);
    page.ionViewWillEnter();
    expect(page.requests).toHaveLength(2);
  });
});
