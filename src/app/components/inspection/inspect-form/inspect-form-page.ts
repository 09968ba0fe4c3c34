import { Directive, ElementRef, OnInit, QueryList, ViewChild, ViewChildren, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { ViewWillLeave } from '@ionic/angular';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { EventsService } from '@app/services/events.service';
import { BegunWork } from '@app/services/kept/begun-work';
import { HandedInRecord, recordsAt, sheetName } from '@app/services/kept/check-record-delivery';
import { Outbox } from '@app/services/kept/outbox';
import { OneAtATime } from '@app/services/one-at-a-time';
import { PhotoImage } from '@app/services/photo/photo.service';
import { RefreshService } from '@app/services/refresh.service';
import { isSuccess } from '@app/services/request/reply-envelope';
import { CheckItem, DeviceCheckRecord, Task, TaskCheckPoint, pointInspected } from '@app/services/task';
import { getTaskName } from '@app/components/inspection/check-sheet/check-item-tips';
import { CheckSheet } from '@app/components/inspection/check-sheet/check-sheet';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { PhotoComponent } from '@app/components/ui/photo/photo.component';

/**
 * Records what was found at one check point of a work order. Where the point comes from and where its record goes is said
 * by the screens that derive from it.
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
  /** What came in place of the check point, once that is known. */
  none?: readonly never[];
  /** Fault types come from the phone. */
  isOffline = false;
  /** Rises when marks of the sheet changed that no tap of the user's set. */
  revision = 0;
  /** Where the back button leads, if not to the screen below. */
  backTo?: string | unknown[];
  readonly submission = new OneAtATime();

  protected readonly commonService = inject(CommonService);
  protected readonly basePageService = inject(BasePageService);
  protected readonly refreshService = inject(RefreshService);
  @ViewChild(PhotoComponent) protected photos?: PhotoComponent;
  /** Those of the devices, and after them that of the photos. */
  @ViewChildren('card') private readonly cards?: QueryList<ElementRef<HTMLElement>>;
  protected readonly work = new BegunWork(sheetName, {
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
  /** What an incomplete item is told by. */
  protected abstract incomplete(item: CheckItem): string;
  /** Keeps or sends the record, and gives what to tell the user once that is done; nothing when it could not be done. */
  protected abstract save(): Promise<string | undefined>;

  ngOnInit(): void {
    this.back = this.basePageService.wayBack(this.backTo);
    this.loadData();
  }

  /** Answers stay: only a sheet that is still empty is loaded again. */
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

  protected async show(checkPoint: P | undefined, task: Task | undefined, devices: DeviceCheckRecord[]): Promise<void> {
    // Throws if the reply had no device list. Without `checkPoint`, the sheet can't be submitted.
    const sheet = new CheckSheet(devices, (item) => this.incomplete(item));
    const isFirst = !this.checkPoint && !!checkPoint;
    const refused = isFirst ? await this.findRefused() : undefined;
    // It may be on its way once more, which takes its time.
    const record = refused && (await this.outbox.correct<HandedInRecord>(refused, this.work));
    if (refused && !record) return this.back();
    this.none = [];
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

  /** Hands the record in, and gives what to tell the user. It belongs to the project in which the sheet was opened. */
  protected async handIn(): Promise<string | undefined> {
    const now = new Date();
    const createTime = this.commonService.formatDate(now, 'YYYY-MM-DD HH:mm:ss');
    const record: HandedInRecord = {
      ...this.checkPoint!,
      projectId: this.checkPoint!.projectId ?? this.projectId,
      taskId: this.taskId,
      taskName: this.task?.taskName ?? '',
      checkRecords: this.sheet.devices.map((device) => ({ ...device, createTime })),
      imageUrls: this.commonService.noPermission ? [] : this.images.map(({ src }) => src),
      date: this.commonService.formatDate(now, 'YYYY-MM-DD HH:mm'),
      formerStatus: this.checkPoint!.taskCheckPointStatus,
    };
    this.sheet.setPointStatus(record);
    try {
      // It may have been refused since the sheet was opened.
      const refused = await this.findRefused();
      const corrected = refused && (await this.outbox.correct(refused, this.work)) ? refused : undefined;
      const reply = await this.outbox.submit('checkRecord', record, this.work, corrected);
      if (!reply || isSuccess(reply)) {
        this.eventsService.publish(pointInspected, record);
        return '提交成功';
      }
      // Who has left the sheet finds the record with those that wait, and the reason there.
      if (reply.msg && this.work.isOpen) void this.basePageService.toast({ message: reply.msg });
    } catch {
      this.notSaved();
    }
    return undefined;
  }

  /** Once the point is recorded elsewhere, what was refused is not sent any more. */
  protected async forgetRefused(): Promise<void> {
    const refused = await this.findRefused();
    if (refused) await this.outbox.remove(refused);
  }

  /** A record of this point that the backend did not take: if it went out later, it would count for more than this one. */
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
