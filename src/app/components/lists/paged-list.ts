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
  /** Asks for one page of what the query names. */
  load: (query: Q & Paging) => Observable<PageReply<T, M>>;
  /** What the screen asks for just now. Read once for all pages, when the first of them is asked. */
  query?: () => Q;
  pageSize?: number;
  /** Hears of each page that the list takes in. */
  taken?: (page: Page<T, M>, pageIndex: number) => void;
  /** Returns the identity of a row, by default its `id`. Rows without an identity are all different. */
  idOf?: (row: T) => unknown;
}

/** Rows of an earlier query stay this long on screen while the newer ones are on their way, in milliseconds. */
const shortWait = 400;

/** How the rows came about; an empty list tells it to the user. */
export type Cause = '' | 'filter' | 'search';

/**
 * A list that the backend gives page by page; a screen holds one for each list that it shows, and `app-list-end` stands
 * below its rows. The newest load wins, further pages belong to the query of the first, and a missing page is asked for again:
 * what was there before stays meanwhile.
 */
export class PagedList<T, Q extends object = object, M = unknown> {
  rows: T[] = [];
  total = 0;
  /** The last page that is shown; 0 before there is one. */
  pageIndex = 0;
  cause: Cause = '';
  /** Why the last load brought nothing, in words for the user: it was refused or got lost, and can be asked for again. */
  trouble = '';
  /** A first page has been answered since the rows were last taken away: only now can the list be called empty. */
  answered = false;
  /** Tells that other rows come: they are shown from the top. */
  readonly renewed = new Subject<void>();
  /** Tells that a page has been answered or is missing. */
  readonly settled = new Subject<void>();
  readonly pageSize: number;
  /** How many rows begin above what the user sees, and how many above its lower end; `appLiveRows` tells. */
  inView: () => [from: number, to: number] | undefined = () => undefined;
  /** Tells once rows may move: not while a finger lies on them. */
  atRest: Observable<unknown> = of(true);

  /** The pages that were asked for last. */
  private asked = { from: 0, to: 0 };
  /** So many of all rows have been read: some may have come twice, and a page may be shorter than was asked for. */
  private read = 0;
  private query = {} as Q;
  private loading?: Subscription;
  /** The rows that are shown answer an earlier query. */
  private outdated = false;
  /** The current load was started by `follow`. */
  private isFollowing = false;

  constructor(private readonly source: ListSource<T, Q, M>) {
    this.pageSize = source.pageSize ?? 15;
  }

  get isLoading(): boolean {
    return this.loading?.closed === false;
  }

  /** Rows are on their way that will stand below those that are shown. */
  get isGrowing(): boolean {
    return this.isLoading && (this.asked.from > 1 || !this.answered || (this.outdated && !this.rows.length));
  }

  /** The rows that are shown are being loaded again. Live lists do that all the time, and tell it only when they fall behind. */
  get isRefreshing(): boolean {
    return this.isLoading && !this.isFollowing && this.asked.from === 1 && this.rows.length > 0;
  }

  get hasNext(): boolean {
    return this.pageSize > 0 && this.read < this.total;
  }

  /** Newer rows than those that are shown could not be had. */
  get isStale(): boolean {
    return Boolean(this.trouble && this.rows.length) && this.asked.from === 1;
  }

  /** Another search or filter: the rows give way once its answer is there, whatever that is. */
  renew(cause: Cause = this.cause): Promise<void> {
    this.cause = cause;
    this.outdated = true;
    this.renewed.next();
    const slow = setTimeout(() => this.outdated && this.empty(), shortWait);
    return this.reload().finally(() => clearTimeout(slow));
  }

  /** Something else altogether, as behind another tab: the rows give way at once. */
  replace(cause: Cause = ''): Promise<void> {
    this.clear();
    return this.renew(cause);
  }

  /** The same again, from its first page; the rows stay until newer ones are there. */
  async reload(): Promise<void> {
    this.query = this.readQuery();
    await this.load(this.readPages(1));
  }

  /** The same again, as far as it is shown: the user stays where he has scrolled to. */
  async refresh(): Promise<void> {
    this.query = this.readQuery();
    const [from, to] = this.inView() ?? [0, 0];
    await this.load(this.readDown(to, this.total, from > 0, this.pageIndex || 1));
  }

  /**
   * The newest rows, and those below them as far as the user reads: he stays where he is, however many come on top. What he has
   * asked for himself comes first. Tells whether they came.
   */
  async follow(): Promise<boolean> {
    if (this.isLoading && this.asked.from === 1) await firstValueFrom(this.settled);
    this.query = this.readQuery();
    const [from, to] = this.inView() ?? [0, this.rows.length - this.pageSize];
    const rows = this.readDown(to, this.total, from > 0).pipe(delayWhen(() => this.atRest));
    return this.load(rows, this.trouble, true);
  }

  async more(): Promise<void> {
    if (this.isLoading || !this.hasNext) return;
    const { total, pageIndex: shown } = this;
    const page = this.readPages(shown + 1);
    // Where rows were removed from the list, later ones have moved up to pages that are loaded already.
    const isShorter = (reply: PageReply<T, M>) => !isMissing(reply) && reply.total < total;
    await this.load(page.pipe(switchMap((reply) => (isShorter(reply) ? this.readPages(1, shown + 1) : of(reply)))));
  }

  /** Asks again for what is missing. */
  retry(): Promise<void> {
    if (this.outdated || !this.rows.length) return this.reload();
    return this.isStale ? this.refresh() : this.more();
  }

  clear(): void {
    this.stop();
    this.empty();
    this.trouble = '';
  }

  /** Takes rows away that are no more, as after their deletion. */
  remove(isGone: (row: T) => boolean): void {
    const left = this.rows.filter((row) => !isGone(row));
    const gone = this.rows.length - left.length;
    this.total -= gone;
    this.read -= gone;
    this.rows = left;
  }

  stop(): void {
    this.loading?.unsubscribe();
  }

  private readQuery(): Q {
    return structuredClone(this.source.query?.() ?? ({} as Q));
  }

  /**
   * Tells whether the rows came; nobody misses those that give way to a newer load. The trouble of before is over once they are
   * asked for anew, unless it is to stay until they come.
   */
  private load(rows: Observable<PageReply<T, M>>, trouble = '', isFollowing = false): Promise<boolean> {
    this.stop();
    this.isFollowing = isFollowing;
    this.trouble = trouble;
    return new Promise((resolve) => {
      this.loading = rows.pipe(finalize(() => resolve(!this.trouble))).subscribe((reply) => {
        this.trouble = '';
        try {
          if (isMissing(reply)) this.miss(reply);
          else this.show(reply);
        } catch (failure) {
          console.error(failure);
          this.miss(missingBy(failure));
        }
        this.settled.next();
      });
    });
  }

  /** Pages that are asked for at once take no longer together than one. */
  private readPages(from: number, to = from): Observable<PageReply<T, M>> {
    this.asked = { from, to };
    const pages = Array.from({ length: to - from + 1 }, (_, index) => this.readPage(from + index));
    return forkJoin(pages).pipe(map((replies) => this.join(replies)));
  }

  /**
   * Pages that were read at once, as one. What came on top meanwhile moved rows to the next page, where they stand again; it counts
   * as not there yet.
   */
  private join(pages: PageReply<T, M>[]): PageReply<T, M> {
    return pages.reduce((all, page) => {
      if (isMissing(all) || isMissing(page)) return isMissing(all) ? all : page;
      return { ...all, rows: [...all.rows, ...this.without(all.rows, page.rows)], total: Math.min(all.total, page.total) };
    });
  }

  /** The rows that are not among the `known` ones. */
  private without(known: T[], rows: T[]): T[] {
    const { idOf = (row: T) => (row as { id?: unknown } | null)?.id } = this.source;
    const ids = new Set(known.map(idOf));
    return rows.filter((row) => idOf(row) === undefined || !ids.has(idOf(row)));
  }

  private readPage(pageIndex: number): Observable<PageReply<T, M>> {
    return defer(() => this.source.load({ ...this.query, pageIndex, pageSize: this.pageSize })).pipe(
      take(1),
      catchError((failure: unknown) => of(missingBy(failure))),
    );
  }

  /** All pages down to that after a row, wherever that is by then. */
  private readDown(
    row: number,
    total: number,
    isScrolled: boolean,
    last = Math.max(1, Math.ceil(Math.min(row + this.pageSize, total) / this.pageSize)),
  ): Observable<PageReply<T, M>> {
    return this.readPages(1, last).pipe(
      switchMap((page) => {
        if (isMissing(page) || !isScrolled || page.total <= total) return of(page);
        const moved = row + page.total - total;
        return moved > page.rows.length ? this.readDown(moved, page.total, isScrolled) : of(page);
      }),
    );
  }

  private show(page: Page<T, M>): void {
    const { from, to } = this.asked;
    const above = from > 1 ? this.rows : [];
    this.rows = [...above, ...this.without(above, page.rows)];
    this.read = (from > 1 ? this.read : 0) + page.rows.length;
    // A page without rows is the last, whatever the total says.
    this.total = page.rows.length ? Math.max(page.total, this.rows.length) : this.rows.length;
    this.pageIndex = to;
    this.answered = true;
    this.outdated = false;
    this.source.taken?.(page, from);
  }

  private miss({ why }: Missing): void {
    this.trouble = why;
    if (this.outdated || !this.rows.length) this.empty();
  }

  private empty(): void {
    this.rows = [];
    this.total = 0;
    this.read = 0;
    this.pageIndex = 0;
    this.answered = false;
    this.outdated = false;
  }
}
