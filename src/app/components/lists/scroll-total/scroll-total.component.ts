import { DestroyRef, ChangeDetectorRef, Component, ElementRef, Input, NgZone, OnDestroy, inject } from '@angular/core';
import { countRowsAbove, estimateRow } from './row-at-top';
import { ScrollConfig } from './scroll-config';

const shownFrom = 300;
const backToTopTime = 500;
/** The button is hidden this long after the last scroll, in ms, so that it doesn't cover the rows. */
const restsAfter = 1500;

/** Shows the number of the current row in a long list, and a button that scrolls to the top. */
@Component({
  selector: 'app-scroll-total',
  templateUrl: 'scroll-total.component.html',
  styleUrl: 'scroll-total.component.scss',
  standalone: false,
})
export class ScrollTotalComponent implements OnDestroy {
  @Input() total = 0;
  /** Element that contains the rows. Only needed if they have different heights. */
  @Input() list?: Element | ElementRef<Element>;
  current = 0;
  hidden = true;
  bottom = '1rem';
  right = '1rem';

  private scrollConfig: ScrollConfig = { itemHeight: 0 };
  private scroller?: HTMLElement;
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly destroyed = inject(DestroyRef);
  private readonly zone = inject(NgZone);
  private readonly changes = inject(ChangeDetectorRef);
  private resting?: ReturnType<typeof setTimeout>;
  private readonly onScroll = () => {
    this.handleScroll(this.scroller?.scrollTop ?? 0);
    clearTimeout(this.resting);
    this.host.classList.remove('resting');
    this.resting = setTimeout(() => this.host.classList.add('resting'), restsAfter);
  };

  @Input() set config(config: ScrollConfig) {
    const isNew = config.content !== this.scrollConfig.content;
    this.scrollConfig = config;
    this.bottom = config.bottom ?? this.bottom;
    this.right = config.right ?? this.right;
    if (isNew) void this.follow();
  }

  get isKnown(): boolean {
    return this.total < Infinity;
  }

  ngOnDestroy(): void {
    clearTimeout(this.resting);
    this.scroller?.removeEventListener('scroll', this.onScroll);
  }

  handleScroll(top: number): void {
    const before = `${this.hidden} ${this.current}`;
    const row = this.rowAt(top);
    // The list may begin further down, so there may be no row yet at this position.
    this.hidden = top < shownFrom || (!row && !!this.list);
    this.current = Math.min(row || this.current, this.total);
    if (before !== `${this.hidden} ${this.current}`) this.changes.detectChanges();
  }

  toTop(): void {
    void this.scrollConfig.content?.scrollToTop(backToTopTime);
  }

  /** Number of the row at the top of the screen, or of the lowest visible row at the end of the list. */
  private rowAt(top: number): number {
    const { clientHeight = 0, scrollHeight = Infinity } = this.scroller ?? {};
    const below = top + clientHeight >= scrollHeight - 1 ? clientHeight : 0;
    const rows = this.list instanceof ElementRef ? this.list.nativeElement.children : this.list?.children;
    if (!rows || !this.scroller) return estimateRow(top + below, this.scrollConfig.itemHeight);
    return countRowsAbove(rows, this.scroller.getBoundingClientRect().top + below);
  }

  /** Listens outside the Angular zone, because scroll events would check the whole screen for changes many times a second. */
  private async follow(): Promise<void> {
    this.scroller?.removeEventListener('scroll', this.onScroll);
    this.scroller = await this.scrollConfig.content?.getScrollElement();
    if (this.destroyed.destroyed) return;
    this.zone.runOutsideAngular(() => this.scroller?.addEventListener('scroll', this.onScroll, { passive: true }));
    this.host.closest('.ion-page')?.addEventListener('ionViewWillLeave', () => this.hide());
  }

  /** Hides the button at once. Otherwise it would stay visible during the transition to the next screen. */
  private hide(): void {
    this.hidden = true;
    this.changes.detectChanges();
  }
}
