import { Observable, Subject, Subscription, finalize, firstValueFrom, forkJoin, of, switchMap, take } from 'rxjs';
import { Page, PageReply, Paging } from '@app/services/request/readers';

export interface ListSource<T, Q extends object, M = unknown> {
  /** Asks for one page of what the query names. */
  load: (query: Q & Paging) => Observable<PageReply<T, M>>;
  /** What the screen asks for just now. Read once for all pages, when the first of them is asked. */
  query?: () => Q;
  pageSize?: number;
  /** Hears of each page that the list takes in. */
  taken?: (page: Page<T, M>, pageIndex: number) => void;
  /** Rows that were there before stay when the backend refuses a first page; without this the list is then empty. */
  keepsWhenRefused?: boolean;
}

/** Rows of an earlier query stay this long on screen while the newer ones are on their way, in milliseconds. */
const shortWait = 400;

const idOf = (row: unknown) => (row as { id?: unknown } | null)?.id;

/** Those that do not stand among the others already. Rows without an ID are all different. */
function besides<T>(rows: T[], others: T[]): T[] {
  const known = new Set(others.map(idOf));
  return rows.filter((row) => idOf(row) === undefined || !known.has(idOf(row)));
}

/** What came on top while the pages were read moves rows to the next one, where they stand again. */
function together<T, M>(pages: PageReply<T, M>[]): PageReply<T, M> {
  return pages.reduce((all, page) => {
    if (typeof all === 'string' || typeof page === 'string') return typeof all === 'string' ? all : page;
    return { ...all, rows: [...all.rows, ...besides(page.rows, all.rows)], total: Math.max(all.total, page.total) };
  });
}

/** How the rows came about; an empty list tells it to the user. */
export type Cause = '' | 'filter' | 'search';

/**
 * A list that the backend gives page by page; a screen holds one for each list that it shows, and `app-list-end` stands
 * below its rows. The newest load wins, further pages belong to the query of the first, and a failed page is asked for again.
 */
export class PagedList<T, Q extends object = object, M = unknown> {
  rows: T[] = [];
  total = 0;
  /** The last page that is shown; 0 before there is one. */
  pageIndex = 0;
  cause: Cause = '';
  /** The last load was lost on its way: what is missing can be asked for again. */
  failed = false;
  /** A first page has been answered since the rows were last taken away: only now can the list be called empty. */
  answered = false;
  /** Tells that other rows come: they are shown from the top. */
  readonly renewed = new Subject<void>();
  /** Tells that a load has been answered or lost. */
  readonly settled = new Subject<void>();
  readonly pageSize: number;
  /** The numbers of the first and the last row that the user sees; `appLiveRows` tells them. */
  inView: () => [from: number, to: number] | undefined = () => undefined;

  /** The page that was asked for last. */
  private asked = 0;
  private query = {} as Q;
  private loading?: Subscription;
  /** The rows that are shown answer an earlier query. */
  private outdated = false;

  constructor(private readonly source: ListSource<T, Q, M>) {
    this.pageSize = source.pageSize ?? 15;
  }

  get isLoading(): boolean {
    return this.loading?.closed === false;
  }

  /** Rows are on their way that will stand below those that are shown. */
  get isGrowing(): boolean {
    return this.isLoading && (this.asked > 1 || !this.rows.length);
  }

  get hasNext(): boolean {
    return this.pageSize > 0 && this.rows.length < this.total;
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
  reload(): Promise<void> {
    this.query = this.readQuery();
    return this.load(1);
  }

  /** The same again, as far as it is shown: the user stays where he has scrolled to. */
  refresh(): Promise<void> {
    this.query = this.readQuery();
    return this.load(1, this.pageIndex || 1);
  }

  /**
   * The newest rows, and those below them as far as the user reads: he stays where he is, however many come on top. What he has
   * asked for himself comes first. Tells whether they came.
   */
  async follow(): Promise<boolean> {
    if (this.isLoading && this.asked === 1) await firstValueFrom(this.settled);
    this.stop();
    this.failed = false;
    this.query = this.readQuery();
    const [from, to] = this.inView() ?? [0, this.rows.length - this.pageSize];
    return new Promise((resolve) => {
      this.loading = this.readDown(to, this.total, from > 0)
        .pipe(finalize(() => resolve(!this.failed)))
        .subscribe({
          next: (reply) => this.take(reply, 1, this.asked),
          error: () => this.take('failed', 1),
        });
    });
  }

  more(): Promise<void> {
    return this.isLoading || !this.hasNext ? Promise.resolve() : this.load(this.pageIndex + 1);
  }

  /** Asks again for what the network lost. */
  retry(): Promise<void> {
    if (this.outdated || !this.rows.length) return this.reload();
    return this.asked > 1 ? this.more() : this.refresh();
  }

  clear(): void {
    this.stop();
    this.empty();
    this.failed = false;
  }

  /** Takes rows away that are no more, as after their deletion. */
  remove(isGone: (row: T) => boolean): void {
    const left = this.rows.filter((row) => !isGone(row));
    this.total -= this.rows.length - left.length;
    this.rows = left;
  }

  stop(): void {
    this.loading?.unsubscribe();
  }

  private readQuery(): Q {
    return structuredClone(this.source.query?.() ?? ({} as Q));
  }

  /** All pages down to that after a row, at once: together they take no longer than one. */
  private readDown(row: number, total: number, isRead: boolean): Observable<PageReply<T, M>> {
    this.asked = Math.max(1, Math.ceil(Math.min(row + this.pageSize, total) / this.pageSize));
    const pages = Array.from({ length: this.asked }, (_, index) =>
      this.source.load({ ...this.query, pageIndex: index + 1, pageSize: this.pageSize }).pipe(take(1)),
    );
    return forkJoin(pages).pipe(
      switchMap((replies) => {
        const page = together(replies);
        if (typeof page === 'string' || !isRead || page.total <= total) return of(page);
        const moved = row + page.total - total;
        return moved > page.rows.length ? this.readDown(moved, page.total, isRead) : of(page);
      }),
    );
  }

  /** Several pages are asked for as one. */
  private load(pageIndex: number, pages = 1): Promise<void> {
    this.stop();
    this.failed = false;
    this.asked = pageIndex;
    return new Promise((resolve) => {
      this.loading = this.source
        .load({ ...this.query, pageIndex, pageSize: this.pageSize * pages })
        .pipe(take(1), finalize(resolve))
        .subscribe({
          next: (reply) => this.take(reply, pageIndex, pages),
          error: () => this.take('failed', pageIndex),
        });
    });
  }

  private take(reply: PageReply<T, M>, pageIndex: number, pages = 1): void {
    if (typeof reply === 'string') this.miss(reply, pageIndex);
    else this.show(reply, pageIndex, pages);
    this.settled.next();
  }

  private show(page: Page<T, M>, pageIndex: number, pages: number): void {
    this.rows = pageIndex === 1 ? page.rows : [...this.rows, ...besides(page.rows, this.rows)];
    // A page without rows is the last, whatever the total says.
    this.total = page.rows.length ? Math.max(page.total, this.rows.length) : this.rows.length;
    this.pageIndex = pageIndex + pages - 1;
    this.answered = true;
    this.outdated = false;
    this.source.taken?.(page, pageIndex);
  }

  private miss(reply: 'refused' | 'failed', pageIndex: number): void {
    this.failed = reply === 'failed' || pageIndex > 1;
    if (pageIndex > 1) return;
    this.answered = reply === 'refused';
    const keeps = reply === 'failed' ? !this.outdated : this.source.keepsWhenRefused;
    if (keeps && this.rows.length) return;
    const { answered } = this;
    this.empty();
    this.answered = answered;
  }

  private empty(): void {
    this.rows = [];
    this.total = 0;
    this.pageIndex = 0;
    this.answered = false;
    this.outdated = false;
  }
}
