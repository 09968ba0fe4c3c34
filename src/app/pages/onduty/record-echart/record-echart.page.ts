import { Component, inject } from '@angular/core';
import { ViewDidEnter } from '@ionic/angular';
import { ChartOption } from '@app/components/charts/chart.component';
import { CommonService } from '@app/services/common.service';
import { DutyRecordService } from '@app/services/duty-record.service';
import { isMissing } from '@app/services/request/readers';
import { dutyChart } from './duty-chart';

/** Chart with the number of faults on each day of a month. */
@Component({
  selector: 'app-record-echart',
  templateUrl: 'record-echart.page.html',
  styleUrl: 'record-echart.page.scss',
  standalone: false,
})
export class RecordEchartPage implements ViewDidEnter {
  readonly topTitle: string;
  /** "YYYY-MM" */
  showDates: string;
  /** Undefined if there is no data. */
  option?: ChartOption;
  /** Undefined while loading, [] afterwards, a `Missing` after an error. */
  none?: readonly never[];
  private readonly service = inject(DutyRecordService);

  constructor() {
    const { projectName, getYearAndMonth } = inject(CommonService);
    this.topTitle = projectName || '项目名称';
    this.showDates = getYearAndMonth(new Date());
  }

  ionViewDidEnter(): void {
    this.seacrhData();
  }

  changeMonth(month: string): void {
    this.showDates = month;
    this.option = undefined;
    this.seacrhData();
  }

  seacrhData(): void {
    const { showDates: startTime } = this;
    this.none = undefined;
    this.service.getEchartData({ startTime, endTime: startTime }).subscribe((days) => {
      if (startTime !== this.showDates) return;
      this.none = isMissing(days) ? days : [];
      if (!isMissing(days)) this.option = days?.timeList?.length ? dutyChart(days) : undefined;
    });
  }
}
