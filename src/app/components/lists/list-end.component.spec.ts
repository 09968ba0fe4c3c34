import { TestBed } from '@angular/core/testing';
import { IonContent } from '@ionic/angular';
import { NEVER, Observable, of } from 'rxjs';
import { Missing, PageReply } from '@app/services/request/readers';
import { ListEndComponent } from './list-end.component';
import { ListsModule } from './lists.module';
import { PagedList } from './paged-list';

describe('ListEndComponent', () => {
  // One row of nine with a page size of 1, so there is a next page to ask for.
  const load = vi.fn((): Observable<PageReply<object>> => of({ rows: [{}], total: 9 }));
  // A regular function, because the component calls it with `new`, which an arrow function does
  // not allow. The returned object becomes the observer.
  const watcher = vi.fn(function () {
    return { observe: vi.fn(), unobserve: vi.fn(), disconnect: vi.fn() };
  });

  const open = () => {
    const end = TestBed.createComponent(ListEndComponent);
    const list = new PagedList({ load, pageSize: 1 });
    void list.reload();
    end.componentRef.setInput('list', list);
    end.detectChanges();
    return end;
  };

  beforeEach(() => {
    vi.clearAllMocks();
    vi.stubGlobal('IntersectionObserver', watcher);
    const content = { getScrollElement: () => Promise.resolve(document.body) };
    TestBed.configureTestingModule({ imports: [ListsModule], providers: [{ provide: IonContent, useValue: content }] });
  });

  afterEach(() => vi.unstubAllGlobals());

  it('loads more rows only if the last reported change makes it visible', async () => {
    open();
    await vi.waitFor(() => expect(watcher).toHaveBeenCalled());
    const [tell] = watcher.mock.calls[0] as unknown as [(changes: object[]) => void];
    // The last change says hidden, so the count stays at the one call made by `reload()`.
    tell([{ isIntersecting: true }, { isIntersecting: false }]);
    expect(load).toHaveBeenCalledTimes(1);
    tell([{ isIntersecting: false }, { isIntersecting: true }]);
    expect(load).toHaveBeenCalledTimes(2);
  });

  it('keeps showing an error while the live connection repeats the request, but not after a tap on it', () => {
    // The first request fails and later ones never answer, so only the start of a new request can
    // change the text.
    load.mockReturnValueOnce(of(Missing.because('系统维护中'))).mockReturnValue(NEVER);
    const end = open();
    const text = () => {
      end.changeDetectorRef.markForCheck();
      end.detectChanges();
      return (end.nativeElement as HTMLElement).textContent;
    };
    void (end.componentInstance.list as PagedList<object>).follow();
    expect(text()).toContain('系统维护中');
    end.componentInstance.retry();
    expect(text()).not.toContain('系统维护中');
  });

  it('does not observe the scroll position if it was destroyed first', async () => {
    open().destroy();
    // The timeout runs after the pending promise callbacks, so `watch()` has already continued
    // past its `await` when the observer is checked.
    await new Promise((resolve) => setTimeout(resolve));
    expect(watcher).not.toHaveBeenCalled();
  });
});
