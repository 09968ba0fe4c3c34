import {
  Observable,
  Subject,
  Subscription,
  catchError,
  defer,
  delayWhen,
  finalize,
  firstValueFrom,
  forkJoin,
  map,
  of,
  switchMap,
  take,
} from 'rxjs';
import { Missing, Page, PageReply, Paging, isMissing, missingBy } from '@app/services/request/readers';

export interface ListSource<T, Q extends object, M = unknown> {
  load: (query: Q & Paging) => Observable<PageReply<T, M>>;
  /**
   * Returns the current search text and filters. Called once, when the first page is loaded; further pages use the same query.
   */
  query?: () => Q;
  pageSize?: number;
  /** Called with each loaded page. */
  taken?: (page: Page<T, M>, pageIndex: number) => void;
  /** Returns the identity of a row, by default its `id`. Rows without an identity are all different. */
  idOf?: (row: T) => unknown;
}

/** After this time (in ms), the rows of the previous search are removed if the new ones have not been loaded. */
const oldRowsTimeout = 400;

/** Why the rows were loaded, which changes the text of an empty list. */
export type Cause = '' | 'filter' | 'search';

/**
 * A list that is loaded page by page while the user scrolls. Screens create one for each list, show its `rows`, and put
 * an `app-list-end` below them. A new request cancels the previous one. If a request fails, the rows stay visible and
 * `retry` loads them again.
 */
export class PagedList<T, Q extends object = object, M = unknown> {
  rows: T[] = [];
  /** Infinity if it is unknown and there may be more pages. */
  total = 0;
  /** Number of the last loaded page; 0 if there is none. */
  pageIndex = 0;
  cause: Cause = '';
  /** Error message of the last request, or an empty string. */
  trouble = '';
  /** Whether a response has arrived, so that a list without rows is really empty. */
  answered = false;
  /** Emits when a new search or filter starts. Its results are shown from the top. */
  readonly renewed = new Subject<void>();
  /** Emits after each response, successful or not. */
  readonly settled = new Subject<void>();
  readonly pageSize: number;
  /** Returns how many rows begin above the top and above the bottom of the visible area. Set by `appLiveRows`. */
  inView: () => [from: number, to: number] | undefined = () => undefined;
  /** Emits when the user does not touch the rows, because only then may they move. Set by `appLiveRows`. */
  atRest: Observable<unknown> = of(true);

  /** Pages of the last request. */
  private requested = { from: 0, to: 0 };
  /**
   * Number of rows that were received, including duplicates. Can't be calculated, because pages may be shorter than requested.
   */
  private received = 0;
  private query = {} as Q;
  private loading?: Subscription;
  /** Whether the rows belong to the previous search or filter. */
  private outdated = false;
  /** Whether the current request was sent by `follow`. */
  private isFollowing = false;

  constructor(private readonly source: ListSource<T, Q, M>) {
    this.pageSize = source.pageSize ?? 15;
  }

  get isLoading(): boolean {
    return this.loading?.closed === false;
  }

  /** Whether rows are being loaded that will be added below the existing ones. An error stays visible while `follow` retries. */
  get isGrowing(): boolean {
    return this.isLoading && !this.trouble && (this.requested.from > 1 || !this.answered || (this.outdated && !this.rows.length));
  }

  /** Whether the visible rows are being reloaded. Always false for `follow`, because live lists reload all the time. */
  get isRefreshing(): boolean {
    return this.isLoading && !this.isFollowing && this.requested.from === 1 && this.rows.length > 0;
  }

  get hasNext(): boolean {
    return this.pageSize > 0 && this.received < this.total;
  }

  /** Whether rows are shown although loading newer ones failed. */
  get isStale(): boolean {
    return Boolean(this.trouble && this.rows.length) && this.requested.from === 1;
  }

  /** Starts a new search or filter. The old rows stay visible until the response arrives, but at most for a short time. */
  renew(cause: Cause = this.cause): Promise<void> {
    this.cause = cause;
    this.outdated = true;
    this.renewed.next();
    const slow = setTimeout(() => this.outdated && this.empty(), oldRowsTimeout);
    return this.reload().finally(() => clearTimeout(slow));
  }

  /** Loads different content, for example after the user selected another tab. Removes the old rows immediately. */
  replace(): Promise<void> {
    this.clear();
    return this.renew('');
  }

  /** Loads the first page again. The old rows stay visible until then. */
  async reload(): Promise<void> {
    this.query = this.copyQuery();
    await this.load(this.loadPages(1));
  }

  /** Loads all visible pages again, so that the scroll position is kept. */
  async refresh(): Promise<void> {
    this.query = this.copyQuery();
    const [from, to] = this.inView() ?? [0, 0];
    await this.load(this.loadDownTo(to, this.total, from > 0, this.pageIndex || 1));
  }

  /**
   * Loads new rows at the top, and all pages down to the visible rows, so that the scroll position is kept. Waits for a search
   * that is still loading. Resolves to true if the rows were loaded.
   */
  async follow(): Promise<boolean> {
    if (this.isLoading && !this.isFollowing && this.requested.from === 1) await firstValueFrom(this.settled);
    this.query = this.copyQuery();
    const [from, to] = this.inView() ?? [0, this.rows.length - this.pageSize];
    const rows = this.loadDownTo(to, this.total, from > 0).pipe(delayWhen(() => this.atRest));
    return this.load(rows, this.trouble, true);
  }

  async more(): Promise<void> {
    if (this.isLoading || !this.hasNext) return;
    const { total, pageIndex: shown } = this;
    const page = this.loadPages(shown + 1);
    // If rows were removed, later rows have moved to pages that are already loaded, so these pages are loaded again.
    const isShorter = (reply: PageReply<T, M>) => !isMissing(reply) && total < Infinity && reply.total < total;
    await this.load(page.pipe(switchMap((reply) => (isShorter(reply) ? this.loadPages(1, shown + 1) : of(reply)))));
  }

  retry(): Promise<void> {
    if (this.outdated || !this.rows.length) return this.reload();
    return this.isStale ? this.refresh() : this.more();
  }

  clear(): void {
    this.stop();
    this.empty();
    this.trouble = '';
  }

  /** Removes rows that were deleted in the backend. */
  remove(isGone: (row: T) => boolean): void {
    const left = this.rows.filter((row) => !isGone(row));
    const gone = this.rows.length - left.length;
    this.total -= gone;
    this.received -= gone;
    this.rows = left;
  }

  stop(): void {
    this.loading?.unsubscribe();
  }

  private copyQuery(): Q {
    return structuredClone(this.source.query?.() ?? ({} as Q));
  }

  /**
   * Shows the rows when they arrive. Resolves to true if they were loaded or replaced by a newer request. `trouble` is the error
   * message to show meanwhile.
   */
  private load(rows: Observable<PageReply<T, M>>, trouble = '', isFollowing = false): Promise<boolean> {
    this.stop();
    this.isFollowing = isFollowing;
    this.trouble = trouble;
    return new Promise((resolve) => {
      this.loading = rows.pipe(finalize(() => resolve(!this.trouble))).subscribe((reply) => {
        this.trouble = '';
        try {
          if (isMissing(reply)) this.showError(reply);
          else this.show(reply);
        } catch (failure) {
          console.error(failure);
          this.showError(missingBy(failure));
        }
        this.settled.next();
      });
    });
  }

  /** Loads several pages in parallel. */
  private loadPages(from: number, to = from): Observable<PageReply<T, M>> {
    this.requested = { from, to };
    const pages = Array.from({ length: to - from + 1 }, (_, index) => this.loadPage(from + index));
    return forkJoin(pages).pipe(map((replies) => this.join(replies)));
  }

  /**
   * Combines pages that were loaded in parallel. If new rows were added in the meantime, some rows are on two pages; the
   * duplicates are removed.
   */
  private join(pages: PageReply<T, M>[]): PageReply<T, M> {
    return pages.reduce((all, page) => {
      if (isMissing(all) || isMissing(page)) return isMissing(all) ? all : page;
      return { ...all, rows: [...all.rows, ...this.exclude(all.rows, page.rows)], total: Math.min(all.total, page.total) };
    });
  }

  private exclude(known: T[], rows: T[]): T[] {
    const { idOf = (row: T) => (row as { id?: unknown } | null)?.id } = this.source;
    const ids = new Set(known.map(idOf));
    return rows.filter((row) => idOf(row) === undefined || !ids.has(idOf(row)));
  }

  private loadPage(pageIndex: number): Observable<PageReply<T, M>> {
    return defer(() => this.source.load({ ...this.query, pageIndex, pageSize: this.pageSize })).pipe(
      take(1),
      map((reply) => (isMissing(reply) ? reply : { ...reply, total: this.totalFrom(reply, pageIndex) })),
      catchError((failure: unknown) => of(missingBy(failure))),
    );
  }

  /** Without a total, a page that is not full is the last one. */
  private totalFrom({ rows, total }: Page<T, M>, pageIndex: number): number {
    const isFull = this.pageSize > 0 && rows.length >= this.pageSize;
    return total < Infinity || isFull ? total : (pageIndex - 1) * this.pageSize + rows.length;
  }

  /** Loads all pages down to the one after `row`. If new rows have moved `row` down, continues to its new position. */
  private loadDownTo(
    row: number,
    total: number,
    isScrolled: boolean,
    last = Math.max(1, Math.ceil(Math.min(row + this.pageSize, total) / this.pageSize)),
  ): Observable<PageReply<T, M>> {
    return this.loadPages(1, last).pipe(
      switchMap((page) => {
        if (isMissing(page) || !isScrolled || page.total <= total || page.total === Infinity) return of(page);
        const moved = row + page.total - total;
        return moved > page.rows.length ? this.loadDownTo(moved, page.total, isScrolled) : of(page);
      }),
    );
  }

  private show(page: Page<T, M>): void {
    const { from, to } = this.requested;
    const above = from > 1 ? this.rows : [];
    const added = this.exclude(above, page.rows);
    this.rows = [...above, ...added];
    this.received = (from > 1 ? this.received : 0) + page.rows.length;
    // An empty page is the last one, even if the total is higher. Without a total, so is a page without new rows.
    const isLast = !page.rows.length || (!added.length && page.total === Infinity);
    this.total = isLast ? this.rows.length : Math.max(page.total, this.rows.length);
    this.pageIndex = to;
    this.answered = true;
    this.outdated = false;
    this.source.taken?.(page, from);
  }

  private showError({ why }: Missing): void {
    this.trouble = why;
    if (this.outdated || !this.rows.length) this.empty();
  }

  private empty(): void {
    this.rows = [];
    this.total = 0;
    this.received = 0;
    this.pageIndex = 0;
    this.answered = false;
    this.outdated = false;
  }
}
