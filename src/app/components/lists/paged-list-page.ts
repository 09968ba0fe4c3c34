import { DestroyRef, Directive, ElementRef, OnInit, ViewChild, inject } from '@angular/core';
import { IonContent, IonInfiniteScroll, ViewDidEnter } from '@ionic/angular';
import { Observable, Subscription, finalize } from 'rxjs';
import { ScrollConfig } from './scroll-total/scroll-config';
import { GestureEvent, RefreshablePage } from './refreshable-page';

/** One page of a list as the backend has it, with the number of rows on all pages. */
export interface Page<T> {
  rows: T[];
  total: number;
}

const measuringAttempts = 10;
const measuringPause = 500;

/**
 * A list that the backend gives page by page. A screen says how to `fetch` a page; which rows are shown, what comes next
 * and which reply still counts is settled here: the newest load wins, and a page that failed is asked for again.
 */
@Directive()
export abstract class PagedListPage<T> extends RefreshablePage implements OnInit, ViewDidEnter {
  pageSize = 15;
  pageIndex = 1;
  list: T[] = [];
  /** The search text, in lower case. */
  query = '';
  totalCount = 0;
  hasNext = true;
  /** A load has ended with rows or without: only now can the list be called empty. */
  dataLoaded = false;
  /** How the list came about; an empty one tells it to the user. */
  operation: '' | 'filter' | 'search' = '';
  initCount = 0;
  scrollConfig: ScrollConfig = { itemHeight: 0 };

  @ViewChild(IonContent) protected content?: IonContent;
  @ViewChild(IonInfiniteScroll) protected infiniteScroll?: IonInfiniteScroll;
  /** The first row, which the template marks as #row. */
  @ViewChild('row', { read: ElementRef }) protected row?: ElementRef<HTMLElement>;

  private load?: Subscription;
  private measuring?: ReturnType<typeof setTimeout>;

  constructor() {
    super();
    inject(DestroyRef).onDestroy(() => {
      this.load?.unsubscribe();
      clearTimeout(this.measuring);
    });
  }

  /** A list without rows may still get some. */
  get isLoading(): boolean {
    return this.load?.closed === false;
  }

  /** Asks for the page `pageIndex`; gives nothing when the backend refused it or the request failed. */
  protected abstract fetch(): Observable<Page<T> | undefined>;

  ngOnInit(): void {
    this.loadList();
  }

  ionViewDidEnter(): void {
    this.initConfig();
  }

  doRefresh(event?: GestureEvent): void {
    this.dataLoaded = false;
    this.list = [];
    this.pageIndex = 1;
    this.loadList(event);
  }

  filterRefresh(): void {
    this.operation = 'filter';
    this.dataLoaded = false;
    this.pageIndex = 1;
    this.loadList();
    this.refreshConfig();
  }

  search(event: Event): void {
    this.query = ((event.target as HTMLInputElement).value ?? '').toLowerCase();
    this.operation = 'search';
    this.pageIndex = 1;
    this.loadList();
  }

  /** Loads the page `pageIndex`, and drops whatever load was still under way. */
  loadList(event?: GestureEvent): void {
    this.load?.unsubscribe();
    this.load = this.fetch()
      .pipe(finalize(() => event?.target.complete()))
      .subscribe({
        next: (page) => (page ? this.take(page) : this.loadFailed()),
        error: (error: unknown) => {
          this.loadFailed();
          throw error;
        },
      });
  }

  loadMoreData(event: GestureEvent): void {
    // The first page of a new search or filter comes first.
    if (this.isLoading) {
      event.target.complete();
      return;
    }
    if (!this.hasNext) {
      (event.target as unknown as HTMLIonInfiniteScrollElement).disabled = true;
      return;
    }
    this.pageIndex++;
    this.loadList(event);
  }

  /** Settles from the total whether more pages remain. */
  idEnd(total: number): void {
    this.dataLoaded = true;
    const pages = Math.ceil(total / this.pageSize);
    this.hasNext = pages > this.pageIndex;
    if (!this.hasNext) this.pageIndex = pages || 1;
    else if (this.infiniteScroll) this.infiniteScroll.disabled = false;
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

  /** Leaves the rows that are shown, and lets the next scroll ask for the same page again. */
  protected loadFailed(): void {
    this.pageIndex--;
  }

  private take({ rows, total }: Page<T>): void {
    this.list = this.pageIndex === 1 ? rows : [...this.list, ...rows];
    this.totalCount = total;
    this.idEnd(total);
  }
}
