/*
 * Lists the check points of one stored work order, opens them by scan or tap, and uploads the
 * order. Fetching the first page reads the stored package, keeps all its points in memory and
 * recounts the results; further pages and scanned codes are served from that copy. The
 * subscription for codes starts when the view enters and ends when it leaves, unless the scanner
 * was opened from here. Whether a point opens as a form or as a record depends on its own state
 * and on whether the order is being executed.
 */
import { Component, DestroyRef, inject } from '@angular/core';
import { ViewWillLeave } from '@ionic/angular';
import { Observable, Subscription, delayWhen, from, map, of } from 'rxjs';
import { PointQuery, Step, WorkOrderPage } from '@app/components/inspection/work-order/work-order-page';
import { EventsService } from '@app/services/events.service';
import { DownloadStore } from '@app/services/offline/download-store';
import { TaskUploadService, photoProgress, uploadMessage } from '@app/services/offline/task-upload.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { ReadCode, ScanType } from '@app/services/scanned-code';
import { PageReply, Paging } from '@app/services/request/readers';
import { CheckPointRow, CheckResult, OfflineTaskPackage, Task, TaskStatus } from '@app/services/task';

@Component({
  selector: 'app-device-list',
  templateUrl: '../../../components/inspection/work-order/work-order-page.html',
  styleUrl: '../../../components/inspection/work-order/work-order-page.scss',
  standalone: false,
})
export class OfflineDeviceListPage extends WorkOrderPage implements ViewWillLeave {
  readonly title = '工单详情';
  override readonly backTo = '/offline-list';
  /**
   * Must stay above codeReader, because class fields are initialized in order and codeReader reads
   * this value.
   */
  readonly isNfcCheck = this.commonService.isNfcCheck;
  override readonly codeReader: Step = {
    ...(this.isNfcCheck === 1
      ? { text: 'NFC巡检', icon: 'assets/svg/nfc.svg' }
      : { text: '扫码巡检', icon: 'assets/svg/scan.svg' }),
    run: () => this.goScanPage(),
  };
  readonly btns = [
    { name: '筛选', eve: 'filter' },
    { name: '上传工单', eve: 'submit' },
  ];
  /** Whether to receive codes after the user has left this screen, because the scanner opens above it. */
  noClearEvent = false;

  private readonly eventsService = inject(EventsService);
  private readonly uploads = inject(TaskUploadService);
  /**
   * Picked once when the page is created, so all reads, updates and uploads of this page use the
   * same store object.
   */
  private readonly tasks = inject(DownloadStore).current();
  private readonly uploading = new OneAtATime();
  /** All check points, regardless of the filters. */
  private tcpList: CheckPointRow[] = [];
  /**
   * Stays undefined until the view enters for the first time, hence the optional calls.
   */
  private codes?: Subscription;

  constructor() {
    super();
    // Covers a page that is destroyed while its subscription was kept open for the scanner; no
    // later leave event would end it.
    inject(DestroyRef).onDestroy(() => this.codes?.unsubscribe());
  }

  get showsRate(): boolean {
    return this.task.taskStatus === TaskStatus.CheckPending;
  }

  get nextSteps(): Step[] {
    if (!this.isExecuting) return [];
    // With 2 unchecked points the step is to read a code; with 0 it is to upload the order.
    return [this.task.noCheckedCount ? this.codeReader : { text: '上传工单', run: () => this.submitTask() }];
  }

  /** Accepts codes before the screen has finished its animation, because users scan the next NFC tag that early. */
  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    this.moreEvent();
  }

  ionViewWillLeave(): void {
    if (!this.noClearEvent) this.codes?.unsubscribe();
    // The exception holds for one leave only. Without this reset, codes would still arrive here
    // after the user has moved on to another screen.
    this.noClearEvent = false;
  }

  choose(choice: string): void {
    // Of the two buttons above, this method acts only on 'submit'; 'filter' passes through without
    // effect here.
    if (choice === 'submit') void this.submitTask();
  }

  /**
   * Handles a tap, and the order of the tests matters. A refused point opens its form without a
   * scan so that it can be corrected, while an undetected point of a running order must be scanned
   * first.
   */
  goView(point: CheckPointRow): void {
    if (point.checked) return;
    if (point.refusal) this.openForm(point);
    else if (this.canInspect(point)) void this.basePageService.toast({ message: '请扫码进行设备巡查' });
    else this.openRecord(point);
  }

  async goScanPage(): Promise<void> {
    if (this.isNfcCheck === 1) return this.basePageService.askForTag();
    // Set before navigating, because the leave event reads it while the scanner opens.
    this.noClearEvent = true;
    // If the navigation did not happen, no leave event has used up the flag, so it is taken back
    // here.
    if (!(await this.navigation.navigateForward(['/scan', { type: ScanType.NavCode }]))) this.noClearEvent = false;
  }

  submitTask(): Promise<void> {
    return this.uploading.run(async () => {
      // An order without records ends here, before the loading indicator appears.
      if (!(await this.tasks.records(this.id)).length) {
        return void this.basePageService.toast({ message: '没有记录需要提交' });
      }
      // Obtained before the upload, but called only at the very end, after an accepted reply and
      // the removal.
      const back = this.basePageService.wayBack();
      const loading = await this.basePageService.loading({ message: uploadMessage, duration: 0 });
      const reply = await this.uploads.uploadTask(this.id, this.tasks, photoProgress(loading)(this.id));
      await loading.dismiss();
      this.refreshService.addPage('OfflineTaskListPage');
      // A refused order is not removed. The list is loaded again and the user stays on this
      // screen.
      if (!this.basePageService.accepted(reply)) return this.pages.refresh();
      void this.basePageService.toast({ message: '提交成功' });
      await this.tasks.removeUploaded([this.id]);
      back();
    });
  }

  protected fetch(query: PointQuery & Paging): Observable<PageReply<CheckPointRow, { task?: Partial<Task> }>> {
    // Further pages come from the points in memory, so page 1 must have been fetched before. A
    // missing package gives an empty list instead of an error.
    if (query.pageIndex > 1) return of(this.page(query));
    return from(this.tasks.package(this.id)).pipe(map((stored) => (stored ? this.read(stored, query) : { rows: [], total: 0 })));
  }

  /**
   * Refreshes the copy in memory and the counters. These are counted over all points, not over the
   * filtered ones, so a search does not change them.
   */
  private read({ task, tcpList }: OfflineTaskPackage<CheckPointRow>, query: PointQuery & Paging) {
    this.tcpList = tcpList;
    const count = (result: CheckResult) => tcpList.filter(({ taskCheckPointStatus }) => taskCheckPointStatus === result).length;
    const counters = {
      noCheckedCount: count(CheckResult.Undetected),
      faultCount: count(CheckResult.Fault),
      normalCount: count(CheckResult.Normal),
    };
    // Writes the recount back to the store without waiting for it. With 1 fault and 1 normal
    // result among 4 points, checkedCount is 2 and faultRate is based on 1 of 4.
    void this.tasks.update(this.id, {
      ...counters,
      checkedCount: counters.normalCount + counters.faultCount,
      faultRate: this.commonService.percentageNum(counters.faultCount, task.checkPointNum ?? 0),
    });
    // The fresh counters come last in the spread, so they win over the stored ones.
    return { ...this.page(query), more: { task: { ...task, ...counters } } };
  }

  private page({ taskCheckPointStatus: result, name = '', pageIndex, pageSize }: PointQuery & Paging) {
    // Only the text is lowered, so the name must already be in lower case. A point without this
    // text does not match.
    const holds = (text?: string) => text?.toLowerCase().includes(name);
    // The result is compared with undefined rather than tested for truth, so that a result with
    // the value 0 would still filter.
    const found = this.tcpList.filter(
      (point) =>
        (result === undefined || point.taskCheckPointStatus === result) &&
        (!name || holds(point.qrNo) || holds(point.checkPointName)),
    );
    // Pages count from 1: with a page size of 20, page 2 takes the rows 20 to 39. The total is the
    // number of matches before slicing.
    return { rows: found.slice((pageIndex - 1) * pageSize, pageIndex * pageSize), total: found.length };
  }

  /** Receives scanned codes instead of any other screen. Codes that arrive early wait until the check points are loaded. */
  private moreEvent(): void {
    const { pages } = this;
    // The view may enter again while the old subscription is still open, as after the scanner.
    // Without this line each code would be handled twice.
    this.codes?.unsubscribe();
    this.codes = this.eventsService
      .newObservableEvent<ReadCode | string>()
      .pipe(delayWhen(() => (pages.isLoading ? pages.settled : of(true))))
      .subscribe((message) => {
        // Plain strings can arrive on the same channel, but they carry neither a code nor a
        // resolve callback.
        if (typeof message === 'string') return;
        const point = this.tcpList.find(({ qrNo }) => qrNo === message.code);
        // Tells the sender whether the code belongs to this order, even if the point then opens
        // nothing because it is already checked.
        message.resolve(!!point);
        if (point) this.goViewScan(point, '该设备已检');
        else void this.basePageService.toast({ message: pages.trouble || '该任务中不存在此二维码' });
      });
  }

  /**
   * Counterpart of goView for scanned codes: here an undetected point opens its form, because the
   * scan has just taken place.
   */
  private goViewScan(point: CheckPointRow, message: string): void {
    if (point.checked) void this.basePageService.toast({ message });
    else if (point.refusal || this.canInspect(point)) this.openForm(point);
    else this.openRecord(point);
  }

  private canInspect({ taskCheckPointStatus }: CheckPointRow): boolean {
    return this.isExecuting && taskCheckPointStatus === CheckResult.Undetected;
  }

  private openForm({ checkPointId }: CheckPointRow): void {
    void this.navigation.navigateForward(['/offline-inspect', this.id, checkPointId]);
  }

  private openRecord({ taskCheckPointStatus, checkPointId }: CheckPointRow): void {
    // An undetected point has no record. It gets here if the order is not being executed, and then
    // nothing opens.
    if (taskCheckPointStatus === CheckResult.Undetected) return;
    void this.navigation.navigateForward(['/offline-patrol-record', this.id, checkPointId, this.task.taskStatus]);
  }
}
