import { ChangeDetectorRef, Component, EventEmitter, Input, NgZone, OnDestroy, Output, inject } from '@angular/core';
import { IonContent } from '@ionic/angular';
import { Subscription, fromEvent, merge, takeUntil } from 'rxjs';

const refreshAfter = 55;
const furthest = 60;
const degreesPerPixel = 6;
const returnTime = 500;

/** Pull-to-refresh icon for screens whose header must not move while pulling, unlike with `app-pull-to-refresh`. */
@Component({
  selector: 'app-refresher',
  templateUrl: 'refresher.component.html',
  styleUrl: 'refresher.component.scss',
  host: { slot: 'fixed' },
  standalone: false,
})
export class RefresherComponent implements OnDestroy {
  @Output() readonly refresh = new EventEmitter<void>();
  refreshing = false;
  /** Whether the current pull has not triggered a refresh yet. */
  flag = true;
  distance = 0;
  isReturning = false;

  private startY = 0;
  private scroller?: HTMLElement;
  private pull?: Subscription;
  private returning?: ReturnType<typeof setTimeout>;
  private readonly zone = inject(NgZone);
  private readonly changes = inject(ChangeDetectorRef);
  private readonly begin = (event: TouchEvent) => this.start(event);

  @Input() set content(content: Pick<IonContent, 'getScrollElement'>) {
    void this.listen(content);
  }

  get transform(): string {
    return `translateY(${this.distance}px) rotate(${this.distance * degreesPerPixel}deg)`;
  }

  ngOnDestroy(): void {
    this.pull?.unsubscribe();
    clearTimeout(this.returning);
    this.scroller?.removeEventListener('touchstart', this.begin);
  }

  private async listen(content: Pick<IonContent, 'getScrollElement'>): Promise<void> {
    this.scroller = await content.getScrollElement();
    this.zone.runOutsideAngular(() => this.scroller?.addEventListener('touchstart', this.begin, { passive: true }));
  }

  private start({ touches, target }: TouchEvent): void {
    this.startY = touches[0].clientY;
    this.isReturning = false;
    // Listens on the touched element, because it gets all events of the touch even if the refresh removes it from the page.
    const lifted = merge(fromEvent(target!, 'touchend'), fromEvent(target!, 'touchcancel'));
    this.pull?.unsubscribe();
    this.pull = fromEvent<TouchEvent>(target!, 'touchmove', { passive: true })
      .pipe(takeUntil(lifted))
      .subscribe({ next: (event) => this.move(event.touches[0].clientY), complete: () => this.end() });
  }

  private move(y: number): void {
    // While the content is still scrolling up, the pull has not started.
    if ((this.scroller?.scrollTop ?? 0) > 0) this.startY = y;
    const distance = Math.min(y - this.startY, furthest);
    if (distance <= 0) return;
    this.refreshing = true;
    this.distance = distance;
    this.changes.detectChanges();
    if (distance > refreshAfter && this.flag) {
      this.flag = false;
      this.zone.run(() => this.refresh.emit());
    }
  }

  private end(): void {
    this.distance = 0;
    this.isReturning = true;
    this.changes.detectChanges();
    clearTimeout(this.returning);
    this.returning = setTimeout(() => {
      this.refreshing = false;
      this.flag = true;
      this.changes.detectChanges();
    }, returnTime);
  }
}
