import { DestroyRef, Directive, ElementRef, OnInit, QueryList, ViewChild, ViewChildren, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { ViewWillLeave } from '@ionic/angular';
import { PhoneService } from '@app/platform/phone';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { RefreshService } from '@app/services/refresh.service';
import { CheckItem, DeviceCheckRecord, Task, TaskCheckPoint } from '@app/services/task';
import { getTaskName } from '@app/components/inspection/check-sheet/check-item-tips';
import { CheckSheet } from '@app/components/inspection/check-sheet/check-sheet';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { preventSwipeBack } from '@app/components/ui/back-button/swipe-back';
import { PhotoComponent } from '@app/components/ui/photo/photo.component';
import { SheetDraft } from './sheet-draft';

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
  private readonly draft = new SheetDraft(this.taskId, this.checkPointId);
  private indicator?: HTMLIonLoadingElement;

  constructor() {
    preventSwipeBack();
    inject(PhoneService)
      .paused.pipe(takeUntilDestroyed())
      .subscribe(() => this.keepDraft());
    inject(DestroyRef).onDestroy(() => (this.draft.isOurs || this.submission.busy ? this.draft.remove() : this.keepDraft()));
  }

  abstract get executors(): string;
  abstract get isLoading(): boolean;

  get location(): string {
    const { buildingName = '', floorName = '', pointLocation = '' } = this.checkPoint ?? {};
    return `${buildingName ?? ''}${floorName ?? ''}${pointLocation ?? ''}`;
  }

  abstract loadData(event?: GestureEvent): void;
  abstract doRefresh(event: GestureEvent): void;
  /** What an incomplete item is told by. */
  protected abstract incomplete(item: CheckItem): string;
  /** Keeps or sends the record, and gives what to tell the user once that is done; nothing when it could not be done. */
  protected abstract save(photos: PhotoComponent): Promise<string | undefined>;

  ngOnInit(): void {
    this.loadData();
  }

  ionViewWillLeave(): void {
    void this.indicator?.dismiss();
  }

  submit(): Promise<void> {
    return this.submission.run(async () => {
      // A sheet that could not be loaded has nothing to record.
      if (!this.checkPoint || !this.photos) return;
      await this.photos.settled();
      if (!this.valid()) return;
      const back = this.basePageService.wayBack(this.backTo);
      const message = await this.save(this.photos).finally(() => this.indicator?.dismiss());
      if (!message) return;
      void this.basePageService.toast({ message });
      back();
    });
  }

  protected async show(checkPoint: P | undefined, task: Task | undefined, devices: DeviceCheckRecord[]): Promise<void> {
    const answers = this.checkPoint ? undefined : await this.draft.find();
    this.checkPoint = checkPoint;
    this.task = task;
    this.title = getTaskName(task?.taskType);
    this.sheet = new CheckSheet(devices, (item) => this.incomplete(item));
    if (!answers) return;
    this.sheet.restore(answers.devices);
    this.photos?.images.push(...answers.images);
  }

  protected notSaved(): void {
    void this.basePageService.toast({ message: '保存下载数据失败' });
  }

  protected async showIndicator(duration: number): Promise<void> {
    this.indicator = await this.basePageService.loading({ duration });
  }

  private keepDraft(): void {
    if (this.checkPoint) this.draft.keep({ devices: this.sheet.devices, images: this.photos?.images ?? [] });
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
