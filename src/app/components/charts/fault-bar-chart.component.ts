import { Component, Input, NgModule } from '@angular/core';
import { ExceptionTypeCount } from '@app/services/alarm-event';
import { ChartModule, ChartOption } from './chart.component';
import { faultBarOption, handledIn } from './fault-bars';

/** Chart of the causes of the handled events, with one bar per type of event. */
@Component({
  selector: 'app-fault-bar-chart',
  templateUrl: 'fault-bar-chart.component.html',
  styleUrl: 'fault-bar-chart.component.scss',
  standalone: false,
})
export class FaultBarChartComponent {
  totalCount?: number;
  option?: ChartOption;
  groups: ExceptionTypeCount[][] = [];

  /** Undefined keeps the previous chart. */
  @Input() set data(groups: ExceptionTypeCount[][] | undefined) {
    if (!groups) return;
    this.groups = groups.filter(({ length }) => length);
    this.totalCount = handledIn(this.groups.flat());
    this.option = faultBarOption(this.groups);
  }
}

@NgModule({ declarations: [FaultBarChartComponent], imports: [ChartModule], exports: [FaultBarChartComponent] })
export class FaultBarChartModule {}
