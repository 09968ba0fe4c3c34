/*
 * Lists the messages of the type given by the route, and lets the user search, delete and open
 * them. The route parameters and the search text form the query of the paged list. Deleting the
 * selection and deleting one message share `confirmDelete`, which sends the ids and then refreshes
 * the rows. Opening a message looks up its work order if it has one, then switches the project,
 * then navigates, all within the `opening` guard. Leaving the screen emits `messaction`, on which
 * the message center reloads.
 */
import { Component, OnDestroy, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController, ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { PagedList } from '@app/components/lists/paged-list';
import { Selection } from '@app/components/lists/selection';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { Paging, isMissing, rowsOf } from '@app/services/request/readers';
import { appReturn } from '@app/services/app-return';
import { queryChanges } from '@app/screen';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { EventBusService } from '@app/services/event-bus.service';
import { MessageType } from '@app/services/message-kind';
import { Message, MessageListQuery, MessageService, StartedTask } from '@app/services/message.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { Orders } from '@app/services/orders';
import { Stay } from '@app/services/stay';
import { messageTarget } from './message-target';

/** `eventType` of work messages about a report. */
const iotReport = 99;
/** All states except "not started". */
const startedTasks = [1, 2, 3, 4];

/** List of the messages of one type. */
@Component({
  selector: 'app-message-item',
  templateUrl: 'message-item.page.html',
  styleUrl: 'message-item.page.scss',
  standalone: false,
})
export class MessageItemPage implements ViewWillEnter, ViewWillLeave, OnDestroy {
  msgType = '';
  alarmMsg = '';
  readonly tabForm: { content: string; title: string | null } = { content: '', title: null };
  /**
   * The callbacks read `messageService` only when they are called, so it may be initialised
   * further down.
   */
  readonly messages = new PagedList<Message, MessageListQuery>({
    load: (query) => this.messageService.messageListData(query),
    query: () => this.query(),
    pageSize: 25,
  });
  isDelete = false;
  /** The messages to delete. */
  readonly selection = new Selection<Message>();
  /** The message whose subject is loading. */
  opened?: Message;

  private readonly messageService = inject(MessageService);
  private readonly commonService = inject(CommonService);
  private readonly basePageService = inject(BasePageService);
  private readonly orders = inject(Orders);
  private readonly navigation = inject(NavController);
  private readonly bus = inject(EventBusService).event;
  private readonly opening = new OneAtATime();
  private readonly stay = new Stay();

  constructor() {
    // The defaults replace missing parameters by '', so no value of the previous route remains.
    queryChanges(inject(ActivatedRoute)).subscribe(({ msgType = '', alarmMsg = '' }) => {
      Object.assign(this, { msgType, alarmMsg });
      // The router reuses this screen for messages of another kind.
      this.messages.clear();
    });
    appReturn().subscribe(() => void this.messages.refresh());
  }

  /** Whether the button selects all loaded messages; otherwise, it deselects them. */
  get isSelectAll(): boolean {
    // One unselected row is enough for true; with 3 of 4 selected, the button selects all.
    return !this.selection.hasAll(this.tabItems);
  }

  /** Whether all messages are loaded. */
  get isExactly(): boolean {
    // False for an empty list, although nothing more can be loaded then.
    return this.tabItems.length > 0 && !this.messages.hasNext;
  }

  get tabItems(): Message[] {
    return this.messages.rows;
  }

  /**
   * Ionic keeps a page alive below the one opened above it, so this hook also runs when the user
   * returns from the subject of a message.
   */
  ionViewWillEnter(): void {
    void this.messages.refresh();
  }

  ionViewWillLeave(): void {
    // Messages may have been deleted here, so the message center has to update its rows and
    // counts.
    this.bus.emit('messaction');
  }

  ngOnDestroy(): void {
    this.messages.stop();
  }

  doRefresh(event: GestureEvent): void {
    void this.messages.reload().then(() => event.target.complete());
  }

  searchCon(event: Event): void {
    this.tabForm.content = (event.target as HTMLInputElement).value ?? '';
    void this.messages.renew('search');
  }

  topDelete(): void {
    this.isDelete = true;
  }

  checkedAll(): void {
    this.selection.toggleAll(this.tabItems);
  }

  /** Handles the buttons of the delete mode: 1 ends it, 2 deletes the selected messages. */
  async delectBtn(button: 1 | 2): Promise<void> {
    if (button === 1) {
      this.selection.clear();
      this.isDelete = false;
    } else if (this.selection.size) {
      // Passes a function, so the ids are read after the user has confirmed.
      await this.confirmDelete('确定删除所选项消息!', () => this.selection.ids);
    } else {
      await this.basePageService.toast({ message: '请先选择所需删除项!' });
    }
  }

  deleteItem({ id }: Message): Promise<void> {
    // The selection is cleared inside the callback, so cancelling the dialog keeps it.
    return this.confirmDelete('确定删除此条消息!', () => {
      this.selection.clear();
      return [id];
    });
  }

  async jumpPage(item: Message): Promise<void> {
    if (this.isDelete || item.messageType === MessageType.FireEye) return;
    const { messageType, eventType, projectId, recordId } = item;
    // The refusals come before `opening.run`, so they neither send a request nor switch the
    // project.
    if (messageType === MessageType.Work && eventType === iotReport) return this.refuse('当前项为物联报告，不可跳转!');
    if (messageType === MessageType.Report) return this.refuse('当前项为报表通知，不可跳转!');
    // Only these two types must have a record; others can be opened with `recordId` 0.
    const needsRecord = messageType === MessageType.Work || messageType === MessageType.Repair;
    if (!projectId || (needsRecord && !recordId)) return this.refuse('消息数据不完整，无法打开');
    await this.opening.run(async () => {
      this.opened = item;
      // `finally` resets `opened` after a failure too, and still passes the error on.
      await this.openTarget(item).finally(() => (this.opened = undefined));
    });
  }

  private async openTarget(item: Message): Promise<void> {
    // Loaded first, so that the project is not switched if the work order can't be opened.
    const task = item.messageType === MessageType.Work && (await this.getTaksListData(item));
    // `task` is false for other message types, which must go on, and undefined if the work order
    // was not found, which must stop. Hence the strict comparison; it also comes first, so a
    // missing work order leaves the project unchanged.
    if (task === undefined || !(await this.getProjectPart(item))) return;
    if (task) return void this.navigation.navigateForward(['/check-point', task.id, task.taskStatus]);
    const target = messageTarget(item);
    if (target) void this.navigation.navigateForward(target.path, { queryParams: target.queryParams });
  }

  private query(): MessageListQuery {
    // "1" stays "1"; "2" and an empty value both become ''.
    return { messageType: this.msgType, ...this.tabForm, alarmMsg: Number(this.alarmMsg) === 1 ? '1' : '' };
  }

  private confirmDelete(message: string, chosen: () => number[]): Promise<void> {
    return this.basePageService.alertCancel({ header: '删 除', message }, async () => {
      const ids = chosen();
      // One missing or zero id stops the whole deletion, before anything is sent.
      if (!ids.every(Boolean)) return void this.refuse('消息数据不完整，无法删除');
      // Reads without the search text, so that a message outside the search results is not
      // mistaken for a deleted one.
      const read = (page: Paging) => this.messageService.messageListData({ ...this.query(), content: '', ...page });
      const order = { refused: '删除失败！', isRepeatable: true, arrived: () => this.selection.deselectDeleted(read, ids) };
      // Success empties the selection. After a failure, only messages that are gone are
      // deselected, so the user can try again with the rest.
      if (await this.orders.send(this.messageService.deleteData({ ids }), order)) this.selection.clear();
      else void this.selection.deselectDeleted(read);
      // Runs after success and failure alike. It is not awaited, so the deletion resolves before
      // the new rows arrive.
      void this.messages.refresh();
    });
  }

  private refuse(message: string): Promise<void> {
    return this.basePageService.toast({ message });
  }

  /** Switches to the project of the message. Resolves to whether it is the current project now. */
  private async getProjectPart({ projectId }: Message): Promise<boolean> {
    // `Number` lets an id that arrives as a string match. For the current project, nothing is
    // requested or set.
    if (Number(projectId) === this.commonService.projectId) return true;
    const project = await this.stay.during(this.messageService.getProjectDetail({ id: projectId }));
    // After a failed request, a toast already shows the reason.
    if (isMissing(project)) return false;
    // The toast's promise has no useful value, so it is turned into false, which stops
    // `openTarget`.
    if (!project?.id) return this.refuse('未找到消息所属的项目').then(() => false);
    this.commonService.setProject(project);
    // Takes no project as an argument, so it has to follow `setProject`.
    this.commonService.loadSetPermission();
    return true;
  }

  /** Loads the id and the status of a work order, which are part of its route. */
  private async getTaksListData({ recordId: id, projectId }: Message): Promise<StartedTask | undefined> {
    const query = { id, projectId, taskStatusArr: startedTasks, pageIndex: 1, pageSize: 10 };
    // Only the first row is used. An empty list leaves `task` undefined, and `openTarget` stops
    // after the toast.
    const [task] = rowsOf(await this.stay.during(this.messageService.getTaskListDetail(query)));
    if (!task) void this.refuse('获取工单信息失败');
    return task;
  }
}
