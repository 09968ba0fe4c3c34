/*
 * Loads the project totals and the building rows in two independent requests, and draws the totals
 * as a ring for the chosen tab. The report is kept, so switching tabs redraws without a new
 * request. Both ways to the details page share one navigation call and differ in their query
 * parameters.
 */
import { Component, OnInit, inject } from '@angular/core';
import { NavController } from '@ionic/angular';
import { ChartOption } from '@app/components/charts/chart.component';
import { BuildingReportRow, CheckPointAndDeviceReport } from '@app/services/device';
import { DeviceService } from '@app/services/device.service';
import { SummaryTab, getCharts, getPercent } from './summary-chart';

/** Statistics of the project's check points and devices, also for each building. */
@Component({ selector: 'app-summary', templateUrl: 'summary.page.html', styleUrl: 'summary.page.scss', standalone: false })
export class SummaryPage implements OnInit {
  activeIndex: SummaryTab = 1;
  /** Undefined while loading, like the chart. */
  report?: Partial<CheckPointAndDeviceReport>;
  option?: ChartOption;
  /** Undefined while loading. */
  buildData?: BuildingReportRow[];
  isLoading = false;
  /**
   * Templates reach just the members of their class, so the imported function is exposed here.
   */
  readonly getPercent = getPercent;
  private readonly deviceService = inject(DeviceService);
  private readonly navigation = inject(NavController);

  ngOnInit(): void {
    this.loadReport();
    this.loadBuildings();
  }

  loadReport(): void {
    this.isLoading = true;
    this.deviceService.findCheckPoint().subscribe((report) => {
      this.isLoading = false;
      // Without a report, an earlier one and its chart stay as they are.
      if (!report) return;
      this.report = report;
      this.changeActive(this.activeIndex);
    });
  }

  loadBuildings(): void {
    this.buildData = undefined;
    this.deviceService.findBuildInfo().subscribe((rows) => (this.buildData = rows));
  }

  changeActive(index: SummaryTab): void {
    this.activeIndex = index;
    // Before the report arrives just the index is stored, and loadReport then draws the tab chosen
    // meanwhile.
    if (this.report) this.option = getCharts(index, this.report);
  }

  toProject(): void {
    this.openDetails({ point: this.activeIndex, type: 2 });
  }

  toDetails({ buildingId: id, buildingNameDesc: name }: BuildingReportRow): void {
    this.openDetails({ id, name, type: 1 });
  }

  private openDetails(queryParams: object): void {
    void this.navigation.navigateForward('/device-details', { queryParams });
  }
}
