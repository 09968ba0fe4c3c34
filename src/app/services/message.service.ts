import { Injectable } from '@angular/core';
import { BackendService } from './request/backend.service';
import { list, page, record, reply } from './request/readers';
import { ObjReply } from './request/reply-envelope';
import { Project } from './session/signed-in-state';

/** One kind of messages, with the latest message of that kind. */
export interface MessageCategory {
  messageType: number;
  /** "1" if there are unread messages of this kind. */
  messageStatus: string;
  unreadCount: number;
  /** 1 if the user has turned off the notifications of this kind. */
  isNotify: number;
  createTime: string;
  content: string;
}

export interface Message {
  id: number;
  title: string;
  createTime: string;
  /** HTML. */
  content: string;
  messageType: number;
  /** 99 if the message is a report that can't be opened. */
  eventType?: number;
  /** Id of the event, task or repair order that the message is about. */
  recordId?: number;
  projectId: number;
}

export interface UnreadCounts {
  msgTotal: number;
  alarmMsgTotal: number;
}

/** "1" selects only alarm messages. */
type AlarmMark = '1' | '';

export type MessageCategoryQuery = Partial<{
  alarmMsg: AlarmMark;
  createTime: string;
  endTime: string;
  eventLevels: number[];
  messageTypes: number[];
}>;

export interface MessageListQuery {
  messageType: string;
  content?: string;
  title?: string | null;
  alarmMsg?: AlarmMark;
}

export interface TaskQuery {
  id?: number;
  projectId: number;
  taskStatusArr: number[];
}

export interface StartedTask {
  id: number;
  taskStatus: number;
}

/** Requests for the user's messages, and for the data that are needed to open them. */
@Injectable({ providedIn: 'root' })
export class MessageService extends BackendService {
  readonly loadItemData = this.operation(
    'baseUrl8',
    '/message/findMessageCategoryList',
    list<MessageCategory, MessageCategoryQuery>(),
  );
  /** `isNotify` is 1 to turn the notifications of a message type off, 2 to turn them on. */
  readonly openOffNotice = this.order<{ msgType: number; isNotify: 1 | 2 }>('baseUrl8', '/message/saveUserMsgManage');
  readonly deleteData = this.order<{ messageType: number } | { ids: number[] }>('baseUrl8', '/message/deleteMessage');
  readonly messageListData = this.operation(
    'baseUrl8',
    '/message/findMessageList',
    page<Message, MessageListQuery>('object.list'),
  );
  readonly getUnreadData = this.operation(
    'baseUrl8',
    '/message/findByUserUnreadMessageCount',
    reply<void, ObjReply<UnreadCounts>>(),
    { failed: 'throw' },
  );
  readonly readModifyData = this.operation(
    'baseUrl8',
    '/message/updateMessageStatus',
    reply<{ messageType: number; alarmMsg: AlarmMark }>(),
  );
  /** Loads the project of a message, which may differ from the current project. */
  readonly getProjectDetail = this.operation(
    'baseUrl2',
    '/project/findById/{projectId}',
    record<Project, { id: number }>('obj'),
    { inProject: false },
  );
  readonly getTaskListDetail = this.operation(
    'baseUrl4',
    '/task/findMyTaskList/{projectId}',
    page<StartedTask, TaskQuery>('object.list'),
  );
}
