import {
  Component,
  DestroyRef,
  ElementRef,
  EventEmitter,
  Input,
  NgModule,
  NgZone,
  OnChanges,
  Output,
  inject,
} from '@angular/core';
import type { ECElementEvent, EChartsOption, EChartsType } from 'echarts';

/** Which names of the legend the user has hidden (false) or shown again. */
export type Selected = Record<string, boolean>;

/** What is drawn. Where it depends on what the user hides in the legend, it is made anew at each of his taps there. */
export type ChartOption = EChartsOption | ((selected: Selected) => EChartsOption);

const loadCharts = () => import('./echarts');

/** A screen that will show a chart, or leads to one, can have the library come while the user still looks at other things. */
export const prepareCharts = (): void => void loadCharts().catch(() => console.warn('The charts could not be loaded yet'));

/** Draws a chart in the box that the screen gives it, and keeps it fitted to that box. */
@Component({ selector: 'app-chart', template: '', styles: ':host { display: block }', standalone: false })
export class ChartComponent implements OnChanges {
  @Input() option?: ChartOption;
  /** A bar, point or slice was tapped. */
  @Output() readonly partTap = new EventEmitter<ECElementEvent>();
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly zone = inject(NgZone);
  private chart?: EChartsType;
  private selected: Selected = {};
  private isDestroyed = false;

  constructor() {
    // A box on a hidden slide has no size yet, and nothing can be drawn in it.
    const sizes = new ResizeObserver(() => (this.chart ? this.chart.resize() : void this.create()));
    this.zone.runOutsideAngular(() => sizes.observe(this.host));
    inject(DestroyRef).onDestroy(() => {
      this.isDestroyed = true;
      sizes.disconnect();
      this.chart?.dispose();
    });
  }

  ngOnChanges(): void {
    this.draw();
  }

  private async create(): Promise<void> {
    const { init } = await loadCharts();
    if (this.chart || this.isDestroyed || !this.host.clientWidth || !this.host.clientHeight) return;
    this.chart = init(this.host);
    this.chart.on('click', (part) => this.zone.run(() => this.partTap.emit(part)));
    this.chart.on('legendselectchanged', (change) => {
      this.selected = (change as { selected: Selected }).selected;
      if (typeof this.option === 'function') this.draw();
    });
    this.draw();
  }

  private draw(): void {
    const option = typeof this.option === 'function' ? this.option(this.selected) : this.option;
    if (!option) return;
    const { fontFamily } = getComputedStyle(this.host);
    const legend = option.legend && { selected: this.selected, ...option.legend };
    this.zone.runOutsideAngular(() => this.chart?.setOption({ textStyle: { fontFamily }, ...option, legend }, true));
  }
}

@NgModule({ declarations: [ChartComponent], exports: [ChartComponent] })
export class ChartModule {}
