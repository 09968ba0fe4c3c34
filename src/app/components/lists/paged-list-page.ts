import { DestroyRef, Directive, ElementRef, OnInit, ViewChild, inject } from '@angular/core';
import { IonContent } from '@ionic/angular';
import { Observable, from, switchMap } from 'rxjs';
import { Page, PageReply, Paging } from '@app/services/request/readers';
import { ScreenProject } from '@app/services/screen-project';
import { Cause, PagedList } from './paged-list';
import { GestureEvent, RefreshablePage } from './refreshable-page';
import { ScrollConfig } from './scroll-total/scroll-config';

const measuringAttempts = 10;
const measuringPause = 500;

/**
 * Base class of screens with one paged list. Subclasses implement `fetch`, which loads a page, and `criteria`, which returns the
 * search text and filters. The template shows the rows of `list` and an `app-list-end` below them.
 */
@Directive()
export abstract class PagedListPage<T, Q extends object = object, M = unknown> extends RefreshablePage implements OnInit {
  /** Search text, in lower case unless `searchesAsTyped` is set. */
  query = '';
  initCount = 0;
  scrollConfig: ScrollConfig = { itemHeight: 0 };
  readonly pageSize: number = 15;
  /** Whether the list is loaded each time the screen is opened, not only the first time. */
  protected readonly loadsOnEntry: boolean = false;
  protected readonly searchesAsTyped: boolean = false;
  /** Returns the identity of a row, for lists in which several rows have the same `id`. */
  protected readonly idOf?: (row: T) => unknown;

  @ViewChild(IonContent) protected content?: IonContent;
  /** First row, marked with `#row` in the template. */
  @ViewChild('row', { read: ElementRef }) protected row?: ElementRef<HTMLElement>;

  private readonly project = inject(ScreenProject);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef, { optional: true })?.nativeElement;
  private made?: PagedList<T, Q, M>;
  private measuring?: ReturnType<typeof setTimeout>;

  constructor() {
    super();
    inject(DestroyRef).onDestroy(() => {
      this.made?.stop();
      clearTimeout(this.measuring);
    });
  }

  /** Created on first use, because subclasses set their fields after this constructor. */
  get pages(): PagedList<T, Q, M> {
    return (this.made ??= new PagedList<T, Q, M>({
      load: (query) => this.fetchOwn(query),
      query: () => this.criteria(),
      taken: (page, pageIndex) => this.taken(page, pageIndex),
      idOf: this.idOf,
      pageSize: this.pageSize,
    }));
  }

  get list(): T[] {
    return this.pages.rows;
  }

  get totalCount(): number {
    return this.pages.total;
  }

  /** Whether a response has arrived, so that a list without rows is really empty. */
  get dataLoaded(): boolean {
    return this.pages.answered;
  }

  get isLoading(): boolean {
    return this.pages.isLoading;
  }

  get operation(): Cause {
    return this.pages.cause;
  }

  protected abstract fetch(query: Q & Paging): Observable<PageReply<T, M>>;

  /** Loads one page, but first waits until the project of this screen is the current one. */
  protected fetchOwn(query: Q & Paging): Observable<PageReply<T, M>> {
    const { host, project } = this;
    if (!host || !project.isAway(host)) return this.fetch(query);
    return from(project.whenCurrent(host)).pipe(switchMap(() => this.fetch(query)));
  }

  ngOnInit(): void {
    if (!this.loadsOnEntry) void this.pages.reload();
  }

  override ionViewWillEnter(): void {
    if (this.loadsOnEntry) void this.pages.refresh();
    else super.ionViewWillEnter();
  }

  override ionViewDidEnter(): void {
    super.ionViewDidEnter();
    this.initConfig();
  }

  /** Pull-to-refresh starts again at the first page. Otherwise the scroll position is kept. */
  doRefresh(event?: GestureEvent): void {
    void (event ? this.pages.reload() : this.pages.refresh()).then(() => event?.target.complete());
  }

  filterRefresh(): void {
    void this.pages.renew('filter');
    this.refreshConfig();
  }

  search(event: Event): void {
    const text = (event.target as HTMLInputElement).value ?? '';
    this.query = this.searchesAsTyped ? text : text.toLowerCase();
    void this.pages.renew('search');
  }

  refreshConfig(): void {
    this.initCount = 0;
    this.initConfig();
  }

  /** Measures the height of a row for the scroll counter. Retries while there are no rows. */
  initConfig(): void {
    clearTimeout(this.measuring);
    this.initCount++;
    if (this.content) this.scrollConfig = { ...this.scrollConfig, content: this.content };
    const row = this.row?.nativeElement;
    if (row) {
      const { marginTop, marginBottom } = getComputedStyle(row);
      this.scrollConfig.itemHeight = row.offsetHeight + Math.max(parseInt(marginTop, 10) || 0, parseInt(marginBottom, 10) || 0);
    } else if (this.initCount < measuringAttempts) {
      this.measuring = setTimeout(() => this.initConfig(), measuringPause);
    }
  }

  /** Returns the current search text and filters, which are sent with each request. */
  protected criteria(): Q {
    return {} as Q;
  }

  /** Called with each loaded page, for subclasses that use more of the response than its rows. */
  protected taken(_page: Page<T, M>, _pageIndex: number): void {
    return;
  }
}
