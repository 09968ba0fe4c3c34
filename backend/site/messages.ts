/*
 * Builds the users' messages, both for past records and for new events. Sensor events, work
 * orders, repairs and fixed notices first become drafts without a user; addMessages sorts these
 * and stores a copy for each recipient they apply to. addAlarmMessages and announceRejection reuse
 * the draft builders but store unread messages at once. Sensor events, tasks and repair orders
 * must be in the site before addMessages runs, because it reads them from there.
 */
import { messageKinds } from './message-kinds';
import { eventKind, families, familyNames } from './monitoring/families';
import { offline, type Family } from './monitoring/family';
import type { SensorEvent } from './monitoring/records';
import { accounts } from './people';
import { repairNotice } from './repairs';
import type { Site } from './site';
import type { Row } from './table';
import { isAssignedTo, status, type Task } from './tasks';
import { ago, day, hour, timeText } from './time';

export interface Message extends Row {
  userId: number;
  projectId: number;
  messageType: number;
  alarm: boolean;
  /** From 1 (most urgent) to 4. */
  eventLevel: number;
  title: string;
  content: string;
  /** ID of the related record, or 0. */
  recordId: number;
  eventType: number;
  createTime: string;
  read: boolean;
}

/** A message category for which a user turned off notifications. */
export interface MutedKind extends Row {
  userId: number;
  messageType: number;
}

/**
 * A message before it has a user. Fields with a default in common are optional. isFor limits who
 * gets the message; without it, addMessages gives the draft to all recipients.
 */
type Draft = Omit<Message, 'id' | 'userId' | 'read' | 'eventType' | 'eventLevel' | 'alarm'> &
  Partial<Message> & { isFor?: (userId: number) => boolean };

const common = { alarm: false, eventLevel: 4, eventType: 0 };

/** Only the accounts for signing in get messages. */
const recipients = ({ users }: Site) => users.all.slice(0, accounts.length);

export function addMessages(site: Site): void {
  const drafts = [...alarms(site), ...workNotices(site), ...repairNotices(site), ...notices(site)];
  // Newest first. Comparing as text relies on createTime having one format throughout, with the
  // largest unit in front.
  drafts.sort((one, other) => other.createTime.localeCompare(one.createTime));
  for (const { id: userId } of recipients(site)) {
    // isFor is taken out here so that the function doesn't end up in the stored row.
    for (const { isFor = () => true, ...draft } of drafts) {
      if (!isFor(userId)) continue;
      // Messages older than two days are read; a newer one is read with a chance of 0.3.
      const read = draft.createTime < timeText(ago(2 * day)) || site.random.chance(0.3);
      site.messages.add({ ...common, ...draft, userId, read });
    }
  }
}

/** Messages about the latest events of each kind of device. */
function alarms(site: Site): Draft[] {
  // addMonitoring stores events in order of time, so the last 45 of a family are its latest.
  return familyNames.flatMap((family) => site.sensorEvents.where({ family }).slice(-45)).map((event) => alarmOf(site, event));
}

/** Message about an event. Offline events have no record, because the app opens the list of offline devices instead. */
function alarmOf(site: Site, event: SensorEvent): Draft {
  // For a fire alarm host, sourceId names the detector or call point behind the event. Without it,
  // the message names the reporting device itself.
  const { id, family, faultEventType, projectId, deviceId, sourceId = deviceId, sensorId, createTime } = event;
  const { name, level } = eventKind(family, faultEventType);
  const { messageType, messageNamesSensor }: Family = families[family];
  const device = site.devices.get(sourceId)!;
  const { buildingName, floorName, pointLocation } = site.placeOf(device);
  const place = buildingName + floorName + (device.spot ?? pointLocation);
  return {
    projectId,
    createTime,
    messageType,
    alarm: true,
    eventLevel: level,
    title: `${device.deviceName}${name}`,
    content: `<p>${place}的${device.deviceName}（${device.qrNo}）上报<span>${name}</span>，请及时处理。</p>`,
    recordId: name === offline ? 0 : messageNamesSensor ? sensorId : id,
  };
}

export function addAlarmMessages(site: Site, event: SensorEvent): void {
  for (const { id: userId } of recipients(site)) addMessage(site, userId, alarmOf(site, event));
}

/**
 * read comes last, so it is false even if the draft sets it. The caller chooses the user, so isFor
 * has no effect here.
 */
export function addMessage(site: Site, userId: number, { isFor: _, ...news }: Draft): void {
  site.messages.add({ ...common, ...news, userId, read: false });
}

function workNotices(site: Site): Draft[] {
  const texts: Record<number, string> = {
    [status.executing]: '已开始，请按时完成。',
    [status.expired]: '<span>已过期</span>，仍有巡查点未检。',
    [status.waiting]: '已提交，<span>等待审核</span>。',
  };
  // The keys of texts select the orders as well as the wording, so a status added there gets
  // notices too.
  const orders = site.tasks.where({ typeTask: 1, taskType: 0, taskStatus: Object.keys(texts) });
  return orders.map((order) => ({
    ...workNotice(order, texts[order.taskStatus], `${order.periodStartTime} 00:05:00`),
    isFor: (userId) => isAssignedTo(order, userId),
  }));
}

const workNotice = ({ id, projectId, taskName }: Task, news: string, createTime: string): Draft => ({
  projectId,
  messageType: messageKinds.work,
  title: taskName,
  content: `<p>工单“${taskName}”${news}</p>`,
  recordId: id,
  createTime,
});

/** Informs the executors of a work order that it was rejected. */
export function announceRejection(site: Site, order: Task): void {
  const notice = workNotice(order, `<span>被驳回</span>：${order.reviewOpinion ?? ''}`, timeText());
  // Executors are addressed directly, without the limit to the recipients above.
  for (const userId of order.executorIds) addMessage(site, userId, notice);
}

function repairNotices(site: Site): Draft[] {
  return site.repairOrders.all.map((order) => repairNotice(site, order));
}

function notices(site: Site): Draft[] {
  const { id: projectId, projectName } = site.projects.all[0];
  // more is spread last, so it can replace these fields or add others, such as eventType.
  const notice = (messageType: number, age: number, title: string, text: string, more: Partial<Message> = {}): Draft => ({
    projectId,
    messageType,
    title,
    content: `<p>${text}</p>`,
    recordId: 0,
    createTime: timeText(ago(age)),
    ...more,
  });
  // Ages count back from now. The notices of 20 and 30 hours can be unread, while those of 3 days
  // or more are past the two-day limit in addMessages.
  return [
    notice(messageKinds.work, 20 * hour, '物联设备周报', `${projectName}本周物联设备在线率98.6%，处理告警32起。`, {
      eventType: 99,
    }),
    notice(messageKinds.report, 30 * hour, '月度消防安全报告', `${projectName}上月消防安全报告已生成，请在电脑端查看。`),
    notice(messageKinds.report, 33 * day, '月度消防安全报告', `${projectName}消防安全报告已生成，请在电脑端查看。`),
    notice(messageKinds.bigScreen, 3 * day, '大屏已更新', '消防控制室大屏的楼层图已更新。'),
    notice(messageKinds.projectAudit, 12 * day, '项目资料审核通过', `${projectName}的项目资料已通过审核。`),
    notice(messageKinds.audit, 9 * day, '成员加入申请', '新成员申请加入消防巡查组，已由项目经理通过。'),
  ];
}
