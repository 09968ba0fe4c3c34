import {
  ChangeDetectorRef,
  DestroyRef,
  Directive,
  ElementRef,
  Input,
  NgZone,
  OnChanges,
  OnInit,
  inject,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular';
import { BehaviorSubject, filter, take } from 'rxjs';
import { PagedList } from './paged-list';
import { countRowsAbove } from './scroll-total/row-at-top';

/** A row and its distance from the top of the scrolled content. */
interface Held {
  row: Element;
  top: number;
}

/** Within this time (in ms) after rows moved, a tap is meant for the row that was there before. */
const reaction = 300;
/** Maximum time between the end of a touch and its click event, in ms. */
const clickDelay = 100;

/** Goes around the rows of a list that is updated live. Keeps the scroll position when new rows are inserted above. */
@Directive({
  selector: '[appLiveRows]',
  exportAs: 'liveRows',
  host: {
    '(pointerdown)': 'touch()',
    '(window:pointerup)': 'release()',
    '(window:pointercancel)': 'scroll()',
  },
  standalone: false,
})
export class LiveRowsDirective implements OnChanges, OnInit {
  @Input({ required: true, alias: 'appLiveRows' }) list!: Pick<PagedList<unknown>, 'atRest' | 'inView' | 'renewed' | 'settled'>;
  /** Whether the user is selecting rows. If so, new rows don't move them even at the top of the list. */
  @Input() isTicking = false;
  /** Number of rows that were inserted above the visible ones and that the user has not scrolled to yet. */
  readonly unseen = signal(0);
  /** Scroll position before rows were inserted above the ones being selected. Undefined once the user scrolls. */
  private watchedAt?: number;
  /** Whether the user touches the rows or the screen is hidden. Rows must not change then. */
  private readonly isTouched = new BehaviorSubject(false);
  /** Whether the list is loading the results of a new search or filter, which are shown from the top. */
  private isRenewed = false;
  private releasing?: ReturnType<typeof setTimeout>;
  private scroller?: HTMLElement;
  /** Indexes of the visible rows when the user left the screen. */
  private left?: [from: number, to: number];
  /** Positions of the visible rows before they last moved. */
  private seen = { rows: [] as Held[], scrollTop: 0, time: 0 };
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly content = inject(IonContent);
  private readonly screen = inject(ChangeDetectorRef);
  private readonly zone = inject(NgZone);
  private readonly destroyed = inject(DestroyRef);

  ngOnChanges(): void {
    if (this.watchedAt !== undefined) this.scroller!.scrollTop = this.watchedAt;
    this.watchedAt = undefined;
  }

  async ngOnInit(): Promise<void> {
    this.list.inView = () => {
      const view = this.findView();
      // Selected rows must stay loaded, however many new ones are inserted above, so the list is treated as scrolled.
      return view && this.isTicking ? [Math.max(1, view[0]), view[1]] : view;
    };
    this.list.atRest = this.isTouched.pipe(
      filter((isTouched) => !isTouched),
      take(1),
    );
    this.list.renewed.pipe(takeUntilDestroyed(this.destroyed)).subscribe(() => (this.isRenewed = true));
    this.list.settled.pipe(takeUntilDestroyed(this.destroyed)).subscribe(() => this.settle());
    this.host.addEventListener('click', (tap) => this.redirectTap(tap), { capture: true });
    this.scroller = await this.content.getScrollElement();
    const look = () => this.unseen.update((count) => count && Math.min(count, this.findView()?.[0] ?? count));
    this.zone.runOutsideAngular(() => this.scroller!.addEventListener('scroll', look, { passive: true }));
    // Ionic adds the class `ion-page` after this directive is created.
    const page = this.host.closest('.ion-page');
    page?.addEventListener('ionViewDidLeave', () => {
      this.left = this.findView();
      this.touch();
    });
    page?.addEventListener('ionViewWillEnter', () => this.release());
  }

  /** Pauses live updates while the user touches the rows. */
  protected touch(): void {
    clearTimeout(this.releasing);
    this.isTouched.next(true);
  }

  protected release(): void {
    if (this.isTouched.value && this.scroller?.offsetParent)
      this.releasing = setTimeout(() => this.isTouched.next(false), clickDelay);
  }

  /** Called on `pointercancel`, when the browser starts to scroll. From then on, the browser keeps the scroll position. */
  protected scroll(): void {
    this.watchedAt = undefined;
    this.letBrowserKeep(true);
    this.release();
  }

  private settle(): void {
    const { scrollTop } = this;
    const before = this.rowsInView();
    const time = performance.now();
    const known = Array.from(this.host.children).slice(this.unseen());
    const isAtTop = before[0]?.row === this.host.firstElementChild;
    if (isAtTop && this.isTicking) this.watchedAt ??= scrollTop;
    const isHeld = !this.isRenewed && (!isAtTop || this.isTicking);
    this.isRenewed = false;
    // Browsers adjust the scroll position themselves (`overflow-anchor`), but not correctly at the top of the list.
    this.letBrowserKeep(isHeld && !isAtTop);
    // Renders the new rows now, because their positions are measured below.
    this.screen.detectChanges();
    const newest = known.find((row) => row.isConnected);
    this.unseen.set(isHeld && newest ? Array.from(this.host.children).indexOf(newest) : 0);
    const kept = before.find(({ row }) => row.isConnected);
    const moved = isHeld && kept ? this.topOf(kept.row) - kept.top - (this.scrollTop - scrollTop) : 0;
    if (Math.abs(moved) >= 1) this.scroller!.scrollTop += moved;
    // Browsers estimate the height of rows that were never visible, and correct the scroll position when they are rendered.
    if (isHeld) this.letBrowserKeep(true);
    // Remembers the old positions if any row moved, for taps that come too soon.
    const rows = before.map(({ row, top }) => ({ row, top: top + this.scrollTop - scrollTop }));
    if (rows.some(({ row, top }) => this.topOf(row) !== top)) this.seen = { rows, scrollTop: this.scrollTop, time };
  }

  private letBrowserKeep(isKept: boolean): void {
    this.scroller?.style.setProperty('overflow-anchor', isKept ? '' : 'none');
  }

  /** Redirects a tap to the row that was at this position before the rows moved. */
  private redirectTap(tap: MouseEvent): void {
    const { rows, scrollTop, time } = this.seen;
    if (!tap.isTrusted || tap.timeStamp > time + reaction || this.scrollTop !== scrollTop) return;
    const { row } = rows.filter(({ top }) => top <= tap.clientY + scrollTop).at(-1) ?? {};
    if (!(row instanceof HTMLButtonElement) || row.contains(tap.target as Node)) return;
    tap.stopPropagation();
    tap.preventDefault();
    if (row.isConnected) row.click();
  }

  /** Returns the indexes of the first and last visible row. */
  private findView(): [from: number, to: number] | undefined {
    if (!this.scroller?.offsetParent) return this.left;
    const { top, bottom } = this.scroller.getBoundingClientRect();
    return [countRowsAbove(this.host.children, top), countRowsAbove(this.host.children, bottom)];
  }

  private rowsInView(): Held[] {
    const rows = Array.from(this.host.children).slice(...(this.findView() ?? [0, 0]));
    return rows.map((row) => ({ row, top: this.topOf(row) }));
  }

  private get scrollTop(): number {
    return this.scroller?.scrollTop ?? 0;
  }

  private topOf(row: Element): number {
    return row.getBoundingClientRect().top + this.scrollTop;
  }
}
