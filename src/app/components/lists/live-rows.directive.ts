import { ChangeDetectorRef, DestroyRef, Directive, ElementRef, Input, OnChanges, OnInit, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular';
import { BehaviorSubject, filter, take } from 'rxjs';
import { PagedList } from './paged-list';
import { countRowsAbove } from './scroll-total/row-at-top';

/** A row, and where it stood among all that can be scrolled. */
interface Held {
  row: Element;
  top: number;
}

/** In milliseconds: whoever taps so soon after rows have moved has not seen it yet. */
const reaction = 300;
/** The click comes so much later than the end of the touch that it belongs to, at most. */
const clickDelay = 100;

/** Lies around the rows of a list that changes while it is read: the user goes on where he is, whatever comes on top. */
@Directive({
  selector: '[appLiveRows]',
  host: {
    '(pointerdown)': 'touch()',
    '(window:pointerup)': 'release()',
    '(window:pointercancel)': 'scroll()',
  },
  standalone: false,
})
export class LiveRowsDirective implements OnChanges, OnInit {
  @Input({ required: true, alias: 'appLiveRows' }) list!: Pick<PagedList<unknown>, 'atRest' | 'inView' | 'renewed' | 'settled'>;
  /** The user ticks rows: they stay where they are also at the top, where else newer ones are to be seen. */
  @Input() isTicking = false;
  /** Where he saw the newest before he began to tick, unless he has scrolled since. */
  private watchedAt?: number;
  private readonly isTouched = new BehaviorSubject(false);
  /** Other rows are on their way, to be seen from the top. */
  private isRenewed = false;
  private releasing?: ReturnType<typeof setTimeout>;
  private scroller?: HTMLElement;
  /** What the user had before him when he left the screen for another. */
  private left: Held[] = [];
  /** What he had before him until newer rows moved it down. */
  private seen = { rows: [] as Held[], scrollTop: 0, time: 0 };
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly content = inject(IonContent);
  private readonly screen = inject(ChangeDetectorRef);
  private readonly destroyed = inject(DestroyRef);

  ngOnChanges(): void {
    if (this.isTicking) this.watchedAt = this.isAtTop ? this.scrollTop : undefined;
    else if (this.watchedAt !== undefined) this.scroller!.scrollTop = this.watchedAt;
  }

  async ngOnInit(): Promise<void> {
    this.list.inView = () => {
      const view = this.findView();
      // Rows that are ticked are not lost below newer ones, however many these are.
      return view && this.isTicking ? [Math.max(1, view[0]), view[1]] : view;
    };
    this.list.atRest = this.isTouched.pipe(
      filter((isTouched) => !isTouched),
      take(1),
    );
    this.list.renewed.pipe(takeUntilDestroyed(this.destroyed)).subscribe(() => (this.isRenewed = true));
    this.list.settled.pipe(takeUntilDestroyed(this.destroyed)).subscribe(() => this.settle());
    this.host.addEventListener('click', (tap) => this.aim(tap), { capture: true });
    const page = this.host.closest('.ion-page');
    page?.addEventListener('ionViewWillLeave', () => (this.left = this.hold()));
    page?.addEventListener('ionViewWillEnter', () => this.putBack(this.left));
    this.scroller = await this.content.getScrollElement();
  }

  /** The finger may be back before the click of its last touch has come. */
  protected touch(): void {
    clearTimeout(this.releasing);
    this.isTouched.next(true);
  }

  protected release(): void {
    if (this.isTouched.value) this.releasing = setTimeout(() => this.isTouched.next(false), clickDelay);
  }

  /** The browser takes a finger that scrolls for itself. */
  protected scroll(): void {
    this.watchedAt = undefined;
    this.release();
  }

  private settle(): void {
    const held = this.isRenewed ? [] : this.hold();
    this.isRenewed = false;
    const { scrollTop } = this;
    const before = this.rowsInView();
    const time = performance.now();
    if (!held.length) this.showTop();
    // The next reading asks for what is in view, and may begin before the screen is checked.
    this.screen.detectChanges();
    // Most browsers have done it by themselves, except where they have kept what is above the rows.
    this.putBack(held, this.scrollTop - scrollTop);
    // Where rows are gone, those below them move up whatever is held.
    const rows = before.map(({ row, top }) => ({ row, top: top + this.scrollTop - scrollTop }));
    if (rows.some(({ row, top }) => this.topOf(row) !== top)) this.seen = { rows, scrollTop: this.scrollTop, time };
  }

  /** Newer rows are to be seen. Below charts browsers would keep the old ones in view, until they have painted. */
  private showTop(): void {
    this.scroller?.style.setProperty('overflow-anchor', 'none');
    requestAnimationFrame(() => setTimeout(() => this.scroller?.style.removeProperty('overflow-anchor')));
  }

  /** A tap is meant for the row that the user saw there, where rows are buttons. */
  private aim(tap: MouseEvent): void {
    const { rows, scrollTop, time } = this.seen;
    if (!tap.isTrusted || tap.timeStamp > time + reaction || this.scrollTop !== scrollTop) return;
    const { row } = rows.filter(({ top }) => top <= tap.clientY + scrollTop).at(-1) ?? {};
    if (!(row instanceof HTMLButtonElement) || row.contains(tap.target as Node)) return;
    tap.stopPropagation();
    tap.preventDefault();
    if (row.isConnected) row.click();
  }

  /** The numbers of the first and the last row in view; nothing while the screen is hidden. */
  private findView(): [from: number, to: number] | undefined {
    if (!this.scroller?.offsetParent) return undefined;
    const { top, bottom } = this.scroller.getBoundingClientRect();
    return [countRowsAbove(this.host.children, top), countRowsAbove(this.host.children, bottom)];
  }

  /** The rows in view, unless the first of all is among them: then newer ones are to be seen. */
  private hold(): Held[] {
    return this.isAtTop && !this.isTicking ? [] : this.rowsInView();
  }

  private get isAtTop(): boolean {
    return this.rowsInView()[0]?.row === this.host.firstElementChild;
  }

  private rowsInView(): Held[] {
    const rows = Array.from(this.host.children).slice(...(this.findView() ?? [0, 0]));
    return rows.map((row) => ({ row, top: this.topOf(row) }));
  }

  private putBack(held: Held[], byBrowser = 0): void {
    const [kept] = held.filter(({ row }) => row.isConnected);
    const moved = kept && this.topOf(kept.row) - kept.top - byBrowser;
    // Meanwhile the user may have scrolled on, or up to the newest.
    if (moved && (this.isTicking || this.scrollTop)) this.scroller!.scrollTop += moved;
  }

  private get scrollTop(): number {
    return this.scroller?.scrollTop ?? 0;
  }

  private topOf(row: Element): number {
    return row.getBoundingClientRect().top + this.scrollTop;
  }
}
