import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { firstValueFrom, timer } from 'rxjs';
import { TextareaPopoverComponent } from '@app/components/ui/textarea-popover/textarea-popover.component';
import { Step, WorkOrderPage } from '@app/components/inspection/work-order/work-order-page';
import { EventsService } from '@app/services/events.service';
import { SubmittedRecord } from '@app/services/kept/check-record-delivery';
import { Outbox, WaitingItem } from '@app/services/kept/outbox';
import { OneAtATime } from '@app/services/one-at-a-time';
import {
  CheckPointRow,
  CheckResult,
  ReviewStatus,
  TaskCheckPoint,
  TaskStatus,
  isSubmitted,
  pointInspected,
} from '@app/services/task';
import { TaskService } from '@app/services/task.service';
import { Order, Orders } from '@app/services/orders';

/** Maximum time in ms to wait for unsent records before the work order is submitted. */
const maxWait = 10_000;

@Component({
  selector: 'app-device-list',
  templateUrl: '../../../components/inspection/work-order/work-order-page.html',
  styleUrl: '../../../components/inspection/work-order/work-order-page.scss',
  standalone: false,
})
export class DeviceListPage extends WorkOrderPage {
  readonly title = '巡查工单详情';
  /** Status of the work order when the screen was opened, which determines the available actions. */
  readonly taskStatus = Number(inject(ActivatedRoute).snapshot.paramMap.get('status'));
  readonly showsRate = this.taskStatus === TaskStatus.CheckPending;
  readonly btns = [
    ...(this.taskStatus === TaskStatus.Executing ? [{ name: '提交任务', eve: 'submit' }] : []),
    { name: '筛选', eve: 'filter' },
  ];
  override place = { buildingId: -1, floorId: -1 };

  private readonly orders = inject(Orders);
  private readonly taskService = inject(TaskService);
  protected readonly fetch = this.taskService.getDeviceList;
  private readonly outbox = inject(Outbox);
  private readonly saving = new OneAtATime();
  private readonly review = this.taskService.prepareReview(this.id, (task) => isSubmitted(task) && task.isReview !== 1);
  /** The entered reason, so that the user needn't type it again if the request fails. */
  private reason = '';

  constructor() {
    super();
    const inspected = inject(EventsService).getActiveValue<TaskCheckPoint & { taskId: number }>(pointInspected);
    inspected.pipe(takeUntilDestroyed()).subscribe((point) => point.taskId === this.id && void this.markInspected(point));
  }

  get nextSteps(): Step[] {
    if (this.showsRate && this.task.isReview === 1) {
      return [
        { text: '驳回', color: 'light', run: () => this.reject() },
        { text: '通过', run: () => this.pass() },
      ];
    }
    const isDone = this.taskStatus === TaskStatus.Executing && this.isExecuting && !this.task.noCheckedCount;
    return isDone ? [{ text: '提交任务', run: () => this.submitTaskAlert() }] : [];
  }

  choose(choice: string): void {
    if (choice === 'submit') void this.submitTaskAlert();
  }

  goView({ taskCheckPointStatus, checkPointId, waitingId }: CheckPointRow): void {
    const { id, taskStatus } = this.task;
    if (waitingId) {
      void this.navigation.navigateForward(['/patrol-record', id, checkPointId, -1, waitingId]);
    } else if (taskCheckPointStatus !== CheckResult.Undetected) {
      void this.navigation.navigateForward(['/patrol-record', id, checkPointId, taskStatus, 0]);
    } else if (this.isExecuting) {
      void this.navigation.navigateForward(['/inspect', id, checkPointId]);
    }
  }

  /** Submits the work order. Asks for a confirmation if check points are left or records could not be sent. */
  async submitTaskAlert(): Promise<void> {
    if ((await this.findUnsent()).length) {
      const sent = this.outbox.sendAll().catch(() => undefined);
      // Reloads the counts, because the check points of rejected records are open again.
      const counted = sent.then(() => this.pages.refresh());
      const waiting = Promise.race([counted, firstValueFrom(timer(maxWait))]);
      await this.basePageService.whileLoading(waiting, { message: '上传中，请稍等...' });
    }
    const isUnsent = (await this.findUnsent()).length > 0;
    if (this.task.noCheckedCount === 0 && !isUnsent) return this.submitTask();
    const message = this.task.noCheckedCount ? '还有巡查点未检，确定提交吗？' : '还有巡查记录未上传，确定提交吗？';
    await this.basePageService.alertCancel({ message }, () => void this.submitTask());
  }

  submitTask(): Promise<void> {
    return this.saving.run(async () => {
      const back = this.basePageService.wayBack();
      const arrived = () => this.taskService.checkTask(this.id, isSubmitted);
      const outcome: Order = {
        message: '正在提交，请稍等',
        done: '提交成功',
        shownBy: ['TaskListPage'],
        isRepeatable: true,
        arrived,
      };
      if (await this.orders.send(this.taskService.submitTask([this.id]), outcome)) back();
      // The request may have succeeded although the reply was lost.
      else void this.pages.refresh();
    });
  }

  async pass(): Promise<void> {
    const reason = await this.overlays.form<string, TextareaPopoverComponent>(TextareaPopoverComponent, {
      title: '通过',
      placeholder: '请输入通过理由(必填）',
      describe: this.reason,
    });
    if (reason) await this.reviewTask((this.reason = reason));
  }

  reject(): void {
    void this.navigation.navigateForward(['/reject-job', this.task.id]);
  }

  protected override taken(...page: Parameters<WorkOrderPage['taken']>): void {
    super.taken(...page);
    void this.markWaiting();
  }

  /** Marks a check point as inspected. If its record is still on the phone, the row opens that record. */
  private async markInspected(point: TaskCheckPoint): Promise<void> {
    await this.markWaiting();
    this.mark(point);
  }

  private async markWaiting(): Promise<void> {
    for (const { id, value, refusal } of await this.findUnsent()) if (!refusal) this.mark(value, id);
  }

  /** Returns the records of this work order that are not sent yet. */
  private async findUnsent(): Promise<WaitingItem<SubmittedRecord>[]> {
    const records = await this.outbox.list('checkRecord').catch(() => []);
    return records.filter(({ value }) => value.taskId === this.id);
  }

  /** Shows a check point as inspected before the backend has processed its record. */
  private mark({ checkPointId, taskCheckPointStatus }: TaskCheckPoint, waitingId?: number): void {
    const point = this.list.find((row) => row.checkPointId === checkPointId);
    if (point?.taskCheckPointStatus !== CheckResult.Undetected) return;
    Object.assign(point, { taskCheckPointStatus, waitingId });
    const { noCheckedCount = 1, faultCount = 0, normalCount = 0 } = this.task;
    const isFaulty = taskCheckPointStatus === CheckResult.Fault;
    const found = isFaulty ? { faultCount: faultCount + 1 } : { normalCount: normalCount + 1 };
    this.task = { ...this.task, noCheckedCount: noCheckedCount - 1, ...found };
  }

  private reviewTask(reviewOpinion: string): Promise<void> {
    return this.saving.run(async () => {
      const request = this.review.send({ reviewStatus: ReviewStatus.Passed, taskIds: [this.id], reviewOpinion });
      const isPassed = await this.orders.send(request, {
        done: '通过成功',
        shownBy: ['TaskListPage'],
        isRepeatable: true,
        content: reviewOpinion,
        arrived: this.review.arrived,
      });
      // After a failure, the button stays, so that the user can open the written reason again.
      if (!isPassed) return;
      this.task = { ...this.task, isReview: 0 };
      void this.pages.refresh();
    });
  }
}
