import { Component, Input, NgModule } from '@angular/core';
import { ExceptionTypeCount } from '@app/services/alarm-event';
import { ChartModule, ChartOption } from './chart.component';
import { faultBarOption, handledIn } from './fault-bars';

/** What the handled events of a period turned out to be, for each kind of event. */
@Component({
  selector: 'app-fault-bar-chart',
  template: '<p>异常处理总数：{{ totalCount }}</p><app-chart [option]="option" />',
  styles: `
    p {
      margin: 0;
      color: var(--color-text);
    }

    app-chart {
      height: 18rem;
    }
  `,
  standalone: false,
})
export class FaultBarChartComponent {
  totalCount?: number;
  option?: ChartOption;

  /** Nothing leaves the chart as it is. */
  @Input() set data(groups: ExceptionTypeCount[][] | undefined) {
    if (!groups) return;
    const shown = groups.filter(({ length }) => length);
    this.totalCount = handledIn(shown.flat());
    this.option = faultBarOption(shown);
  }
}

@NgModule({ declarations: [FaultBarChartComponent], imports: [ChartModule], exports: [FaultBarChartComponent] })
export class FaultBarChartModule {}
