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
  /** The user ticks rows: they stay where they are also at the top, where else newer ones are to be seen. */
  @Input() isTicking = false;
  /** Number of rows that were added at the top while the user was further down, and to which he has not scrolled yet. */
  readonly unseen = signal(0);
  /** Where he saw the newest until others came above those that he ticks, unless he has scrolled since. */
  private watchedAt?: number;
  /** A finger lies on the rows, or the screen is hidden: they stay as they are. */
  private readonly isTouched = new BehaviorSubject(false);
  /** Other rows are on their way, to be seen from the top. */
  private isRenewed = false;
  private releasing?: ReturnType<typeof setTimeout>;
  private scroller?: HTMLElement;
  /** What was in view when the user left the screen for another. */
  private left?: [from: number, to: number];
  /** What he had before him until it moved. */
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
    this.scroller = await this.content.getScrollElement();
    const look = () => this.unseen.update((count) => count && Math.min(count, this.findView()?.[0] ?? count));
    this.zone.runOutsideAngular(() => this.scroller!.addEventListener('scroll', look, { passive: true }));
    // The UI kit marks the page only now.
    const page = this.host.closest('.ion-page');
    page?.addEventListener('ionViewDidLeave', () => {
      this.left = this.findView();
      this.touch();
    });
    page?.addEventListener('ionViewWillEnter', () => this.release());
  }

  /** The finger may be back before the click of its last touch has come. */
  protected touch(): void {
    clearTimeout(this.releasing);
    this.isTouched.next(true);
  }

  protected release(): void {
    if (this.isTouched.value && this.scroller?.offsetParent)
      this.releasing = setTimeout(() => this.isTouched.next(false), clickDelay);
  }

  /** The browser takes a finger that scrolls for itself, and keeps what is in view from then on. */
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
    // Browsers keep what is in view by themselves. At the top that is what stands above the rows, or one that is to give way.
    this.letBrowserKeep(isHeld && !isAtTop);
    // The next reading asks for what is in view, and may begin before the screen is checked.
    this.screen.detectChanges();
    const newest = known.find((row) => row.isConnected);
    this.unseen.set(isHeld && newest ? Array.from(this.host.children).indexOf(newest) : 0);
    const kept = before.find(({ row }) => row.isConnected);
    const moved = isHeld && kept ? this.topOf(kept.row) - kept.top - (this.scrollTop - scrollTop) : 0;
    if (Math.abs(moved) >= 1) this.scroller!.scrollTop += moved;
    // Rows above that are painted for the first time may have another height than was thought.
    if (isHeld) this.letBrowserKeep(true);
    // Where rows are gone, those below them move up whatever is held.
    const rows = before.map(({ row, top }) => ({ row, top: top + this.scrollTop - scrollTop }));
    if (rows.some(({ row, top }) => this.topOf(row) !== top)) this.seen = { rows, scrollTop: this.scrollTop, time };
  }

  private letBrowserKeep(isKept: boolean): void {
    this.scroller?.style.setProperty('overflow-anchor', isKept ? '' : 'none');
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

  /** The numbers of the first and the last row in view. */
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
