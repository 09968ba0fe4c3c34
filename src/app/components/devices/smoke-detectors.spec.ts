import { SmokeAlarmEvent, SmokeDevice } from '@app/services/smoke-detector.service';
import { smokeRecord, smokeView } from './smoke-detectors';

const event = { id: 1, deviceId: 2, smokeDeviceId: 3, faultEventType: 1, sensorId: 'S', deviceStatus: 1, signalValue: 3 };
const device = { id: 1, deviceId: 2, checkPointId: 3, deviceTypeId: 4 };

describe('smokeRecord', () => {
  it.each<[Partial<SmokeAlarmEvent>, object]>([
    [
      { eventType: 21, recoverStatus: 1, electricQuantity: 10_000 },
      { state: { condition: { text: '离线 已恢复', tone: 'normal' } }, isOnline: true, isNormal: true },
    ],
    [
      { eventType: 4, recoverStatus: 2, electricQuantity: 875 },
      { state: { condition: { text: '电量低', tone: 'fault' }, signal: '3', isOnline: true, battery: 8.75 }, isNormal: false },
    ],
    [
      { eventType: 1, signalValue: '/', electricQuantity: 0, deviceStatus: 2 },
      { state: { condition: { text: '报警', tone: 'fault' }, signal: undefined, isOnline: false, battery: 0 }, isNormal: false },
    ],
  ])('tells %j', (fields, told) => expect(smokeRecord({ ...event, ...fields })).toMatchObject(told));
});

describe('smokeView', () => {
  it.each<[Partial<SmokeDevice>, string]>([
    [{ buildingName: 'A座', floorName: '1层', pointLocationDesc: '北侧' }, 'A座1层北侧'],
    [{ buildingName: 'A座', floorName: '1层', pointLocationDesc: 'A座1层北侧' }, 'A座1层北侧'],
    [{ pointLocationDesc: '北侧' }, '北侧'],
  ])('names the place of %j once', (fields, place) => expect(smokeView({ ...device, ...fields }).place).toBe(place));
});
