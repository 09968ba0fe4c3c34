import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { MorePopoverComponent } from '@app/components/ui/popovers/more-popover.component';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { DutyRecord, Months } from '@app/services/duty-record';
import { DutyRecordService } from '@app/services/duty-record.service';
import { OverlayService } from '@app/services/overlay.service';
import { Page, Paging, isMissing } from '@app/services/request/readers';
import { Stay } from '@app/services/stay';
import { numberOf } from '@app/services/utilities';
import { DutyDetailsModalComponent } from './duty-details-modal.component';

type MonthQuery = Months & { dateType: 'month' };

/** Duty records of a month: the remaining faults of each day, and its rating in stars. */
@Component({
  selector: 'app-failure-report',
  templateUrl: 'failure-report.page.html',
  styleUrl: 'failure-report.page.scss',
  standalone: false,
})
export class FailureReportPage extends PagedListPage<DutyRecord, MonthQuery, { permission?: boolean }> {
  override readonly pageSize = 0;
  protected override readonly loadsOnEntry = true;
  readonly topTitle: string;
  /** "YYYY-MM" */
  showDates: string;
  /** Whether the user may change the limits of the ratings. */
  permission = false;

  private readonly service = inject(DutyRecordService);
  private readonly basePageService = inject(BasePageService);
  private readonly overlays = inject(OverlayService);
  private readonly navigation = inject(NavController);
  private readonly stay = new Stay();

  constructor() {
    super();
    const { projectName, getYearAndMonth } = inject(CommonService);
    this.topTitle = projectName || '项目名称';
    this.showDates = getYearAndMonth(new Date());
  }

  changeMonth(month: string): void {
    this.showDates = month;
    void this.pages.replace();
  }

  async toggleTp(event: Event): Promise<void> {
    const btns = [{ name: '填报', eve: '/add-record' }, ...(this.permission ? [{ name: '等级设置', eve: '/level-sett' }] : [])];
    const path = await this.overlays.popover<string, MorePopoverComponent>(MorePopoverComponent, event, { btns });
    if (path) await this.navigation.navigateForward(path);
  }

  /** Undefined if one of the counts is missing. */
  totalOf({ faultCount, isolateCount }: DutyRecord): number | undefined {
    return numberOf(Number(faultCount) + Number(isolateCount));
  }

  async getDetails({ id }: DutyRecord): Promise<void> {
    const request = this.basePageService.whileLoading(this.service.getDetailstData({ id }), { message: 'Please wait...' });
    const detailItems = await this.stay.during(request);
    if (detailItems && !isMissing(detailItems)) await this.overlays.modal(DutyDetailsModalComponent, { detailItems });
  }

  protected fetch(query: MonthQuery & Paging) {
    this.permission = false;
    return this.service.loadTableData(query);
  }

  protected override criteria(): MonthQuery {
    return { startTime: this.showDates, endTime: this.showDates, dateType: 'month' };
  }

  protected override taken({ more }: Page<DutyRecord, { permission?: boolean }>): void {
    this.permission = more?.permission === true;
  }
}
