import { Injectable } from '@angular/core';
import { askOnce } from './request/ask-once';
import { BackendService, Operation } from './request/backend.service';
import { ListReply, ObjReply, ObjectReply, ReplyEnvelope } from './request/reply-envelope';
import { Project } from './session/signed-in-state';

/** One kind of messages, with the latest message of that kind. */
export interface MessageCategory {
  messageType: number;
  /** "1" while the kind holds unread messages. */
  messageStatus: string;
  unreadCount: number;
  /** 1 when the user switched this kind's notifications off. */
  isNotify: number;
  createTime: string;
  content: string;
}

export interface Message {
  id: number;
  title: string;
  createTime: string;
  /** Rich text. */
  content: string;
  messageType: number;
  /** 99 on a work notice: a report that leads nowhere. */
  eventType?: number;
  /** What the message is about: an event, a task or a repair order. */
  recordId?: number;
  projectId: number;
}

export interface UnreadCounts {
  msgTotal: number;
  alarmMsgTotal: number;
}

/** "1" asks for alarm messages only. */
type AlarmMark = '1' | '';

export type MessageCategoryQuery = Partial<{
  alarmMsg: AlarmMark;
  createTime: string;
  endTime: string;
  eventLevels: number[];
  messageTypes: number[];
}>;

export interface MessageListQuery {
  pageIndex: number;
  pageSize: number;
  messageType: string;
  content?: string;
  title?: string | null;
  alarmMsg?: AlarmMark;
}

export interface TaskQuery {
  id?: number;
  projectId: number | '';
  taskStatusArr: number[];
  taskType?: number;
  pageIndex: number;
  pageSize: number;
}

/** The user's messages, and the lookups that opening one needs. */
@Injectable({ providedIn: 'root' })
export class MessageService extends BackendService {
  readonly loadItemData: Operation<MessageCategoryQuery, ListReply<MessageCategory>> = this.operation(
    'baseUrl8',
    '/message/findMessageCategoryList',
    { always: true },
  );
  /** `isNotify` 1 switches the notifications of a kind off, 2 switches them on. */
  readonly openOffNotice: Operation<{ msgType: number; isNotify: 1 | 2 }, ReplyEnvelope> = this.operation(
    'baseUrl8',
    '/message/saveUserMsgManage',
  );
  readonly deleteData: Operation<{ messageType: number } | { ids: number[] }, ReplyEnvelope> = this.operation(
    'baseUrl8',
    '/message/deleteMessage',
  );
  readonly messageListData: Operation<MessageListQuery, ObjectReply<{ list?: Message[]; totalCount?: number }>> = this.operation(
    'baseUrl8',
    '/message/findMessageList',
  );
  private readonly readUnread: Operation<void, ObjReply<UnreadCounts>> = this.operation(
    'baseUrl8',
    '/message/findByUserUnreadMessageCount',
    { always: true, failed: 'throw' },
  );
  readonly getUnreadData = askOnce(this.readUnread, () => this.state.session);
  readonly readModifyData: Operation<{ messageType: number; alarmMsg: AlarmMark }, ReplyEnvelope> = this.operation(
    'baseUrl8',
    '/message/updateMessageStatus',
  );
  /** The project that a message belongs to, whichever one is current. */
  readonly getProjectDetail: Operation<{ id: number }, ObjReply<Project>> = this.operation(
    'baseUrl2',
    '/project/findById/{projectId}',
  );
  readonly getTaskListDetail: Operation<TaskQuery, ObjectReply<{ list?: { id: number; taskStatus: number }[] }>> = this.operation(
    'baseUrl4',
    '/task/findMyTaskList/{projectId}',
  );
}
