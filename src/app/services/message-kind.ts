import { deviceKinds } from '@app/kinds';

interface MessageKind {
  type: number;
  name: string;
  icon?: string;
  /** Position in the message centre. Kinds without a rank come first. */
  rank?: number;
}

export enum MessageType {
  Work = 2,
  Review = 3,
  Repair = 4,
  FireEye = -2,
  Report = 16,
}

/** All kinds of messages, with the type numbers of the backend. */
const MessageKinds: readonly MessageKind[] = [
  ...deviceKinds.flatMap(({ messages }) => messages ?? []),
  { type: MessageType.Work, name: '工作通知', icon: 'news-a3.png', rank: 0 },
  { type: MessageType.Repair, name: '报修通知', icon: 'news-a2.png', rank: 1 },
  { type: MessageType.Report, name: '报表通知', rank: 10 },
  { type: 14, name: '大屏消息', rank: 11 },
  { type: -4, name: '项目审核' },
  { type: MessageType.Review, name: '审核通知', icon: 'news-a6.png' },
];

export const findMessageKind = (type: unknown): MessageKind | undefined =>
  MessageKinds.find((kind) => kind.type === Number(type));
