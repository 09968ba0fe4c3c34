/*
 * Tests when a screen with a paged list loads its rows, and how many. Two small screens extend the
 * base class with a mock `fetch`, whose calls are counted. `open` creates a screen and runs its
 * entry hooks by hand; further calls of `ionViewWillEnter` stand for the user returning. Changes
 * made elsewhere are announced through `RefreshService`, under the name in `constructorName`.
 */
import { Directive, ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { RefreshService } from '@app/services/refresh.service';
import { Paging } from '@app/services/request/readers';
import { ScreenProject } from '@app/services/screen-project';
import { PagedListPage } from './paged-list-page';

@Directive()
class ListPage extends PagedListPage<string, { name: string }> {
  protected override readonly constructorName = 'TaskListPage';
  /**
   * Returns the search text as the only row, so `list` shows which query was sent. `of` answers
   * synchronously, so the rows are there without waiting.
   */
  readonly fetch = vi.fn(({ name }: { name: string } & Paging) => of({ rows: [name], total: 1 }));
  protected override criteria = () => ({ name: this.query });
}

@Directive()
class EntryListPage extends ListPage {
  protected override readonly loadsOnEntry = true;
}

describe('PagedListPage', () => {
  // Without an `ElementRef` provider the screen has no host element, so `fetchOwn` calls `fetch`
  // directly.
  const open = <T extends ListPage>(type: new () => T) => {
    const page = TestBed.runInInjectionContext(() => new type());
    page.ngOnInit();
    page.ionViewWillEnter();
    return page;
  };

  it('loads when opened, and again on return if another screen changed the data', () => {
    const page = open(ListPage);
    page.ionViewWillEnter();
    expect(page.fetch).toHaveBeenCalledOnce();
    TestBed.inject(RefreshService).addPage('TaskListPage');
    page.ionViewWillEnter();
    page.ionViewWillEnter();
    expect(page.fetch).toHaveBeenCalledTimes(2);
  });

  it('reloads after a change even if another instance of the screen has already reloaded', () => {
    const [below, above] = [open(ListPage), open(ListPage)];
    TestBed.inject(RefreshService).addPage('TaskListPage');
    for (const page of [above, below]) {
      page.ionViewWillEnter();
      expect(page.fetch).toHaveBeenCalledTimes(2);
    }
    // The earlier change must not make a new screen load twice.
    expect(open(ListPage).fetch).toHaveBeenCalledOnce();
  });

  it('loads each time it is shown if `loadsOnEntry` is set', () => {
    const page = open(EntryListPage);
    // `ngOnInit` skips loading here, so the one call comes from `ionViewWillEnter`.
    expect(page.fetch).toHaveBeenCalledOnce();
    page.ionViewWillEnter();
    expect(page.fetch).toHaveBeenCalledTimes(2);
  });

  it.each([ListPage, EntryListPage])('has as many rows as before when the user returns (%o)', async (type) => {
    const page = open(type);
    page.fetch.mockImplementation(({ pageIndex, pageSize }: Paging) =>
      of({ rows: Array.from({ length: pageSize }, (_, index) => `${pageIndex} ${index}`), total: 60 }),
    );
    // Loads two pages of 15 rows. The return must request both again, because the first alone
    // would leave 15.
    await page.pages.reload();
    await page.pages.more();
    TestBed.inject(RefreshService).addPage('TaskListPage');
    page.ionViewWillEnter();
    expect(page.list).toHaveLength(30);
  });

  it('loads nothing while another project is selected', async () => {
    // With a host element, `fetchOwn` asks `isAway` before it loads.
    const host = { provide: ElementRef, useValue: new ElementRef(document.createElement('div')) };
    TestBed.configureTestingModule({ providers: [host] });
    const project = TestBed.inject(ScreenProject);
    let comeBack: () => void = () => undefined;
    vi.spyOn(project, 'isAway').mockReturnValue(true);
    // The promise is created here, so `comeBack` is already its resolver when the screen opens.
    vi.spyOn(project, 'whenCurrent').mockReturnValue(new Promise((resolve) => (comeBack = resolve)));
    const page = open(ListPage);
    await Promise.resolve();
    expect(page.fetch).not.toHaveBeenCalled();
    comeBack();
    await vi.waitFor(() => expect(page.list).toHaveLength(1));
  });

  it('searches in lower case, and ends pull-to-refresh when the rows are loaded', async () => {
    const page = open(ListPage);
    page.search({ target: { value: 'AB' } } as unknown as Event);
    expect(page).toMatchObject({ list: ['ab'], operation: 'search' });
    const complete = vi.fn();
    page.doRefresh({ target: { complete } });
    await vi.waitFor(() => expect(complete).toHaveBeenCalledOnce());
  });
});
