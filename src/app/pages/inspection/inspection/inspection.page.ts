import { Component, ViewChild, inject } from '@angular/core';
import { NavController } from '@ionic/angular';
import { RangeCalendarService } from '@app/components/ui/calendar/range-calendar.component';
import { FilterMenuComponent } from '@app/components/lists/filter-menu/filter-menu.component';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { Place } from '@app/components/ui/pickers/place-boxes.component';
import { SearchKind } from '@app/kinds/device-kind';
import { CheckRecordQuery, CheckRecordRow, InspectionService } from '@app/services/inspection.service';
import { monthToDate } from '@app/services/period';
import { Choice, ChoiceGroup, RecordFilter, emptyFilter, queryOf, summaryOf } from './record-filter';

@Component({
  selector: 'app-inspection',
  templateUrl: 'inspection.page.html',
  styleUrl: 'inspection.page.scss',
  standalone: false,
})
export class InspectionPage extends PagedListPage<CheckRecordRow, CheckRecordQuery> {
  /** A record has one row for each of its devices, which may have the same label. */
  protected override readonly idOf = (row: CheckRecordRow) => JSON.stringify(row);
  form: RecordFilter = { ...emptyFilter(), period: monthToDate() };
  readonly searches: SearchKind[] = [
    { name: '巡查点名称', eve: 'name', field: 'checkPointName' },
    { name: '巡查点ID', eve: 'check', field: 'checkPointQrNo' },
    { name: '执行人', eve: 'executor', field: 'checkerName' },
  ];
  searchType = this.searches[0];
  place: Place = {};
  readonly groups: ChoiceGroup[] = [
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

  /** Names of the filters of the visible rows. */
  filterInfo = '';

  protected readonly fetch = inject(InspectionService).findCheckRecordList;
  private readonly navigation = inject(NavController);
  private readonly calendar = inject(RangeCalendarService);
  @ViewChild(FilterMenuComponent) private readonly menu?: FilterMenuComponent;

  /** Searches one field, and clears the texts that were entered for the other fields. */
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
    void this.pages.renew(this.summary && 'filter');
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
    this.form.period = (await this.calendar.pickPeriod(this.form.period)) ?? this.form.period;
  }

  typeOf({ checkType }: CheckRecordRow): string {
    return ['巡查', '检查'][checkType ?? 0] ?? '保养';
  }

  toDetails({ taskId, checkPointId, id }: CheckRecordRow): void {
    void this.navigation.navigateForward(['/patrol-record', taskId, checkPointId, 0, id]);
  }

  /** Names of the selected filters, which apply when the list is loaded the next time. */
  private get summary(): string {
    return summaryOf(this.form, this.place, this.groups);
  }

  protected override criteria(): CheckRecordQuery {
    this.filterInfo = this.summary;
    return queryOf(this.form, this.place);
  }
}
