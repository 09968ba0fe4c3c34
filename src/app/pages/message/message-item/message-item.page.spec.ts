/*
 * Tests the message list page with a message service whose list replies wait until a test sends
 * them. `open` clears the recorded calls, creates the page and enters it, which records the first
 * load; `answer` replies to the latest load. The tests cover paging and route changes, deletion,
 * the reload after it, and the jump to the subject of a message. They share `queryParams`, so a
 * test that changes the type has to set it back.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, provideRouter } from '@angular/router';
import { AlertOptions, NavController } from '@ionic/angular';
import { BehaviorSubject, Observable, Subject, firstValueFrom, of } from 'rxjs';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { Page } from '@app/services/request/readers';
import { ReplyEnvelope, isSuccess } from '@app/services/request/reply-envelope';
import { Message, MessageService } from '@app/services/message.service';
import { Orders } from '@app/services/orders';
import { MessageItemPageModule } from './message-item.module';
import { MessageItemPage } from './message-item.page';

describe('MessageItemPage', () => {
  // One entry per list request, in order, with the subject that answers it.
  const loads: { query: { pageIndex: number }; reply: Subject<Page<Message>> }[] = [];
  const navigateForward = vi.fn(() => Promise.resolve(true));
  const toast = vi.fn();
  const setProject = vi.fn();
  // Ignores the options of the order, so `arrived` does not run in these tests.
  const send = async (request: Observable<ReplyEnvelope>) => isSuccess(await firstValueFrom(request));
  const messageService = {
    messageListData: (query: { pageIndex: number }) => {
      const reply = new Subject<Page<Message>>();
      loads.push({ query, reply });
      return reply;
    },
    deleteData: vi.fn(() => of({ status: 200 })),
    getProjectDetail: vi.fn(() => of({ id: 2, projectName: '' })),
    getTaskListDetail: vi.fn(() => of({ rows: [{ id: 5, taskStatus: 1 }], total: 1 })),
  };
  // Project 2 differs from the current project 1, so opening such a message switches the project
  // unless a test overrides it.
  const message = (id: number, more: Partial<Message> = {}): Message => ({
    id,
    title: `${id}`,
    createTime: '2026-03-04 05:06:07',
    content: '',
    messageType: -3,
    projectId: 2,
    ...more,
  });
  // Ids count up from `first`: `rows(26, 1)` is the single message 26.
  const rows = (first: number, count: number) => Array.from({ length: count }, (_, index) => message(first + index));

  const queryOf = (msgType: string) => ({ msgType, alarmMsg: '2' });
  // A BehaviorSubject, so the page receives the type as soon as its constructor subscribes.
  const queryParams = new BehaviorSubject(queryOf('-3'));

  function open(): MessageItemPage {
    loads.length = 0;
    // Forgets the calls but keeps the implementations, so `deleteData` still answers with status
    // 200.
    vi.clearAllMocks();
    // Confirms at once and returns the callback's promise, so awaiting a deletion in a test waits
    // for the whole order.
    const alertCancel = (_options: AlertOptions, confirm: () => void) => confirm();
    TestBed.configureTestingModule({
      imports: [MessageItemPageModule],
      providers: [
        provideRouter([]),
        { provide: ActivatedRoute, useValue: { queryParams } },
        { provide: MessageService, useValue: messageService },
        { provide: BasePageService, useValue: { alertCancel, toast } },
        { provide: Orders, useValue: { send } },
        { provide: CommonService, useValue: { setProject, loadSetPermission: () => undefined, projectId: 1 } },
        { provide: NavController, useValue: { navigateForward } },
      ],
    });
    const page = TestBed.createComponent(MessageItemPage).componentInstance;
    // Ionic calls this hook when it shows a page; `TestBed` does not, so it is called by hand.
    page.ionViewWillEnter();
    return page;
  }

  // By default the total equals the number of rows, which means that there is no further page.
  const answer = (rows: Message[], total = rows.length) => loads.at(-1)!.reply.next({ rows, total });

  it('shows the messages of one type, and whether all of them are loaded', () => {
    const page = open();
    // The route has `alarmMsg` "2", which the query sends as an empty string.
    expect(loads[0].query).toEqual({ pageIndex: 1, pageSize: 25, messageType: '-3', content: '', title: null, alarmMsg: '' });
    answer(rows(1, 25), 26);
    expect(page.isExactly).toBe(false);
    // Not awaited, because the reply is sent only on the next line.
    void page.messages.more();
    answer(rows(26, 1), 26);
    expect([page.tabItems.length, page.isExactly]).toEqual([26, true]);
    // The same parameters again must keep the rows; another type must clear them.
    queryParams.next(queryOf('-3'));
    expect(page.tabItems.length).toBe(26);
    queryParams.next(queryOf('9'));
    expect(page.tabItems).toEqual([]);
    // Restores the type for the tests that follow.
    queryParams.next(queryOf('-3'));
  });

  it('deletes the selected messages once, or a single message', async () => {
    const page = open();
    answer(rows(1, 4));
    page.topDelete();
    page.checkedAll();
    page.selection.toggle(page.tabItems[3], false);
    // Three of the four rows are selected, so the button would select all again.
    expect(page.isSelectAll).toBe(true);
    await page.delectBtn(2);
    expect(messageService.deleteData).toHaveBeenLastCalledWith({ ids: [1, 2, 3] });
    // The successful deletion has emptied the selection, so this press shows a toast and sends
    // nothing. The later count of 2 is the first deletion plus the single one.
    await page.delectBtn(2);
    expect(toast).toHaveBeenCalledWith({ message: '请先选择所需删除项!' });
    await page.deleteItem(message(4));
    expect(messageService.deleteData).toHaveBeenCalledTimes(2);
    expect(messageService.deleteData).toHaveBeenLastCalledWith({ ids: [4] });
  });

  it('reloads as many pages as before after a message is deleted', async () => {
    const page = open();
    answer(rows(1, 25), 60);
    void page.messages.more();
    answer(rows(26, 25), 60);
    // Leaves only the requests made after the deletion. They get no reply, so both pages have to
    // be requested without waiting for each other.
    loads.length = 0;
    await page.deleteItem(message(40));
    expect(loads.map(({ query }) => query.pageIndex)).toEqual([1, 2]);
  });

  it('opens the subject of a message in the project of the message', async () => {
    const page = open();
    const messStr = '消息跳转';
    // Each entry has the fields to override, then the expected arguments of `navigateForward`. The
    // 5 and 1 in the last route come from the reply of `getTaskListDetail`.
    const targets: [Partial<Message>, ...unknown[]][] = [
      [{ messageType: -1 }, '/fire-engine', { queryParams: { time: '2026-03-04', messStr } }],
      [{ messageType: 13, recordId: 9 }, '/earl-stage', { queryParams: { recordId: 9, messStr } }],
      [{ messageType: -3, recordId: 9 }, '/alarm-event', { queryParams: { recordId: 9, messStr } }],
      [{ messageType: 15, recordId: 0 }, '/acousto-device', { queryParams: { messStr } }],
      [{ messageType: 4, recordId: 9 }, '/orders-details', { queryParams: { id: 9 } }],
      [{ messageType: 2, recordId: 9 }, ['/check-point', 5, 1]],
    ];
    for (const [more, ...target] of targets) {
      // Cleared for each target, so that `toHaveBeenCalledOnce` counts a single jump.
      setProject.mockClear();
      await page.jumpPage(message(1, more));
      expect(navigateForward).toHaveBeenLastCalledWith(...target);
      expect(setProject).toHaveBeenCalledOnce();
    }
    // Project 1 is already current: this jump adds a seventh navigation, while `setProject` keeps
    // the one call from the last target.
    await page.jumpPage(message(1, { projectId: 1 }));
    expect([navigateForward.mock.calls.length, setProject.mock.calls.length]).toEqual([targets.length + 1, 1]);
  });

  it('does not switch the project for a message without a subject', async () => {
    const page = open();
    // Three messages but two toasts: the one of type -2 is ignored silently.
    for (const more of [{ messageType: 2, eventType: 99 }, { messageType: 16 }, { messageType: -2 }]) {
      await page.jumpPage(message(1, more));
    }
    // In delete mode, opening a message does nothing, not even a toast.
    page.topDelete();
    await page.jumpPage(message(1));
    expect(setProject).not.toHaveBeenCalled();
    expect(toast.mock.calls.map(([{ message: text }]) => text)).toEqual([
      '当前项为物联报告，不可跳转!',
      '当前项为报表通知，不可跳转!',
    ]);
  });
});
