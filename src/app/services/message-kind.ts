interface MessageKind {
  code: number;
  name: string;
  icon?: string;
}

/** The kinds of messages as the backend numbers them. */
export const MessageKinds: readonly MessageKind[] = [
  { code: 2, name: '工作通知', icon: 'news-a3.png' },
  { code: 4, name: '报修通知', icon: 'news-a2.png' },
  { code: -3, name: '水压通知', icon: 'news-a7.png' },
  { code: 7, name: '智能水浸', icon: 'news-a5.png' },
  { code: 9, name: '烟感通知', icon: 'news-a9.png' },
  { code: -1, name: '火警通知', icon: 'news-a1.png' },
  { code: 13, name: '极早期预警', icon: 'news-a8.png' },
  { code: 8, name: '智能消火栓', icon: 'news-a11.png' },
  { code: 15, name: '声光报警', icon: 'news-a10.png' },
  { code: -2, name: '火眼通知', icon: 'news-eye-fire.png' },
  { code: 16, name: '报表通知' },
  { code: 14, name: '大屏消息' },
  { code: -4, name: '项目审核' },
  { code: 3, name: '审核通知', icon: 'news-a6.png' },
  { code: 10, name: '电气火灾通知' },
];

export const findMessageKind = (code: unknown): MessageKind | undefined =>
  MessageKinds.find((kind) => kind.code === Number(code));

/** The order in which the message centre lists the kinds; any other comes before them. */
export const iotTypeSorts = [2, 4, -3, 7, 9, -1, 13, 8, 15, -2, 16, 14];
