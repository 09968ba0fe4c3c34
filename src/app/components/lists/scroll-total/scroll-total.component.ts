import { ChangeDetectorRef, Component, ElementRef, Input, NgZone, OnDestroy, inject } from '@angular/core';
import { countRowsAbove, estimateRow } from './row-at-top';
import { ScrollConfig } from './scroll-config';

const shownFrom = 300;
const backToTopTime = 500;
/** So long after the last scroll, in milliseconds, the user reads: nothing may lie over the rows then. */
const restsAfter = 1500;

/** How far a long list has been scrolled, and the way back to its top. It follows the content area of its `config` by itself. */
@Component({
  selector: 'app-scroll-total',
  templateUrl: 'scroll-total.component.html',
  styleUrl: 'scroll-total.component.scss',
  standalone: false,
})
export class ScrollTotalComponent implements OnDestroy {
  @Input() total = 0;
  /** The element whose children are the rows, for rows of different heights. */
  @Input() list?: Element | ElementRef<Element>;
  current = 0;
  hidden = true;
  bottom = '1rem';
  right = '1rem';

  private scrollConfig: ScrollConfig = { itemHeight: 0 };
  private scroller?: HTMLElement;
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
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

  ngOnDestroy(): void {
    clearTimeout(this.resting);
    this.scroller?.removeEventListener('scroll', this.onScroll);
  }

  handleScroll(top: number): void {
    const before = `${this.hidden} ${this.current}`;
    const row = this.rowAt(top);
    // Other things may stand above the rows.
    this.hidden = top < shownFrom || (!row && !!this.list);
    this.current = Math.min(row || this.current, this.total);
    if (before !== `${this.hidden} ${this.current}`) this.changes.detectChanges();
  }

  toTop(): void {
    void this.scrollConfig.content?.scrollToTop(backToTopTime);
  }

  /** The row at the top of the view. The last ones never get there: at the end the lowest in view counts. */
  private rowAt(top: number): number {
    const { clientHeight = 0, scrollHeight = Infinity } = this.scroller ?? {};
    const below = top + clientHeight >= scrollHeight - 1 ? clientHeight : 0;
    const rows = this.list instanceof ElementRef ? this.list.nativeElement.children : this.list?.children;
    if (!rows || !this.scroller) return estimateRow(top + below, this.scrollConfig.itemHeight);
    return countRowsAbove(rows, this.scroller.getBoundingClientRect().top + below);
  }

  /** Scrolling fires many times a second and mostly changes nothing here, so the rest of the screen is not checked for it. */
  private async follow(): Promise<void> {
    this.scroller?.removeEventListener('scroll', this.onScroll);
    this.scroller = await this.scrollConfig.content?.getScrollElement();
    this.zone.runOutsideAngular(() => this.scroller?.addEventListener('scroll', this.onScroll, { passive: true }));
    this.host.closest('.ion-page')?.addEventListener('ionViewWillLeave', () => this.hide());
  }

  /** The UI kit moves the content of a screen that is left, and this beside it would stay over the next one. */
  private hide(): void {
    this.hidden = true;
    this.changes.detectChanges();
  }
}
