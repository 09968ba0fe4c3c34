import { kindMessages } from '@app/kinds';
import { MessageType } from '@app/services/message-kind';
import { Message } from '@app/services/message.service';

export interface MessageTarget {
  path: string;
  queryParams: Record<string, string | number>;
}

const mark = { messStr: '消息跳转' };

/** The screen that shows what a message is about, for the kinds that have one. */
export function messageTarget({ messageType, recordId, createTime }: Message): MessageTarget | undefined {
  if (messageType === MessageType.Repair) return { path: '/orders-details', queryParams: { id: recordId ?? '' } };
  const { events, devices } = kindMessages.find(({ type }) => type === messageType) ?? {};
  if (!events) return undefined;
  if (recordId) return { path: events, queryParams: { recordId, ...mark } };
  if (devices) return { path: devices, queryParams: mark };
  return { path: events, queryParams: { time: (createTime ?? '').slice(0, 10), ...mark } };
}
