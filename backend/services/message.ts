/*
 * Answers a user's inbox requests: overview by message type, searchable list, unread counts,
 * marking as read, deleting and muting. The overview, the list and the status update select rows
 * through one helper, so they share its filter and its newest-first order. Muting is kept apart
 * from the messages, as rows in `mutedKinds`, which one route writes and the overview reads.
 */
import { includesText, needs, open, page, pick, type Call, type Paging, type Routes } from '../routes';
import type { Message } from '../site/messages';
import type { Site } from '../site/site';

/** `alarmMsg` "1" selects only alarms. */
interface MessageQuery {
  alarmMsg?: string;
  messageType?: number | string;
}

function messagesOf(site: Site, userId: number, { alarmMsg, messageType }: MessageQuery): Message[] {
  // Any `alarmMsg` other than "1" leaves the alarm condition undefined, so alarms and ordinary
  // messages both match.
  const found = site.messages.where({ userId, messageType, alarm: alarmMsg === '1' ? true : undefined });
  return found.sort((one, other) => (one.createTime < other.createTime ? 1 : one.createTime > other.createTime ? -1 : 0));
}

type CategoryQuery = MessageQuery & { createTime?: string; endTime?: string; eventLevels?: number[]; messageTypes?: number[] };

export const message: Routes = {
  '/message/findMessageCategoryList': ({ site, user, body }: Call<CategoryQuery>) => {
    // The defaults keep the range open, since date text sorts after '' and before '9999'. Both
    // ends are inclusive because only the first ten characters are compared: a message from 18:30
    // on the end date still counts.
    const { alarmMsg, createTime = '', endTime = '9999', eventLevels, messageTypes } = body;
    const found = messagesOf(site, user.id, { alarmMsg }).filter(
      (row) =>
        row.createTime.slice(0, 10) >= createTime &&
        row.createTime.slice(0, 10) <= endTime &&
        (!eventLevels?.length || eventLevels.includes(row.eventLevel)) &&
        (!messageTypes?.length || messageTypes.includes(row.messageType)),
    );
    const muted = site.mutedKinds.where({ userId: user.id }).map(({ messageType }) => messageType);
    // A Set keeps insertion order, so the types come out ordered by their newest message.
    const kinds = new Set(found.map(({ messageType }) => messageType));
    const listObj = [...kinds].map((messageType) => {
      const messages = found.filter((row) => row.messageType === messageType);
      const unreadCount = messages.filter(({ read }) => !read).length;
      // Relies on the newest-first order of `messagesOf`. There is at least one message, because
      // the type was taken from `found`.
      const [latest] = messages;
      return {
        messageType,
        unreadCount,
        messageStatus: unreadCount ? '1' : '0',
        isNotify: muted.includes(messageType) ? 1 : 2,
        createTime: latest.createTime,
        content: latest.content.replace(/<[^>]*>/g, ''),
      };
    });
    return { listObj };
  },

  '/message/findMessageList': ({ site, user, body }: Call<MessageQuery & Paging & { content?: string }>) => {
    // Tags are stripped before the search, so a term such as "br" doesn't match markup.
    const found = messagesOf(site, user.id, body).filter(({ title, content }) =>
      includesText(title + content.replace(/<[^>]*>/g, ''), body.content),
    );
    const list = page(found, body).map((row) =>
      pick(row, 'id title createTime content messageType eventType recordId projectId'),
    );
    return { object: { list, totalCount: found.length } };
  },

  '/message/findByUserUnreadMessageCount': ({ site, user }) => {
    const unread = site.messages.where({ userId: user.id, read: false });
    return { obj: { msgTotal: unread.length, alarmMsgTotal: unread.filter(({ alarm }) => alarm).length } };
  },

  '/message/updateMessageStatus': needs('messageType alarmMsg', ({ site, user, body }: Call<MessageQuery>) => {
    for (const { id } of messagesOf(site, user.id, body)) site.messages.change(id, { read: true });
    return {};
  }),

  '/message/deleteMessage': ({ site, user, body }: Call<{ messageType?: number; ids?: number[] }>) => {
    const { messageType, ids } = body;
    // With neither a type nor IDs, the query below would be limited by the user alone.
    if (!messageType && !ids?.length) return { status: 500, msg: '没有选择消息' };
    site.messages.remove(site.messages.where({ userId: user.id, messageType, id: ids }).map(({ id }) => id));
    return {};
  },

  '/message/saveUserMsgManage': needs('msgType isNotify', ({ site, user, body }: Call<{ msgType: number; isNotify: number }>) => {
    const kind = { userId: user.id, messageType: body.msgType };
    // Removing before adding leaves at most one row per user and type, however often the app
    // repeats the call.
    site.mutedKinds.remove(site.mutedKinds.where(kind).map(({ id }) => id));
    if (body.isNotify === 1) site.mutedKinds.add(kind);
    return {};
  }),

  '/pageView/savePageView': open(needs('clientType projectId pageUrl pageType', () => ({}))),
};
