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

/** Visibility of each series by name; false if the user has hidden it in the legend. */
export type Selected = Record<string, boolean>;

/** Configuration of the chart. A function is called again each time the user taps the legend. */
export type ChartOption = EChartsOption | ((selected: Selected) => EChartsOption);

const loadCharts = () => import('./echarts');

/** Loads the chart library in advance, for screens that will soon show a chart. */
export const prepareCharts = (): void => void loadCharts().catch(() => console.warn('The charts could not be loaded yet'));

/** Shows a chart that adapts to the size of this element. */
@Component({ selector: 'app-chart', template: '', styles: ':host { display: block }', standalone: false })
export class ChartComponent implements OnChanges {
  @Input() option?: ChartOption;
  /** Emits when the user taps a bar, point or slice. */
  @Output() readonly partTap = new EventEmitter<ECElementEvent>();
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly zone = inject(NgZone);
  private chart?: EChartsType;
  private selected: Selected = {};
  private isDestroyed = false;

  constructor() {
    // Waits until the element has a size, because charts can't be drawn in hidden elements.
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
