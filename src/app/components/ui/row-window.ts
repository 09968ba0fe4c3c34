import { DestroyRef, ElementRef, NgZone, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular';

/** Rows are drawn anew after so much was scrolled by, in rem, which is about half a screen. */
const stride = 35;

/**
 * Many rows of one height, of which only those around the screen are drawn. Made among the fields of a component in an
 * `ion-content` that shows nothing else: rows, with a space of the right height above and below them.
 */
export class RowWindow<T> {
  readonly view = computed(() => {
    const rows = this.rows();
    // Those on the screen, with half a screen above them and at least as much below.
    const drawn = 5 * this.step;
    const above = Math.max(0, Math.min(this.passed() - this.step, rows.length - drawn));
    const shown = rows.slice(above, above + drawn);
    return { above, shown, below: rows.length - above - shown.length };
  });
  private readonly passed = signal(0);
  private readonly step: number;
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly zone = inject(NgZone);
  private readonly destroyed = inject(DestroyRef);

  /** The height of a row is in rem. */
  constructor(
    private readonly rows: () => readonly T[],
    private readonly rowHeight: number,
  ) {
    this.step = Math.ceil(stride / rowHeight);
    void this.watch(inject(IonContent));
  }

  height(rows: number): string {
    return `${rows * this.rowHeight}rem`;
  }

  private async watch(content: IonContent): Promise<void> {
    const scroller = await content.getScrollElement();
    const look = () => {
      const height = this.host.offsetHeight / this.rows().length;
      const above = scroller.getBoundingClientRect().top - this.host.getBoundingClientRect().top;
      this.passed.set(Math.floor(Math.max(above, 0) / height / this.step) * this.step || 0);
    };
    this.zone.runOutsideAngular(() => scroller.addEventListener('scroll', look, { passive: true }));
    this.destroyed.onDestroy(() => scroller.removeEventListener('scroll', look));
  }
}
