import { Component, Input, OnChanges } from '@angular/core';
import { ChartOption } from '@app/components/charts/chart.component';

export interface RingPart {
  value: number;
  name?: string;
}

/** A thin ring whose parts are coloured in turn, around what the host puts into its centre. It is grey while there is nothing. */
@Component({
  selector: 'app-ring',
  template: '<app-chart [option]="option" /><div><ng-content /></div>',
  styleUrl: 'ring.component.scss',
  standalone: false,
})
export class RingComponent implements OnChanges {
  @Input({ required: true }) parts: RingPart[] = [];
  @Input({ required: true }) colors: string[] = [];
  option?: ChartOption;

  ngOnChanges(): void {
    this.option = {
      color: this.colors,
      series: {
        type: 'pie',
        radius: ['80%', '100%'],
        startAngle: 0,
        silent: true,
        label: { show: false },
        emptyCircleStyle: { color: '#e0e0e0' },
        data: this.parts.some(({ value }) => value > 0) ? this.parts : [],
      },
    };
  }
}
