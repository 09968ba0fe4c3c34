import { AfterContentChecked, ChangeDetectionStrategy, Component, DestroyRef, ElementRef, NgModule, NgZone } from '@angular/core';
import { computed, inject, input, signal } from '@angular/core';
import { IonContent } from '@ionic/angular';

/** Rows to render before their heights are known. */
const atFirst = { from: 0, to: 12 };
/** Rows are rendered up to this many screen heights above and below the visible area. */
const margin = 0.75;

/**
 * Virtual scrolling for a long list in an `ion-content`; rows may have different heights. The parent passes all `rows` and
 * renders only those in `drawn`, with `@for` inside this element. Padding replaces the other rows.
 */
@Component({
  selector: 'app-long-list',
  template: '<ng-content />',
  styles: ':host { display: flow-root }',
  host: { '[style.padding-top.px]': 'place().above', '[style.padding-bottom.px]': 'place().below' },
  changeDetection: ChangeDetectionStrategy.OnPush,
  standalone: false,
})
export class LongListComponent<T> implements AfterContentChecked {
  readonly rows = input.required<readonly T[]>();
  readonly drawn = computed(() => this.rows().slice(this.range().from, this.range().to));
  /** Index of the first rendered row. */
  readonly first = computed(() => this.range().from);
  protected readonly place = computed(() => {
    const { from, to } = this.range();
    return { above: this.heightOf(0, from), below: this.heightOf(to, this.rows().length) };
  });
  private readonly around = signal(atFirst);
  /** Range of rendered rows. If the list got shorter, its last rows. */
  private readonly range = computed(() => {
    const { from, to } = this.around();
    const { length } = this.rows();
    return { from: Math.max(0, Math.min(from, length - (to - from))), to: Math.min(to, length) };
  });

  /** Height of each row that was rendered, with its margin, in pixels. */
  private readonly heights: number[] = [];
  /** Average height of the first rendered rows. Never changes, because the list would jump otherwise. */
  private typicalHeight?: number;
  /** Index of the first row that is in the DOM. */
  private firstInside = 0;
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    void this.watch(inject(IonContent), inject(NgZone), inject(DestroyRef));
  }

  ngAfterContentChecked(): void {
    this.firstInside = this.first();
  }

  /** Listens outside the Angular zone, so that scrolling does not check the whole app for changes. */
  private async watch(content: IonContent, zone: NgZone, destroyed: DestroyRef): Promise<void> {
    const scroller = await content.getScrollElement();
    if (destroyed.destroyed) return;
    const look = () => this.look(scroller);
    // Also reports when a list becomes visible again after its tab was hidden.
    const sizes = zone.runOutsideAngular(() => new ResizeObserver(look));
    sizes.observe(this.host);
    zone.runOutsideAngular(() => scroller.addEventListener('scroll', look, { passive: true }));
    destroyed.onDestroy(() => {
      sizes.disconnect();
      scroller.removeEventListener('scroll', look);
    });
  }

  private look(scroller: HTMLElement): void {
    if (!this.host.offsetParent) return;
    this.measure();
    const room = scroller.clientHeight;
    const passed = scroller.getBoundingClientRect().top - this.host.getBoundingClientRect().top;
    const from = this.rowAt(passed - margin * room);
    const to = this.rowAt(passed + (1 + margin) * room) + 1;
    const { around } = this;
    if (from !== around().from || to !== around().to) around.set({ from, to });
  }

  private measure(): void {
    const tops = Array.from(this.host.children, (row) => row.getBoundingClientRect().top);
    for (let index = 1; index < tops.length; index++) this.heights[this.firstInside + index - 1] = tops[index] - tops[index - 1];
    if (tops.length > 1) this.typicalHeight ??= (tops[tops.length - 1] - tops[0]) / (tops.length - 1);
  }

  private rowAt(distance: number): number {
    let row = 0;
    for (let left = distance; row < this.rows().length && (left -= this.heightOfRow(row)) > 0;) row++;
    return row;
  }

  private heightOf(from: number, to: number): number {
    let height = 0;
    for (let row = from; row < to; row++) height += this.heightOfRow(row);
    return height;
  }

  private heightOfRow(row: number): number {
    return this.heights[row] ?? this.typicalHeight ?? 100;
  }
}

@NgModule({ declarations: [LongListComponent], exports: [LongListComponent] })
export class LongListModule {}
