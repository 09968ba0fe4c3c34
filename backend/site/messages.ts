import { kinds } from './catalogue';
import { partSeparator } from './repairs';
import type { SensorEvent } from './sensors';
import type { Site } from './site';
import type { Row } from './table';
import { isMine, status } from './tasks';
import { ago, day, hour, timeText } from './time';

/** A message to one user. */
export interface Message extends Row {
  userId: number;
  projectId: number;
  messageType: number;
  /** Whether it tells of an alarm. */
  alarm: boolean;
  /** 1 to 4. */
  eventLevel: number;
  title: string;
  content: string;
  /** What the message is about; 0 when it names nothing. */
  recordId: number;
  eventType: number;
  createTime: string;
  read: boolean;
}

/** A kind of message whose notifications a user has switched off. */
export interface MutedKind extends Row {
  userId: number;
  messageType: number;
}

export const messageKinds = {
  projectAudit: -4,
  water: -3,
  fireEye: -2,
  fireAlarm: -1,
  work: 2,
  audit: 3,
  repair: 4,
  waterLeak: 7,
  hydrant: 8,
  smoke: 9,
  electricalFire: 10,
  earlyWarning: 13,
  bigScreen: 14,
  acousto: 15,
  report: 16,
} as const;

const kindOfDevice: Record<number, number> = {
  [kinds.waterGauge]: messageKinds.water,
  [kinds.waterTank]: messageKinds.water,
  [kinds.doubleWaterGauge]: messageKinds.water,
  [kinds.waterLeak]: messageKinds.waterLeak,
  [kinds.hydrant]: messageKinds.hydrant,
  [kinds.smoke]: messageKinds.smoke,
  [kinds.fireAlarmHost]: messageKinds.fireAlarm,
  [kinds.earlyWarning]: messageKinds.earlyWarning,
  [kinds.fireEye]: messageKinds.fireEye,
  [kinds.electricalFire]: messageKinds.electricalFire,
  [kinds.acousto]: messageKinds.acousto,
};

type Draft = Omit<Message, 'id' | 'userId' | 'read' | 'eventType' | 'eventLevel' | 'alarm'> &
  Partial<Message> & { isFor?: (userId: number) => boolean };

export function addMessages(site: Site): void {
  const drafts = [...alarms(site), ...workNotices(site), ...repairNotices(site), ...notices(site)];
  drafts.sort((one, other) => other.createTime.localeCompare(one.createTime));
  // Only the accounts that people sign in with get a history.
  for (const { id: userId } of site.users.all.slice(0, 4)) {
    for (const { isFor = () => true, ...draft } of drafts) {
      if (!isFor(userId)) continue;
      const read = draft.createTime < timeText(ago(2 * day)) || site.random.chance(0.3);
      site.messages.add({ alarm: false, eventLevel: 4, eventType: 0, ...draft, userId, read });
    }
  }
}

/** Tells of what a sensor reported. What is offline leads to the list of offline devices, not to a record. */
function alarms(site: Site): Draft[] {
  const latest = site.sensorEvents.all.sort((one, other) => other.createTime.localeCompare(one.createTime)).slice(0, 320);
  return latest.map((event) => {
    const { projectId, deviceId, deviceType, eventTypeDesc, createTime } = event;
    const device = site.devices.get(deviceId)!;
    const { buildingName, floorName, pointLocation } = site.placeOf(device);
    return {
      projectId,
      createTime,
      messageType: kindOfDevice[deviceType],
      alarm: true,
      eventLevel: event.faultEventType,
      title: `${device.deviceName}${eventTypeDesc}`,
      content: `<p>${buildingName}${floorName}${pointLocation}的${device.deviceName}（${device.qrNo}）上报<span>${eventTypeDesc}</span>，请及时处理。</p>`,
      recordId: eventTypeDesc === '离线' ? 0 : recordOf(event),
    };
  });
}

/** Smoke detectors and acousto-optic alarms are opened by their device, all others by the event. */
function recordOf({ id, sensorId, deviceType }: SensorEvent): number {
  return deviceType === kinds.smoke || deviceType === kinds.acousto ? sensorId : id;
}

function workNotices(site: Site): Draft[] {
  const texts: Record<number, string> = {
    [status.executing]: '已开始，请按时完成。',
    [status.expired]: '<span>已过期</span>，仍有巡查点未检。',
    [status.waiting]: '已提交，<span>等待审核</span>。',
  };
  const orders = site.tasks.where({ typeTask: 1, taskType: 0, taskStatus: Object.keys(texts) });
  return orders.map((order) => ({
    projectId: order.projectId,
    isFor: (userId) => isMine(order, userId),
    messageType: messageKinds.work,
    title: order.taskName,
    content: `<p>工单“${order.taskName}”${texts[order.taskStatus]}</p>`,
    recordId: order.id,
    createTime: `${order.periodStartTime} 00:05:00`,
  }));
}

function repairNotices(site: Site): Draft[] {
  const texts = ['', '待指派', '维修中', '待审核', '已完成', '不予处理'];
  return site.repairOrders.all.map(
    ({ id, projectId, workOrderNumber, workOrderStatus, deviceId, faultDescription, createTime }) => ({
      projectId,
      messageType: messageKinds.repair,
      title: `报修工单 ${workOrderNumber}`,
      content: `<p>${site.devices.get(deviceId)!.deviceName}：${faultDescription.split(partSeparator)[0]}，当前<span>${texts[workOrderStatus]}</span>。</p>`,
      recordId: id,
      createTime,
    }),
  );
}

function notices(site: Site): Draft[] {
  const { id: projectId, projectName } = site.projects.all[0];
  const notice = (messageType: number, age: number, title: string, text: string, more: Partial<Message> = {}): Draft => ({
    projectId,
    messageType,
    title,
    content: `<p>${text}</p>`,
    recordId: 0,
    createTime: timeText(ago(age)),
    ...more,
  });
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
