import { Component, OnInit, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { BasePageService } from '@app/services/base-page.service';
import { FormDraft } from '@app/services/kept/form-draft';
import { isEqual } from '@app/services/kept/merge-changes';
import { OneAtATime } from '@app/services/one-at-a-time';
import { Orders } from '@app/services/orders';
import { Missing, Unanswered, isMissing } from '@app/services/request/readers';
import { ReplyEnvelope } from '@app/services/request/reply-envelope';
import { formatDate } from '@app/services/utilities';
import {
  DailyForm,
  ReplaceMmethod,
  ReportDraft,
  ReportTitle,
  combine,
  emptyForm,
  isChanged,
  isEmpty,
  mergeArr,
  people,
  withCurrentTitles,
} from './daily-report';
import { ReportFormService, allRows } from './report-form.service';

/** The report of a day as loaded from the backend. */
interface Found {
  isStored: boolean;
  form: DailyForm;
  titles: ReportTitle[];
}

/** Daily report of the maintenance staff. Several people may write it at the same time, and their texts are merged. */
@Component({
  selector: 'app-fire-daily',
  templateUrl: 'fire-daily.page.html',
  styleUrl: 'fire-daily.page.scss',
  standalone: false,
})
export class FireDailyPage implements OnInit {
  /** Today's date, updated when a report is sent. */
  todayTime = formatDate(new Date());
  /** "YYYY-MM-DD" */
  showDates = this.todayTime;
  /** Undefined while loading. */
  ruleForm?: DailyForm;
  isLost = false;
  /** Whether today's stored report is shown, which can be edited. */
  isEdit = false;
  isDisabled = true;
  readonly people = people;
  readonly sending = new OneAtATime();

  /** The user's draft for today. */
  private draft?: ReportDraft;
  private titles: ReportTitle[] = [];
  private weather = '/';
  private readonly service = inject(ReportFormService);
  private readonly basePageService = inject(BasePageService);
  private readonly orders = inject(Orders);
  private readonly work = new FormDraft('dailyReport', {
    read: () => (this.draft && isChanged(this.draft) ? this.draft : undefined),
    take: (draft) => (this.draft = draft),
  });

  async ngOnInit(): Promise<void> {
    this.service.wetherData().subscribe((weather) => (this.weather = weather));
    await this.work.resume();
    const { day = this.todayTime } = this.draft ?? {};
    await this.loadData(true);
    this.showNewDay(day);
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
    this.edit(withCurrentTitles(this.ruleForm, this.titles));
  }

  subItems(): Promise<void> {
    return this.sending.run(async () => {
      const { draft } = this;
      if (!draft) return;
      if (isEmpty(draft.form)) return void this.basePageService.toast({ message: '不可提交为空！' });
      const arrived = () => this.isStored(draft);
      const order = { isRepeatable: true, isUpdate: true, arrived };
      const previous = draft.sentAt ? { ...order, content: draft.sent, sentAt: draft.sentAt } : undefined;
      if (!(await this.orders.send(() => this.send(draft), { ...order, content: draft.form, previous }))) return;
      this.todayTime = this.showDates = formatDate(new Date());
      this.showNewDay(draft.day);
      this.draft = undefined;
      this.isDisabled = true;
      await this.loadData();
    });
  }

  /** Loads the report of the selected day. The first time, it is the backend's current day, in case the phone's date is wrong. */
  async loadData(isFirst = false): Promise<void> {
    const day = this.showDates;
    const found = await this.basePageService.whileLoading(this.find(isFirst ? undefined : day), { message: 'Please wait...' });
    if (day !== this.showDates) return;
    const draft = day === this.todayTime ? this.draft : undefined;
    this.isLost = !found && !draft && !this.ruleForm;
    if (found) this.titles = found.titles;
    if (draft) {
      const theirs = found ? withCurrentTitles(found.form, found.titles) : draft.before;
      const form = combine(draft, theirs);
      const hasArrived = found && draft.sentAt && isEqual(form, theirs);
      if (!hasArrived) return this.edit(theirs, form, draft);
      this.draft = undefined;
    }
    if (found) this.show(found);
  }

  /** Shows a message if the day has changed since `day`, because the backend files the report under the new day. */
  private showNewDay(day: string): void {
    if (day !== this.todayTime) void this.basePageService.alert({ message: `${day}已过，内容已填入今日日报。` });
  }

  private show({ isStored, form }: Found): void {
    const isToday = this.showDates === this.todayTime;
    if (isToday && !isStored) return this.edit(form);
    this.ruleForm = form;
    this.isEdit = isStored && isToday;
    this.isDisabled = true;
  }

  private edit(before: DailyForm, form = structuredClone(before), { sent, sentAt }: Partial<ReportDraft> = {}): void {
    this.draft = { day: this.todayTime, before, form, sent, sentAt };
    this.ruleForm = form;
    this.isEdit = false;
    this.isDisabled = false;
  }

  /** Loads the report of a day, by default of the backend's current day. Resolves to undefined after an error. */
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

  private async isStored({ day, before, form, sent = form }: ReportDraft): Promise<boolean | Missing> {
    const found = await this.find();
    if (!found) return new Missing();
    const theirs = withCurrentTitles(found.form, found.titles);
    return isEqual(combine({ day, before, form: sent }, theirs), theirs);
  }

  /** Merges the draft with the newest stored report, which others may have changed, and sends it. */
  private async send(draft: ReportDraft): Promise<ReplyEnvelope> {
    const found = await this.find();
    const msg = this.work.projectProblem;
    if (!found || msg) return { msg };
    const before = withCurrentTitles(found.form, found.titles);
    const form = combine(draft, before);
    // After an error, the user continues with the merged report, so that texts are not merged a second time.
    Object.assign(draft, { before, form, sent: structuredClone(form), sentAt: Date.now() });
    this.ruleForm = form;
    await this.work.keep();
    const reportFromRecordList = form.itemLists.map((item) => ({ ...item, content: ReplaceMmethod(item.content) }));
    const reply = await firstValueFrom(this.service.addFormData({ ...form.people, weather: this.weather, reportFromRecordList }));
    if (!(reply instanceof Unanswered)) draft.sentAt = undefined;
    return reply;
  }
}
