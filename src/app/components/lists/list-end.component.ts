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
/** A list of whatever rows. */
type AnyList = Pick<PagedList<unknown>, Shown>;

/** Further rows are asked for this many pixels before the end comes into view. */
const ahead = '200px';

/**
 * Stands below the rows of a list, in the same content area: says that rows are on their way, that there are none or that
 * they did not come, and asks for more as their end comes near, until the screen is filled.
 */
@Component({
  selector: 'app-list-end',
  templateUrl: 'list-end.component.html',
  styleUrl: 'list-end.component.scss',
  host: { '[class.stale]': 'list.isStale && !isToldStale', '[class.refreshing]': 'list.isRefreshing' },
  standalone: false,
})
export class ListEndComponent implements OnInit {
  @Input({ required: true }) list!: AnyList;
  /** What an empty list says; without it that depends on whether it was searched or filtered. */
  @Input() emptyText = '';
  /** What stands below the last of all rows. */
  @Input() endText = '';
  /** Where the list begins, when there is more above it than the screen has room for. */
  @Input() start?: HTMLElement;
  /** `app-live-state` says already that the rows are old. They are read anew without the user, once somebody can be reached. */
  @Input() isToldStale = false;
  /** What got lost is asked for again: more than the list may have been. */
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
    // On a busy phone several changes are told at once.
    const ask = (changes: IntersectionObserverEntry[]) => changes.at(-1)?.isIntersecting && void this.list.more();
    this.watcher = new IntersectionObserver(ask, { root, rootMargin: ahead });
    this.destroyed.onDestroy(() => this.watcher?.disconnect());
    this.look();
  }

  /** Watching anew tells at once whether the end is in view: rows that do not fill the screen can't be scrolled. */
  private look(): void {
    const { isStale, trouble } = this.list;
    // What is missing is asked for again by a tap, a scroll or a new connection, not on and on.
    if (trouble && !isStale) return;
    this.watcher?.unobserve(this.host);
    // Below old rows it sticks to the edge of the screen, in view wherever the user is.
    if (!isStale) this.watcher?.observe(this.host);
  }
}
