import { Component, OnInit, inject } from '@angular/core';
import { ViewWillLeave } from '@ionic/angular';
import { firstValueFrom } from 'rxjs';
import { preventSwipeBack } from '@app/components/ui/back-button/swipe-back';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import {
  DailyForm,
  ReplaceMmethod,
  ReportTitle,
  combine,
  emptyForm,
  isEmpty,
  mergeArr,
  people,
  underTitles,
} from './daily-report';
import { isMissing } from '@app/services/request/readers';
import { ReportDrafts } from './report-drafts';
import { ReportFormService, allRows } from './report-form.service';

/** A day's report as the backend has it. */
interface Found {
  isStored: boolean;
  form: DailyForm;
  titles: ReportTitle[];
}

/**
 * What the maintenance staff did on a day. It is written at the end of a shift, so no word gets lost: what is typed stays on
 * the phone until the backend has it, and belongs to the day that is shown, also past midnight.
 */
@Component({
  selector: 'app-fire-daily',
  templateUrl: 'fire-daily.page.html',
  styleUrl: 'fire-daily.page.scss',
  providers: [ReportDrafts],
  standalone: false,
})
export class FireDailyPage implements OnInit, ViewWillLeave {
  /** The day on which the screen was opened. */
  readonly todayTime = inject(CommonService).formatDate(new Date());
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

  /** The report as it was before the user changed it. */
  private before = emptyForm();
  private titles: ReportTitle[] = [];
  private weather = '/';
  private readonly service = inject(ReportFormService);
  private readonly drafts = inject(ReportDrafts);
  private readonly basePageService = inject(BasePageService);

  constructor() {
    preventSwipeBack();
  }

  async ngOnInit(): Promise<void> {
    this.service.wetherData().subscribe((weather) => (this.weather = weather));
    await this.offerDraft();
    await this.loadData();
  }

  ionViewWillLeave(): void {
    void this.keep();
  }

  async seacrhData(day: string): Promise<void> {
    await this.keep();
    this.showDates = day;
    this.ruleForm = undefined;
    await this.loadData();
  }

  async doRefresh(event: GestureEvent): Promise<void> {
    event.target.complete();
    await this.keep();
    await this.loadData();
  }

  editItems(): void {
    if (!this.ruleForm) return;
    this.edit(underTitles(this.ruleForm, this.titles));
  }

  /** Called whenever the user is done with a field: the phone may end the app at any time. */
  async keep(): Promise<void> {
    if (this.isDisabled || !this.ruleForm) return;
    const { showDates, before, ruleForm: form } = this;
    if (JSON.stringify(form) === JSON.stringify(before)) await this.drafts.remove(showDates);
    else await this.drafts.keep(showDates, { before, form });
  }

  subItems(): Promise<void> {
    return this.sending.run(async () => {
      if (!this.ruleForm) return;
      if (isEmpty(this.ruleForm)) return this.basePageService.toast({ message: '不可提交为空！' });
      await this.keep();
      if (!(await this.basePageService.whileLoading(this.send(this.ruleForm), { message: '提交中...' }))) return;
      this.isDisabled = true;
      await this.drafts.remove(this.showDates);
      await this.loadData();
    });
  }

  async loadData(): Promise<void> {
    const day = this.showDates;
    const reading = Promise.all([this.find(day), this.drafts.find(day)]);
    const [found, draft] = await this.basePageService.whileLoading(reading, { message: 'Please wait...' });
    if (day !== this.showDates) return;
    this.isLost = !found && !draft && !this.ruleForm;
    if (found) this.titles = found.titles;
    if (draft) {
      const theirs = found ? underTitles(found.form, found.titles) : draft.before;
      this.edit(theirs, combine(draft.before, draft.form, theirs));
    } else if (found) {
      this.show(found);
    }
  }

  private show({ isStored, form }: Found): void {
    this.ruleForm = form;
    this.before = structuredClone(form);
    this.isEdit = isStored && this.showDates === this.todayTime;
    this.isDisabled = isStored || this.showDates !== this.todayTime;
  }

  private edit(before: DailyForm, form = structuredClone(before)): void {
    this.before = before;
    this.ruleForm = form;
    this.isEdit = false;
    this.isDisabled = false;
  }

  /** Nothing when the backend does not say. */
  private async find(createTime: string): Promise<Found | undefined> {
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

  /** Others may have written about the day meanwhile: their words stay too. */
  private async send(form: DailyForm): Promise<boolean> {
    const { showDates: createTime, weather } = this;
    const found = await this.find(createTime);
    if (!found) return false;
    const { people: names, itemLists } = combine(this.before, form, underTitles(found.form, found.titles));
    const reportFromRecordList = itemLists.map((item) => ({ ...item, content: ReplaceMmethod(item.content) }));
    const saving = this.service.addFormData({ ...names, createTime, weather, reportFromRecordList });
    return this.basePageService.accepted(await firstValueFrom(saving));
  }

  private async offerDraft(): Promise<void> {
    const day = await this.drafts.findDayBefore(this.todayTime);
    if (!day) return;
    await this.basePageService.tell({
      message: `${day}的日报尚未提交。`,
      backdropDismiss: false,
      buttons: [
        { text: '放弃', handler: () => void this.drafts.remove(day) },
        { text: '继续填写', handler: () => void (this.showDates = day) },
      ],
    });
  }
}
