/*
 * Describes the camera family, whose events all come from one helper that derives severity and
 * `minutes` from the event code. Unlike the other families here, it has no offline event.
 */
import { kinds } from '../../catalogue';
import { messageKinds } from '../../message-kinds';
import type { EventKind, Family } from '../family';

/**
 * Codes above 8 count as faults: 8 gives level 1 and 10 minutes, 16 gives level 3 and 600. A new
 * code therefore also decides whether `reportEvent` sounds linked alarms, which needs a level
 * below 3.
 */
const cameraEvent = (
  name: string,
  code: number,
  counters: string[],
  frequency: number,
  causes: Record<string, string>,
): EventKind => ({
  name,
  code,
  counters,
  level: code > 8 ? 3 : 1,
  frequency,
  minutes: code > 8 ? 600 : 10,
  causes,
});
const fireCauses = { 误报: '回看录像确认无火情后复位', 动火作业: '核对动火证，安排专人看护', 真实火情: '组织扑救和疏散' };

export const eye: Family = {
  deviceTypes: [kinds.fireEye],
  handlingCode: 6,
  messageType: messageKinds.fireEye,
  eventsPerDevice: 14,
  sensorPrefix: 'EYE',
  settings: (site, device, random) => {
    const { pointName, pointLocation } = site.placeOf(device);
    return { videoName: `${pointName}摄像机`, channelNo: random.between(1, 64), videoLocation: `${pointLocation}及周边通道` };
  },
  events: [
    cameraEvent('火焰', 8, ['flameCount'], 1, fireCauses),
    cameraEvent('烟雾', 2, ['smokeCount'], 3, fireCauses),
    cameraEvent('遮挡', 16, ['occlusionCount'], 4, { 货物遮挡: '移开遮挡物', 镜头污染: '清洁镜头' }),
    cameraEvent('故障', 32, ['faultEventCount'], 2, { 视频丢失: '检查网络和供电', 镜头损坏: '更换摄像机' }),
  ],
};
