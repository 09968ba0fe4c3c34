import { Message } from '@app/services/message.service';

export interface MessageTarget {
  path: string;
  queryParams: Record<string, string | number>;
}

const mark = { messStr: '消息跳转' };
const repairNotice = 4;
/** The history that a kind's messages belong to: without a record, it opens at the message's day. */
const histories: Record<number, string> = { [-1]: '/fire-engine', 13: '/earl-stage' };
/** The events that a kind's messages tell of, and the devices to which a message without a record leads. */
const devices: Record<number, [events: string, list: string]> = {
  [-3]: ['/alarm-event', '/watergage-list'],
  7: ['/immersion-event', '/immersion-list'],
  8: ['/fire-hydrant-event', '/fire-hydrant-list'],
  9: ['/smoke-event', '/smoke-list'],
  15: ['/acousto-event', '/acousto-device'],
};

/** The screen that shows what a message is about, for the kinds that have one. */
export function messageTarget({ messageType, recordId, createTime }: Message): MessageTarget | undefined {
  if (messageType === repairNotice) return { path: '/orders-details', queryParams: { id: recordId ?? '' } };
  const history = histories[messageType];
  if (history) {
    const queryParams = recordId ? { recordId, ...mark } : { time: (createTime ?? '').slice(0, 10), ...mark };
    return { path: history, queryParams };
  }
  if (!devices[messageType]) return undefined;
  const [events, list] = devices[messageType];
  return recordId ? { path: events, queryParams: { recordId, ...mark } } : { path: list, queryParams: mark };
}
