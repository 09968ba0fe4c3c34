import { Component, DestroyRef, ElementRef, EventEmitter, Input, OnInit, Output, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular';
import { PagedList } from './paged-list';

type Shown =
  | 'rows'
  | 'answered'
  | 'cause'
  | 'hasNext'
  | 'isGrowing'
  | 'isLoading'
  | 'isRefreshing'
  | 'isStale'
  | 'more'
  | 'renewed'
  | 'retry'
  | 'settled'
  | 'trouble';
type AnyList = Pick<PagedList<unknown>, Shown>;

/** The next page is loaded this many pixels before the end of the list becomes visible. */
const ahead = '200px';

/**
 * Goes below the rows of a `PagedList`, in the same `ion-content`. Loads the next page when the user scrolls near the end, and
 * shows whether the list is loading, empty or could not be loaded.
 */
@Component({
  selector: 'app-list-end',
  templateUrl: 'list-end.component.html',
  styleUrl: 'list-end.component.scss',
  host: { '[class.stale]': 'list.isStale && !hasLiveState', '[class.refreshing]': 'list.isRefreshing' },
  standalone: false,
})
export class ListEndComponent implements OnInit {
  @Input({ required: true }) list!: AnyList;
  /** Text for an empty list; by default it depends on whether the list was searched or filtered. */
  @Input() emptyText = '';
  /** Text next to the spinner while rows are being loaded. */
  @Input() loadingText = '';
  /** Text below the last row of the last page. */
  @Input() endText = '';
  /** First element of the list, if there is other content above it. New search results are scrolled to this element. */
  @Input() start?: HTMLElement;
  /** If true, this component does not show that the rows are outdated, because `app-live-state` shows it. */
  @Input() hasLiveState = false;
  /** Emits when the list is retried, for screens that must also reload other data. */
  @Output() readonly again = new EventEmitter<void>();

  private readonly content = inject(IonContent);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly destroyed = inject(DestroyRef);
  private watcher?: IntersectionObserver;

  ngOnInit(): void {
    const untilLeft = takeUntilDestroyed<void>(this.destroyed);
    this.list.renewed.pipe(untilLeft).subscribe(() => void this.showStart());
    this.list.settled.pipe(untilLeft).subscribe(() => this.look());
    void this.watch();
  }

  retry(): void {
    void this.list.retry();
    this.again.emit();
  }

  /** Scrolls to the first row. After a filter the page only scrolls up, so that the charts above the list stay visible. */
  async showStart(): Promise<void> {
    if (!this.start) return this.content.scrollToTop();
    const scrolled = await this.content.getScrollElement();
    const above = this.start.getBoundingClientRect().top - scrolled.getBoundingClientRect().top;
    if (above < 0 || this.list.cause === 'search') await this.content.scrollToPoint(0, scrolled.scrollTop + above);
  }

  private async watch(): Promise<void> {
    const root = await this.content.getScrollElement();
    if (this.destroyed.destroyed) return;
    // The observer can report several changes at once; only the last one counts.
    const ask = (changes: IntersectionObserverEntry[]) => changes.at(-1)?.isIntersecting && void this.list.more();
    this.watcher = new IntersectionObserver(ask, { root, rootMargin: ahead });
    this.destroyed.onDestroy(() => this.watcher?.disconnect());
    this.look();
  }

  /**
   * Restarts the observer. It then reports immediately if the end is visible, so that rows are loaded until the screen is full.
   */
  private look(): void {
    const { isStale, trouble } = this.list;
    // After an error, the next page is only loaded when the user taps or scrolls, or when the connection is back.
    if (trouble && !isStale) return;
    this.watcher?.unobserve(this.host);
    // The message for outdated rows is always visible, so it must not load the next page.
    if (!isStale) this.watcher?.observe(this.host);
  }
}
