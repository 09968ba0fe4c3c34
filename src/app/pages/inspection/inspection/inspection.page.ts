import { Component, ViewChild, inject } from '@angular/core';
import { NavController } from '@ionic/angular';
import { RangeCalendarService } from '@app/components/ui/calendar/range-calendar.component';
import { FilterMenuComponent } from '@app/components/lists/filter-menu/filter-menu.component';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { Place } from '@app/components/ui/pickers/place-boxes.component';
import { SearchKind } from '@app/kinds/device-kind';
import { CommonService } from '@app/services/common.service';
import { CheckRecordQuery, CheckRecordRow, InspectionService } from '@app/services/inspection.service';
import { Choice, emptyFilter, queryOf } from './record-filter';

@Component({
  selector: 'app-inspection',
  templateUrl: 'inspection.page.html',
  styleUrl: 'inspection.page.scss',
  standalone: false,
})
export class InspectionPage extends PagedListPage<CheckRecordRow, CheckRecordQuery> {
  form = emptyFilter();
  readonly searches: SearchKind[] = [
    { name: '巡查点名称', eve: 'name', field: 'checkPointName' },
    { name: '巡查点ID', eve: 'check', field: 'checkPointQrNo' },
    { name: '执行人', eve: 'executor', field: 'checkerName' },
  ];
  searchType = this.searches[0];
  place: Place = {};
  readonly groups: { title: string; list: 'checkResults' | 'checkTypes'; choices: { name: string; value: Choice }[] }[] = [
    {
      title: '状态',
      list: 'checkResults',
      choices: [
        { name: '全部', value: '' },
        { name: '正常', value: 0 },
        { name: '故障', value: 1 },
      ],
    },
    {
      title: '工单类型',
      list: 'checkTypes',
      choices: [
        { name: '全部', value: '' },
        { name: '巡查', value: 0 },
        { name: '保养', value: 2 },
        { name: '检测', value: 1 },
      ],
    },
  ];

  protected readonly fetch = inject(InspectionService).findCheckRecordList;
  private readonly commonService = inject(CommonService);
  private readonly navigation = inject(NavController);
  private readonly calendar = inject(RangeCalendarService);
  @ViewChild(FilterMenuComponent) private readonly menu?: FilterMenuComponent;

  override ngOnInit(): void {
    this.initTime();
    super.ngOnInit();
  }

  /** From the first day of this month to today. */
  initTime(): void {
    const today = this.commonService.formatDate(new Date());
    this.form.startDate = today.replace(/\d+$/, '01');
    this.form.endDate = today;
  }

  /** A search looks for one text: what was typed for another kind no longer counts. */
  searchText(event: Event): void {
    const text = (event.target as HTMLInputElement).value ?? '';
    const { checkPointQrNo, ...form } = this.form;
    this.form = { ...form, checkPointName: '', checkerName: '', [this.searchType.field]: text };
    void this.pages.renew('search');
  }

  openMenu(): void {
    this.menu?.open();
  }

  closeMenu(): void {
    void this.pages.renew('filter');
  }

  cancelMenu(): void {
    this.form = emptyFilter();
    this.place = {};
  }

  checkFun(list: 'checkResults' | 'checkTypes', value: Choice): void {
    const chosen = this.form[list];
    this.form[list] = chosen.includes(value) ? chosen.filter((other) => other !== value) : [...chosen, value];
  }

  async openCalendar(): Promise<void> {
    const { startDate: from, endDate: to } = this.form;
    const range = await this.calendar.pickRange({ defaultDateRange: from ? { from, to } : {}, to: new Date() });
    if (range) Object.assign(this.form, { startDate: range.from.string, endDate: range.to.string });
  }

  typeOf({ checkType }: CheckRecordRow): string {
    return ['巡查', '检查'][checkType ?? 0] ?? '保养';
  }

  toDetails({ taskId, checkPointId, id }: CheckRecordRow): void {
    void this.navigation.navigateForward(['/patrol-record', taskId, checkPointId, 0, id]);
  }

  protected override criteria(): CheckRecordQuery {
    return queryOf(this.form, this.place);
  }
}
