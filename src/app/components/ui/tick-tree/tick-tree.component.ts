import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  NgModule,
  NgZone,
  OnInit,
  computed,
  inject,
  input,
  signal,
} from '@angular/core';
import { IonContent } from '@ionic/angular';
import { TickTree } from './tick-tree';

/** The height of a row, in rem. */
const rowHeight = 4.4;
/** Rows are drawn a few screens at a time, and drawn anew after this many were scrolled by. */
const step = 16;
const drawn = 4 * step;

/** A tree of ticks, in an `ion-content` that scrolls it. However many rows it has, only those around the screen are drawn. */
@Component({
  selector: 'app-tick-tree',
  templateUrl: 'tick-tree.component.html',
  styleUrl: 'tick-tree.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  standalone: false,
})
export class TickTreeComponent<T> implements OnInit {
  readonly tree = input.required<TickTree<T>>();
  private readonly passed = signal(0);
  readonly rows = computed(() => {
    const rows = this.tree().rows();
    const above = Math.max(0, Math.min(this.passed() - step, rows.length - drawn));
    const shown = rows.slice(above, above + drawn);
    return { above, shown, below: rows.length - above - shown.length };
  });
  private readonly content = inject(IonContent);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly zone = inject(NgZone);
  private readonly destroyed = inject(DestroyRef);

  async ngOnInit(): Promise<void> {
    const scroller = await this.content.getScrollElement();
    const look = () => {
      const height = this.host.offsetHeight / this.tree().rows().length;
      const above = scroller.getBoundingClientRect().top - this.host.getBoundingClientRect().top;
      this.passed.set(Math.floor(Math.max(above, 0) / height / step) * step || 0);
    };
    this.zone.runOutsideAngular(() => scroller.addEventListener('scroll', look, { passive: true }));
    this.destroyed.onDestroy(() => scroller.removeEventListener('scroll', look));
  }

  height(rows: number): string {
    return `${rows * rowHeight}rem`;
  }

  indent(level: number): string {
    return `calc(${level} * var(--space-5))`;
  }
}

@NgModule({ declarations: [TickTreeComponent], exports: [TickTreeComponent] })
export class TickTreeModule {}
