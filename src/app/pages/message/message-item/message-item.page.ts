import { Component, OnDestroy, ViewChild, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { IonContent, NavController, ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { Subscription, finalize, firstValueFrom } from 'rxjs';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { isSuccess } from '@app/services/request/reply-envelope';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { EventBusService } from '@app/services/event-bus.service';
import { Message, MessageService } from '@app/services/message.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { messageTarget } from './message-target';

const kinds = { fireEye: -2, work: 2, report: 16 };
/** On a work notice: it tells of a report. */
const iotReport = 99;
/** Every status but "not started". */
const startedTasks = [1, 2, 3, 4];

/** The messages of one kind. */
@Component({
  selector: 'app-message-item',
  templateUrl: 'message-item.page.html',
  styleUrl: 'message-item.page.scss',
  standalone: false,
})
export class MessageItemPage implements ViewWillEnter, ViewWillLeave, OnDestroy {
  msgType = '';
  alarmMsg = '';
  tabForm = { content: '', title: null, pageIndex: 1, pageSize: 25, totalCount: 0 };
  tabItems: Message[] = [];
  loading = true;
  /** Scrolling to the end asks for the next page. */
  hasMore = false;
  /** Every message is loaded. */
  isExactly = false;
  isDelete = false;
  /** The messages chosen to be deleted, also those that a search hides. */
  deleteIds = new Set<number>();

  @ViewChild(IonContent) private readonly content?: IonContent;
  private readonly messageService = inject(MessageService);
  private readonly commonService = inject(CommonService);
  private readonly basePageService = inject(BasePageService);
  private readonly navigation = inject(NavController);
  private readonly bus = inject(EventBusService).event;
  private readonly opening = new OneAtATime();
  private load?: Subscription;

  constructor() {
    inject(ActivatedRoute)
      .queryParamMap.pipe(takeUntilDestroyed())
      .subscribe((query) => {
        this.msgType = query.get('msgType') ?? '';
        this.alarmMsg = query.get('alarmMsg') ?? '';
      });
  }

  /** The control that selects all loaded messages would now do so, and not the reverse. */
  get isSelectAll(): boolean {
    return !this.tabItems.length || this.tabItems.some(({ id }) => !this.deleteIds.has(id));
  }

  ionViewWillEnter(): void {
    this.reload();
  }

  ionViewWillLeave(): void {
    this.bus.emit('messaction');
  }

  ngOnDestroy(): void {
    this.load?.unsubscribe();
  }

  reload(event?: GestureEvent): void {
    this.tabForm.pageIndex = 1;
    this.tabItems = [];
    this.hasMore = false;
    void this.content?.scrollToTop();
    this.loadData(event);
  }

  loadMore(event: GestureEvent): void {
    this.tabForm.pageIndex++;
    this.loadData(event);
  }

  searchCon(event: Event): void {
    this.tabForm.content = (event.target as HTMLInputElement).value ?? '';
    this.reload();
  }

  topDelete(): void {
    this.isDelete = true;
  }

  singleChecked({ id }: Message, isChecked: boolean): void {
    if (isChecked) this.deleteIds.add(id);
    else this.deleteIds.delete(id);
  }

  checkedAll(): void {
    const isChecked = this.isSelectAll;
    this.tabItems.forEach((item) => this.singleChecked(item, isChecked));
  }

  /** The buttons of the delete mode: 1 leaves it, 2 deletes what is chosen. */
  async delectBtn(button: 1 | 2): Promise<void> {
    if (button === 1) {
      this.deleteIds.clear();
      this.isDelete = false;
    } else if (this.deleteIds.size) {
      await this.confirmDelete('确定删除所选项消息!', () => [...this.deleteIds]);
    } else {
      await this.basePageService.toast({ message: '请先选择所需删除项!' });
    }
  }

  deleteItem({ id }: Message): Promise<void> {
    return this.confirmDelete('确定删除此条消息!', () => {
      this.deleteIds.clear();
      return [id];
    });
  }

  async jumpPage(item: Message): Promise<void> {
    if (this.isDelete || item.messageType === kinds.fireEye) return;
    const { messageType, eventType } = item;
    if (messageType === kinds.work && eventType === iotReport) return this.refuse('当前项为物联报告，不可跳转!');
    if (messageType === kinds.report) return this.refuse('当前项为报表通知，不可跳转!');
    await this.opening.run(async () => {
      await this.getProjectPart(item);
      if (messageType === kinds.work) return this.getTaksListData(item);
      const target = messageTarget(item);
      if (target) void this.navigation.navigateForward(target.path, { queryParams: target.queryParams });
    });
  }

  private loadData(event?: GestureEvent): void {
    const { content, title, pageIndex, pageSize } = this.tabForm;
    const alarmMsg = Number(this.alarmMsg) === 1 ? '1' : '';
    this.isExactly = false;
    this.loading = true;
    this.load?.unsubscribe();
    this.load = this.messageService
      .messageListData({ pageIndex, pageSize, messageType: this.msgType, content, title, alarmMsg })
      .pipe(finalize(() => event?.target.complete()))
      .subscribe(({ object }) => {
        this.loading = false;
        if (object) this.take(object);
        else this.loadFailed();
      });
  }

  private take({ list, totalCount }: { list?: Message[]; totalCount?: number }): void {
    this.tabItems = [...this.tabItems, ...(list ?? [])];
    this.tabForm.totalCount = totalCount ?? 0;
    this.hasMore = this.tabItems.length < this.tabForm.totalCount;
    this.isExactly = this.tabItems.length > 0 && !this.hasMore;
  }

  /** The next scroll asks for the same page again. */
  private loadFailed(): void {
    this.tabForm.pageIndex--;
    this.hasMore = true;
  }

  private confirmDelete(message: string, chosen: () => number[]): Promise<void> {
    return this.basePageService.alertCancel({ header: '删 除', message }, async () => {
      const ids = chosen();
      const reply = await firstValueFrom(this.messageService.deleteData({ ids }));
      if (isSuccess(reply)) ids.forEach((id) => this.deleteIds.delete(id));
      this.reload();
    });
  }

  private refuse(message: string): Promise<void> {
    return this.basePageService.toast({ message });
  }

  /** Makes the message's project the current one; without an answer the current one stays. */
  private async getProjectPart({ projectId }: Message): Promise<void> {
    const reply = await firstValueFrom(this.messageService.getProjectDetail({ id: projectId }));
    if (!isSuccess(reply) || !reply.obj) return;
    this.commonService.setProject(reply.obj);
    this.commonService.loadSetPermission();
  }

  /** Opens the work order of a work notice, which names its task. */
  private async getTaksListData({ recordId }: Message): Promise<void> {
    const reply = await firstValueFrom(
      this.messageService.getTaskListDetail({
        id: recordId,
        projectId: this.commonService.projectId,
        taskStatusArr: startedTasks,
        taskType: 0,
        pageIndex: 1,
        pageSize: 10,
      }),
    );
    if (!isSuccess(reply)) return this.refuse('获取工单信息失败');
    const [task] = reply.object?.list ?? [];
    if (task) void this.navigation.navigateForward(['/check-point', task.id, task.taskStatus]);
  }
}
