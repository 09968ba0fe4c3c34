import { Component, OnInit, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { BasePageService } from '@app/services/base-page.service';
import { BegunWork } from '@app/services/kept/begun-work';
import { isEqual } from '@app/services/kept/merge-changes';
import { OneAtATime } from '@app/services/one-at-a-time';
import { Orders } from '@app/services/orders';
import { Missing, isMissing } from '@app/services/request/readers';
import { ReplyEnvelope } from '@app/services/request/reply-envelope';
import { formatDate } from '@app/services/utilities';
import {
  DailyForm,
  ReplaceMmethod,
  ReportTitle,
  WrittenReport,
  combine,
  emptyForm,
  isChanged,
  isEmpty,
  mergeArr,
  people,
  underTitles,
} from './daily-report';
import { ReportFormService, allRows } from './report-form.service';

/** A day's report as the backend has it. */
interface Found {
  isStored: boolean;
  form: DailyForm;
  titles: ReportTitle[];
}

/**
 * What the maintenance staff did on a day. It is written at the end of a shift, also by several, and no word of theirs gets lost.
 */
@Component({
  selector: 'app-fire-daily',
  templateUrl: 'fire-daily.page.html',
  styleUrl: 'fire-daily.page.scss',
  standalone: false,
})
export class FireDailyPage implements OnInit {
  /** The day on which the screen was opened, or the last report was sent. */
  todayTime = formatDate(new Date());
  /** "YYYY-MM-DD" */
  showDates = this.todayTime;
  /** Absent while nothing is known of the day. */
  ruleForm?: DailyForm;
  isLost = false;
  /** A stored report is shown, which can be edited. */
  isEdit = false;
  isDisabled = true;
  readonly people = people;
  readonly sending = new OneAtATime();

  /** What the user writes about today. */
  private written?: WrittenReport;
  private titles: ReportTitle[] = [];
  private weather = '/';
  private readonly service = inject(ReportFormService);
  private readonly basePageService = inject(BasePageService);
  private readonly orders = inject(Orders);
  private readonly work = new BegunWork('dailyReport', {
    read: () => (this.written && isChanged(this.written) ? this.written : undefined),
    take: (written) => (this.written = written),
  });

  async ngOnInit(): Promise<void> {
    this.service.wetherData().subscribe((weather) => (this.weather = weather));
    await this.work.resume();
    const { day = this.todayTime } = this.written ?? {};
    await this.loadData();
    this.tellOfNewDay(day);
  }

  async seacrhData(day: string): Promise<void> {
    this.showDates = day;
    this.ruleForm = undefined;
    await this.loadData();
  }

  async doRefresh(event: GestureEvent): Promise<void> {
    event.target.complete();
    await this.loadData();
  }

  editItems(): void {
    if (!this.ruleForm) return;
    this.edit(underTitles(this.ruleForm, this.titles));
  }

  subItems(): Promise<void> {
    return this.sending.run(async () => {
      const { written } = this;
      if (!written) return;
      if (isEmpty(written.form)) return void this.basePageService.toast({ message: '不可提交为空！' });
      const order = { content: written.form, isRepeatable: true, arrived: () => this.hasArrived(written) };
      if (!(await this.orders.send(() => this.send(written), order))) return;
      this.todayTime = this.showDates = formatDate(new Date());
      this.tellOfNewDay(written.day);
      this.written = undefined;
      this.isDisabled = true;
      await this.loadData();
    });
  }

  async loadData(): Promise<void> {
    const day = this.showDates;
    const found = await this.basePageService.whileLoading(this.find(day), { message: 'Please wait...' });
    if (day !== this.showDates) return;
    const written = day === this.todayTime ? this.written : undefined;
    this.isLost = !found && !written && !this.ruleForm;
    if (found) this.titles = found.titles;
    if (written) {
      const theirs = found ? underTitles(found.form, found.titles) : written.before;
      this.edit(theirs, combine(written, theirs), written.sent);
    } else if (found) {
      this.show(found);
    }
  }

  /** The backend files a report under the day on which it arrives. */
  private tellOfNewDay(day: string): void {
    if (day !== this.todayTime) void this.basePageService.alert({ message: `${day}已过，内容已填入今日日报。` });
  }

  private show({ isStored, form }: Found): void {
    const isToday = this.showDates === this.todayTime;
    if (isToday && !isStored) return this.edit(form);
    this.ruleForm = form;
    this.isEdit = isStored && isToday;
    this.isDisabled = true;
  }

  private edit(before: DailyForm, form = structuredClone(before), sent?: DailyForm): void {
    this.written = { day: this.todayTime, before, form, sent };
    this.ruleForm = form;
    this.isEdit = false;
    this.isDisabled = false;
  }

  /** The report of a day, or of the backend's own today; nothing when the backend does not say. */
  private async find(createTime?: string): Promise<Found | undefined> {
    const stored = await firstValueFrom(this.service.formItemData({ createTime }));
    if (isMissing(stored)) return undefined;
    const { reportFromRecordList = [], reportFrom, reportFromTitleList = [] } = stored ?? {};
    if (reportFromRecordList.length) {
      const form = emptyForm();
      for (const { field } of people) form.people[field] = reportFrom?.[field] ?? '';
      form.itemLists = mergeArr(reportFromRecordList);
      return { isStored: true, form, titles: reportFromTitleList };
    }
    const page = await firstValueFrom(this.service.viewTitleData(allRows));
    return isMissing(page) ? undefined : { isStored: false, form: emptyForm(page.rows), titles: page.rows };
  }

  private async hasArrived({ sent }: WrittenReport): Promise<boolean | Missing> {
    const found = await this.find();
    return found ? isEqual(underTitles(found.form, found.titles), sent) : new Missing();
  }

  /** Others may have written meanwhile: their words stay too. Past midnight it is the new day's report that they stand in. */
  private async send(written: WrittenReport): Promise<ReplyEnvelope> {
    const found = await this.find();
    if (!found) return {};
    const form = combine(written, underTitles(found.form, found.titles));
    written.sent = form;
    const reportFromRecordList = form.itemLists.map((item) => ({ ...item, content: ReplaceMmethod(item.content) }));
    return firstValueFrom(this.service.addFormData({ ...form.people, weather: this.weather, reportFromRecordList }));
  }
}
