import { deviceKinds } from '@app/kinds';
import { MessageType } from '@app/services/message-kind';
import { Message } from '@app/services/message.service';

export interface MessageTarget {
  path: string;
  queryParams: Record<string, string | number>;
}

const mark = { messStr: '消息跳转' };

/** Returns the route of the screen for the subject of a message, or undefined if there is none. */
export function messageTarget({ messageType, recordId, createTime }: Message): MessageTarget | undefined {
  if (messageType === MessageType.Repair) return { path: '/orders-details', queryParams: { id: recordId ?? '' } };
  const kind = deviceKinds.find(({ messages }) => messages?.type === messageType);
  if (!kind || kind.messages?.opensNothing) return undefined;
  const { app, devices, events } = kind;
  if (recordId) return { path: events.screen, queryParams: { recordId, ...mark } };
  // For kinds with live events, the events of that day are more useful than the list of devices.
  if (events.live) return { path: events.screen, queryParams: { time: (createTime ?? '').slice(0, 10), ...mark } };
  return { path: devices?.screens.list ?? app.href, queryParams: mark };
}
