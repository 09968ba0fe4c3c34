import { Directive, ElementRef, OnInit, QueryList, ViewChild, ViewChildren, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { ViewWillLeave } from '@ionic/angular';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { EventsService } from '@app/services/events.service';
import { FormDraft } from '@app/services/kept/form-draft';
import { SubmittedRecord, recordsAt, sheetName } from '@app/services/kept/check-record-delivery';
import { Outbox } from '@app/services/kept/outbox';
import { OneAtATime } from '@app/services/one-at-a-time';
import { PhotoImage } from '@app/services/photo/photo.service';
import { RefreshService } from '@app/services/refresh.service';
import { isSuccess } from '@app/services/request/reply-envelope';
import { CheckItem, CheckResult, DeviceCheckRecord, Task, TaskCheckPoint, pointInspected } from '@app/services/task';
import { getTaskName } from '@app/components/inspection/check-sheet/check-item-tips';
import { CheckSheet } from '@app/components/inspection/check-sheet/check-sheet';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { PhotoComponent } from '@app/components/ui/photo/photo.component';

/**
 * Base class of the forms for inspecting a check point of a work order. Subclasses load the check point and save the record.
 */
@Directive()
export abstract class InspectFormPage<P extends TaskCheckPoint = TaskCheckPoint> implements OnInit, ViewWillLeave {
  private readonly route = inject(ActivatedRoute).snapshot.paramMap;
  readonly taskId = Number(this.route.get('taskId'));
  readonly checkPointId = Number(this.route.get('checkPointId'));
  checkPoint?: P;
  task?: Task;
  title = getTaskName();
  sheet = new CheckSheet([], () => '');
  readonly images: PhotoImage[] = [];
  /** Set if there is no form to show. `app-no-data` uses it to distinguish a missing check point from a failed request. */
  none?: readonly never[];
  /** Whether to use the fault types stored on the phone. */
  isOffline = false;
  /** Increased when the form is changed by code, so that the device cards are checked for changes. */
  revision = 0;
  /** Route that the back button opens; by default, the previous screen. */
  backTo?: string | unknown[];
  readonly submission = new OneAtATime();

  protected readonly commonService = inject(CommonService);
  protected readonly basePageService = inject(BasePageService);
  protected readonly refreshService = inject(RefreshService);
  @ViewChild(PhotoComponent) protected photos?: PhotoComponent;
  /** The cards of the devices and, at the end, the card of the photos. */
  @ViewChildren('card') private readonly cards?: QueryList<ElementRef<HTMLElement>>;
  protected readonly work = new FormDraft(sheetName, {
    read: () => ({ devices: this.sheet.devices, images: this.images }),
    take: ({ devices, images }) => {
      this.sheet.restore(devices);
      this.revision++;
      this.images.splice(0, Infinity, ...images);
    },
  });
  private readonly outbox = inject(Outbox);
  private readonly eventsService = inject(EventsService);
  protected readonly projectId = this.commonService.projectId || undefined;
  private indicator?: HTMLIonLoadingElement;
  private back = () => undefined as void;

  abstract get executors(): string;
  abstract get isLoading(): boolean;

  get location(): string {
    const { buildingName, floorName, pointLocation }: Partial<TaskCheckPoint> = this.checkPoint ?? {};
    return `${buildingName ?? ''}${floorName ?? ''}${pointLocation ?? ''}`;
  }

  /** A sheet without devices would record the check point as normal although nothing was checked. */
  get canSubmit(): boolean {
    return !!this.checkPoint && this.sheet.devices.length > 0;
  }

  abstract loadData(event?: GestureEvent): void;
  /** Returns the error message for an incomplete check item. */
  protected abstract incomplete(item: CheckItem): string;
  /** Stores or sends the record. Resolves to the message for the user, or to undefined if that failed. */
  protected abstract save(): Promise<string | undefined>;

  ngOnInit(): void {
    this.back = this.basePageService.wayBack(this.backTo);
    this.loadData();
  }

  /** Keeps the user's input: the form is only loaded again if it is still empty. */
  doRefresh(event: GestureEvent): void {
    if (this.sheet.devices.length) event.target.complete();
    else this.loadData(event);
  }

  ionViewWillLeave(): void {
    void this.indicator?.dismiss();
  }

  submit(): Promise<void> {
    return this.submission.run(async () => {
      if (!this.canSubmit || !this.photos) return;
      const back = this.basePageService.wayBack(this.backTo);
      await this.photos.settled();
      if (!this.valid()) return;
      const message = await this.save().finally(() => this.indicator?.dismiss());
      if (!message) return;
      void this.basePageService.toast({ message });
      back();
    });
  }

  /** `rejected` is an earlier result that the user can correct. */
  protected async show(
    checkPoint: P | undefined,
    task: Task | undefined,
    devices: DeviceCheckRecord[],
    rejected?: { checkRecords: DeviceCheckRecord[]; imageUrls: string[] },
  ): Promise<void> {
    // Created first, because it throws if the response had no device list. Without `checkPoint`, the form can't be submitted.
    const sheet = new CheckSheet(devices, (item) => this.incomplete(item));
    const isFirst = !this.checkPoint && !!checkPoint;
    const refused = isFirst ? await this.findRefused() : undefined;
    // If the outbox is just sending the record again, this waits for the result.
    const record = refused ? await this.outbox.correct<SubmittedRecord>(refused, this.work) : rejected;
    if (refused && !record) return this.back();
    this.none = [];
    if (checkPoint) checkPoint.taskCheckPointStatus ??= CheckResult.Undetected;
    this.checkPoint = checkPoint;
    this.task = task;
    this.title = getTaskName(task?.taskType);
    this.sheet = sheet;
    if (record) {
      this.sheet.restore(record.checkRecords);
      this.images.push(...record.imageUrls.map((src) => ({ name: '', src })));
    }
    if (isFirst) await this.work.resume(this.taskId, this.checkPointId);
  }

  /**
   * Submits the record. Resolves to the message for the user, or to undefined if that failed. The record belongs to the project
   * in which the form was opened.
   */
  protected async handIn(): Promise<string | undefined> {
    const now = new Date();
    const createTime = this.commonService.formatDate(now, 'YYYY-MM-DD HH:mm:ss');
    const record: SubmittedRecord = {
      ...this.checkPoint!,
      projectId: this.checkPoint!.projectId ?? this.projectId,
      taskId: this.taskId,
      taskName: this.task?.taskName ?? '',
      // Devices of downloaded work orders have other field names.
      checkRecords: this.sheet.devices.map(({ deviceQrNo: qrNo = '', deviceCount: num = 0, ...device }) => ({
        qrNo,
        num,
        ...device,
        createTime,
      })),
      imageUrls: this.commonService.noPermission ? [] : this.images.map(({ src }) => src),
      date: this.commonService.formatDate(now, 'YYYY-MM-DD HH:mm'),
      formerStatus: this.checkPoint!.taskCheckPointStatus,
    };
    this.sheet.setPointStatus(record);
    try {
      // A record of this check point may have been rejected since the form was opened.
      const refused = await this.findRefused();
      const corrected = refused && (await this.outbox.correct(refused, this.work)) ? refused : undefined;
      const reply = await this.outbox.submit('checkRecord', record, this.work, corrected);
      if (!reply || isSuccess(reply)) {
        this.eventsService.publish(pointInspected, record);
        return '提交成功';
      }
      // If the user has left the form, the list of unsent records shows the reason.
      if (reply.msg && this.work.isOpen) void this.basePageService.toast({ message: reply.msg });
    } catch {
      this.notSaved();
    }
    return undefined;
  }

  /** Deletes the rejected record after the check point was recorded in another way. */
  protected async forgetRefused(): Promise<void> {
    const refused = await this.findRefused();
    if (refused) await this.outbox.remove(refused);
  }

  /**
   * Returns the id of an earlier record of this check point that the backend rejected. It must be replaced, because it would
   * overwrite the new record if it was sent later.
   */
  private async findRefused(): Promise<number | undefined> {
    const records = await this.outbox.list('checkRecord').catch(() => []);
    return recordsAt(records, this.taskId, this.checkPointId).find(({ refusal }) => refusal)?.id;
  }

  protected notSaved(): void {
    void this.basePageService.toast({ message: '保存下载数据失败' });
  }

  protected async showIndicator(duration: number): Promise<void> {
    this.indicator = await this.basePageService.loading({ duration });
  }

  private valid(): boolean {
    const message = this.sheet.validData() || this.photos?.valid();
    this.revision++;
    if (!message) return true;
    void this.basePageService.toast({ message });
    const { unfinished, devices } = this.sheet;
    const card = unfinished ? this.cards?.get(devices.indexOf(unfinished.device)) : this.cards?.last;
    card?.nativeElement.scrollIntoView({ block: 'nearest' });
    return false;
  }
}
