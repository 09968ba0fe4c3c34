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

/** A screen with one list: it says what to `fetch` and by which `criteria`, and the list object sees to the rest. */
@Directive()
export abstract class PagedListPage<T, Q extends object = object, M = unknown> extends RefreshablePage implements OnInit {
  /** The search text, in lower case unless the screen wants it as it was typed. */
  query = '';
  initCount = 0;
  scrollConfig: ScrollConfig = { itemHeight: 0 };
  readonly pageSize: number = 15;
  /** The list is read each time the screen is about to be shown, not just the first time. */
  protected readonly loadsOnEntry: boolean = false;
  protected readonly searchesAsTyped: boolean = false;
  /** Returns the identity of a row, for lists in which several rows have the same `id`. */
  protected readonly idOf?: (row: T) => unknown;

  @ViewChild(IonContent) protected content?: IonContent;
  /** The first row, which the template marks as #row. */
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

  /** Made when it is first asked for: what it is made of belongs to the derived screen. */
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

  /** A load has ended with rows or without: only now can the list be called empty. */
  get dataLoaded(): boolean {
    return this.pages.answered;
  }

  get isLoading(): boolean {
    return this.pages.isLoading;
  }

  get operation(): Cause {
    return this.pages.cause;
  }

  /** Asks for one page. */
  protected abstract fetch(query: Q & Paging): Observable<PageReply<T, M>>;

  /** Asks for one page, when the current project is that of the screen. */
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

  /** A pull begins at the top again; who comes back from another screen stays where he was. */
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

  /** Measures a row for the scroll counter, as soon as there is one. */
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

  /** What the screen asks by just now: search text, filters, tab. */
  protected criteria(): Q {
    return {} as Q;
  }

  /** Takes what a page tells besides its rows. */
  protected taken(_page: Page<T, M>, _pageIndex: number): void {
    return;
  }
}
