/*
 * Shows one row per message type, and lets the user filter, mute, delete or open a type. The
 * controls change the filter fields; `loadData` turns them into one query, replaces the running
 * request and fills the rows. When rows arrive, the unread counts are loaded and the alarm total
 * is passed to the store. Muting and deleting go through `Orders` with a check that asks the
 * server whether the change has arrived, and the list is reloaded afterwards. Returning to the app
 * or the screen, and the `messaction` event, also reload it.
 */
import { Component, OnDestroy, OnInit, ViewChild, inject } from '@angular/core';
import { IonRouterOutlet, NavController, ViewDidLeave, ViewWillEnter } from '@ionic/angular';
import { Observable, Subscription, finalize, firstValueFrom, map } from 'rxjs';
import { FilterMenuComponent } from '@app/components/lists/filter-menu/filter-menu.component';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { deviceKinds } from '@app/kinds';
import { Missing, isMissing } from '@app/services/request/readers';
import { ReplyEnvelope } from '@app/services/request/reply-envelope';
import { EventPeriod } from '@app/services/alarm-event';
import { appReturn } from '@app/services/app-return';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { EventBusService } from '@app/services/event-bus.service';
import { MessageType, findMessageKind } from '@app/services/message-kind';
import { MessageCategory, MessageCategoryQuery, MessageService, UnreadCounts } from '@app/services/message.service';
import { periodOf, today } from '@app/services/period';
import { Orders } from '@app/services/orders';
import { StoreService } from '@app/services/store.service';

/**
 * A filter option: `value` goes into the query, and `text` also appears in `filterInfo`.
 */
interface Choice {
  value: number;
  text: string;
  /** Whether messages of this type are never alarms. */
  recordsOnly?: boolean;
}

/**
 * Kinds without a message filter yield an empty array, which `flatMap` drops. It also creates a
 * new array, so sorting does not reorder `deviceKinds`.
 */
const kindTypes: readonly Choice[] = deviceKinds
  .flatMap(({ messages }) => (messages?.filter ? [{ value: messages.type, ...messages.filter }] : []))
  .sort((one, other) => one.place - other.place);
/**
 * A period from this day until today counts as all time, and is not named as a filter.
 */
const firstDay = '2020-01-01';
/**
 * Value of `isNotify` for a muted type; `operaBtn` sends 2 to turn notifications on again.
 */
const muted = 1;

/** List of the message types, each with its latest message. */
@Component({
  selector: 'app-message-center',
  templateUrl: 'message-center.page.html',
  styleUrl: 'message-center.page.scss',
  standalone: false,
})
export class MessageCenterPage implements OnInit, ViewWillEnter, ViewDidLeave, OnDestroy {
  /** Whether the screen was opened above another screen, not as a tab. */
  isOver = false;
  /**
   * The position gives the value: '等级一' is 1 and '等级四' is 4.
   */
  readonly gradeTypes: Choice[] = ['等级一', '等级二', '等级三', '等级四'].map((text, index) => ({ text, value: index + 1 }));
  readonly functionTypes: Choice[] = [
    { value: MessageType.Work, text: '工作通知', recordsOnly: true },
    { value: MessageType.Repair, text: '故障报修通知', recordsOnly: true },
    ...kindTypes,
    { value: 14, text: '大屏消息' },
  ];
  /** "1" alarm messages, "2" all messages. */
  activeTab: '1' | '2' = '1';
  readonly today = today;
  period = periodOf('', '');
  gradeCheckedArrs: number[] = [];
  functionTypeArrs: number[] = [];
  /** Undefined while loading. */
  tableItems?: MessageCategory[];
  msgTotalObjs: Partial<UnreadCounts> = {};
  /** Error message if the rows could not be updated. */
  trouble = '';

  @ViewChild(FilterMenuComponent) private readonly filter?: FilterMenuComponent;
  private readonly messageService = inject(MessageService);
  private readonly storeService = inject(StoreService);
  private readonly commonService = inject(CommonService);
  private readonly basePageService = inject(BasePageService);
  private readonly orders = inject(Orders);
  private readonly navigation = inject(NavController);
  /**
   * Null if the page is not inside a router outlet; `isOver` is false then.
   */
  private readonly outlet = inject(IonRouterOutlet, { optional: true });
  private readonly bus = inject(EventBusService).event;
  /**
   * Kept in a field because `off` needs the same function that `on` received. It also drops the
   * event's argument, which `loadData` would take for a gesture.
   */
  private readonly reload = () => this.loadData();
  private query: MessageCategoryQuery = {};
  /** Names of the active filters: those that select messages, and those that only select types. */
  private filters: { messages: string[]; types: string[] } = { messages: [], types: [] };
  private wasLeft = false;
  private rows?: Subscription;
  private counts?: Subscription;

  constructor() {
    appReturn().subscribe(() => this.loadData());
  }

  private get alarmMsg(): '1' | '' {
    return this.activeTab === '1' ? '1' : '';
  }

  /**
   * True only while a request runs and older rows are still shown. During a first load
   * `tableItems` is undefined, so this is false.
   */
  get isRefreshing(): boolean {
    return this.rows?.closed === false && !!this.tableItems;
  }

  get filterInfo(): string {
    return [...this.filters.messages, ...this.filters.types].join('/');
  }

  ngOnInit(): void {
    this.isOver = this.outlet?.canGoBack() ?? false;
    this.bus.on('messaction', this.reload);
    this.begin();
  }

  /** Loads the messages when the user returns. At first, `ngOnInit` has done so already. */
  ionViewWillEnter(): void {
    if (this.wasLeft) this.begin();
  }

  ionViewDidLeave(): void {
    this.wasLeft = true;
    this.filter?.close();
  }

  ngOnDestroy(): void {
    this.bus.off('messaction', this.reload);
    this.rows?.unsubscribe();
    this.counts?.unsubscribe();
  }

  /**
   * Resets grades and types but keeps the period. Since it loads at once, a new period has to be
   * set before the call.
   */
  changeTab(tab: '1' | '2'): void {
    this.activeTab = tab;
    this.gradeCheckedArrs = [];
    this.functionTypeArrs = [];
    this.loadData();
  }

  loadData(event?: GestureEvent): void {
    const query = this.commonService.buildParams({
      alarmMsg: this.alarmMsg,
      ...this.period,
      eventLevels: this.gradeCheckedArrs,
      messageTypes: this.functionTypeArrs,
    });
    // Ends the previous request first, so a slow old reply can't replace newer rows. Its
    // `finalize` still runs and completes the gesture that started it.
    this.rows?.unsubscribe();
    // If the filters have not changed, the rows stay, and so does the scroll position.
    if (JSON.stringify(query) !== JSON.stringify(this.query) || !this.tableItems?.length) this.tableItems = undefined;
    // Stored after the comparison above, which needs the query of the previous load.
    this.query = query;
    // Taken at load time, so the names describe the rows on screen and not choices that have not
    // been submitted yet. `deleteBtn` relies on this.
    this.filters = this.nameFilters();
    this.rows = this.messageService
      .loadItemData(query)
      .pipe(finalize(() => event?.target.complete()))
      .subscribe((rows) => {
        // After an error, the previous rows stay.
        this.trouble = isMissing(rows) && this.tableItems ? rows.why : '';
        // Without a type, reading or deleting the messages of a row would affect all types.
        const known = rows.filter(({ messageType }) => messageType);
        // If the first load fails, there are no earlier rows to keep: `trouble` stays empty, and
        // the failed result itself becomes the list.
        if (!this.trouble) this.tableItems = known.sort((one, other) => placeOf(one) - placeOf(other));
        this.badgeState();
      });
  }

  isMuted(item: MessageCategory): boolean {
    return item.isNotify === muted;
  }

  async operaBtn(item: MessageCategory): Promise<void> {
    const { messageType: msgType } = item;
    const isNotify = this.isMuted(item) ? 2 : muted;
    // A type without a row counts as done. After sending 1, a row with `isNotify` 1 passes; after
    // sending 2, a row that is still 1 does not.
    const isSet = (row?: MessageCategory) => !row || this.isMuted(row) === (isNotify === muted);
    await this.orders.send(this.messageService.openOffNotice({ msgType, isNotify }), {
      message: 'Please wait...',
      record: `notifications/${msgType}`,
      content: isNotify,
      isRepeatable: true,
      isUpdate: true,
      arrived: () => this.checkCategory(item, isSet),
    });
    this.loadData();
  }

  async deleteBtn(item: MessageCategory): Promise<void> {
    const message = '筛选条件以外的同类消息也会被删除，确定全部删除吗？';
    // Type filters don't count, because they hide whole rows and not messages within a row. With
    // '等级一' chosen, `messages` is not empty and the user is asked first.
    const isFiltered = this.filters.messages.length > 0;
    if (isFiltered && !(await this.basePageService.confirm({ message }))) return;
    // After the confirmation, `isFiltered` is true and allows the deletion of hidden messages, so
    // `deleteType` skips its check for new ones.
    await this.orders.send(() => this.deleteType(item, isFiltered), {
      isRepeatable: true,
      done: '删除成功！',
      refused: '删除失败！',
      arrived: () => this.isDeleted(item),
    });
    this.loadData();
  }

  jumpPage({ messageType }: MessageCategory): void {
    this.messageService.readModifyData({ messageType, alarmMsg: this.alarmMsg }).subscribe();
    // Passes the tab itself, "1" or "2", not the empty string of the getter. The message list
    // turns "2" into an empty string on its side.
    const queryParams = { msgType: messageType, alarmMsg: this.activeTab };
    void this.navigation.navigateForward('/message-item', { queryParams });
    this.basePageService.hideStatusBar();
  }

  /**
   * Accepts one end alone; the other keeps its current value.
   */
  setPeriod({ createTime = this.period.createTime, endTime = this.period.endTime }: Partial<EventPeriod>): void {
    this.period = periodOf(createTime, endTime);
  }

  /**
   * Returns a new array and leaves `chosen` unchanged: toggling 2 in [1, 2] gives [1], and
   * toggling 3 gives [1, 2, 3].
   */
  toggle(chosen: number[], value: number): number[] {
    return chosen.includes(value) ? chosen.filter((other) => other !== value) : [...chosen, value];
  }

  /**
   * Changes only the choices; the rows stay until something calls `loadData`, such as `submit`.
   */
  reset(): void {
    this.period = periodOf('', '');
    this.gradeCheckedArrs = [];
    this.functionTypeArrs = [];
  }

  clearFilters(): void {
    this.reset();
    // Replaces the empty period from `reset` by the one that the screen starts with. The tab stays
    // as it is.
    this.period = periodOf(firstDay);
    this.loadData();
  }

  submit(): void {
    // A period with only one end is dropped as a whole.
    if (!this.period.createTime || !this.period.endTime) this.period = periodOf('', '');
    this.loadData();
  }

  /** Deletes all messages of a type. Without `withHidden`, refuses if there is one that the list does not show yet. */
  private async deleteType(item: MessageCategory, withHidden: boolean): Promise<ReplyEnvelope> {
    // Compares the latest stored message with the one in the row. If the row shows 05:06:07 and
    // the server has 05:06:08 on the same day, the deletion is refused.
    const isShown = (row?: MessageCategory) => !row || row.createTime <= item.createTime;
    const isSeen = withHidden || (await firstValueFrom(this.checkCategory(item, isShown, { alarmMsg: this.alarmMsg })));
    // Must come before the next test: a failure is an object and therefore truthy, so it would
    // pass as "seen" and the messages would be deleted.
    if (isMissing(isSeen)) return { msg: isSeen.why };
    if (!isSeen) return { msg: '有新消息，请查看后再删除' };
    return firstValueFrom(this.messageService.deleteData({ messageType: item.messageType }));
  }

  /** Emits whether a type has no messages except those that have arrived since it was shown. */
  private isDeleted({ messageType, createTime }: MessageCategory): Observable<boolean | Missing> {
    const stored = this.messageService.messageListData({ messageType: `${messageType}`, pageIndex: 1, pageSize: 1000 });
    // An empty page passes, because `every` is true for no elements. A failure is passed on, so
    // that it does not look like a finished deletion.
    return stored.pipe(map((page) => (isMissing(page) ? page : page.rows.every((message) => message.createTime > createTime))));
  }

  /** Reloads a category, and emits the result of `test`. The category is undefined if it has no messages. */
  private checkCategory(
    { messageType }: MessageCategory,
    test: (row?: MessageCategory) => boolean,
    query: MessageCategoryQuery = {},
  ): Observable<boolean | Missing> {
    const stored = this.messageService.loadItemData({ ...query, messageTypes: [messageType] });
    // `find` gives undefined for a category without messages, which the tests accept. A failed
    // request must therefore stay distinct from an empty result.
    return stored.pipe(map((rows) => (isMissing(rows) ? rows : test(rows.find((row) => row.messageType === messageType)))));
  }

  private nameFilters(): typeof this.filters {
    const { createTime, endTime } = this.period;
    // An empty start also counts, because '' sorts before any date. With a start of 2024-05-01,
    // the period is named.
    const isForAllTime = createTime <= firstDay && (!endTime || endTime === today());
    const namesOf = (choices: readonly Choice[], chosen: number[]) =>
      choices.filter(({ value }) => chosen.includes(value)).map(({ text }) => text);
    const grades = namesOf(this.gradeTypes, this.gradeCheckedArrs);
    return {
      messages: isForAllTime ? grades : [`${createTime}至${endTime}`, ...grades],
      types: namesOf(this.functionTypes, this.functionTypeArrs),
    };
  }

  private begin(): void {
    // Set before `changeTab`, which loads the rows with it.
    this.period = periodOf(firstDay);
    this.changeTab('1');
  }

  private badgeState(): void {
    // Drops an older request, so its counts can't replace newer ones.
    this.counts?.unsubscribe();
    this.counts = this.messageService.getUnreadData().subscribe(({ obj }) => {
      this.msgTotalObjs = obj ?? {};
      // Without `obj`, the page's own counts become empty, but the store keeps its last total.
      if (obj) this.storeService.sender.next(obj.alarmMsgTotal);
    });
  }
}

/**
 * Types without a known rank get -1, which places them before ranks from 0 upwards.
 */
const placeOf = ({ messageType }: MessageCategory): number => findMessageKind(messageType)?.rank ?? -1;
