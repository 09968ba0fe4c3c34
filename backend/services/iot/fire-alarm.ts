/*
 * Answers the requests about fire alarm hosts and the events they report: an event list with daily
 * counts, the hosts with their online state, a summary for a period, and the handling of an event.
 * An event belongs to the sensor of a host but may name another device as its source, so each row
 * combines the host with the detector that triggered it. `eventsOf` selects events and
 * `describeFireEvent` shapes them, while `hostsOf` feeds both the host list and the counts in the
 * summary. Handling writes the remarks and the signal type back to the event, where later lists
 * and repeated submissions read them.
 */
import { includesText, paged, pick, type Call, type Routes } from '../../routes';
import { eventKind } from '../../site/monitoring/families';
import { offline } from '../../site/monitoring/family';
import type { SensorEvent } from '../../site/monitoring/records';
import { handle } from '../../site/monitoring/reports';
import { countByDay, countEvents, activeEventsBySensor } from '../../site/monitoring/status';
import type { Site } from '../../site/site';
import { dateText } from '../../site/time';
import { boundSensors } from './binding';
import { filterValues, notifyLive, describeEvent, findEvents, resultReply, type EventQuery } from './query';

/**
 * Adds filters to the common event query. `eventsOf` applies them after `findEvents` has made its
 * own selection.
 */
interface FireQuery extends EventQuery {
  /** Only for supervisory signals: 1 normal, 2 abnormal. */
  monitorType?: number | '';
  /**
   * Must equal the host's setting exactly, whereas `alarmPosition` is searched for as part of the
   * full location text.
   */
  fireAlarmNo?: string;
  alarmPosition?: string;
}

/** The detector or call point that triggered the event, and its location. */
function sourceOf(site: Site, { sourceId, deviceId }: SensorEvent) {
  // An event without a source of its own is attributed to the device it was recorded for. That
  // device must exist in the store.
  const source = site.devices.get(sourceId ?? deviceId)!;
  const { buildingName, floorName, pointLocation } = site.placeOf(source);
  return { source, alarmPosition: buildingName + floorName + pointLocation };
}

const texts: Record<string, string> = {
  火警: '探测器报火警，请立即到现场确认',
  故障: '设备与主机通信中断',
  监视: '联动设备动作反馈',
  离线: '主机超过10分钟没有上报数据',
};

/**
 * `pick` selects by name, so a spelling such as `descripton` has to be the same here and in
 * `describeFireEvent`.
 */
const eventFields = `id deviceId fireAlarmDeviceId faultEventType eventType eventTypeDesc createTime recoverTime recoverStatus confirms
  descripton alarmPosition transDeviceName alarmDeviceName monitorType remarks`;

function describeFireEvent(site: Site, event: SensorEvent) {
  // Not filtered by kind: the source is looked up even for an offline event, which then uses the
  // host's own place and name instead.
  const { source, alarmPosition } = sourceOf(site, event);
  const { name } = eventKind(event.family, event.faultEventType);
  const row = describeEvent(site, event, 2);
  // When a host goes offline, no detector is involved, so position and name come from the host's
  // row. For other events they come from the source, with its `qrNo` in brackets after the name.
  // `monitorType` is sent only for supervisory signals.
  return {
    ...row,
    fireAlarmDeviceId: event.sensorId,
    confirms: row.confirm,
    descripton: texts[name],
    alarmPosition: name === offline ? row.buildingName + row.floorName + row.pointLocation : alarmPosition,
    transDeviceName: `${row.buildingName}${row.deviceName}`,
    alarmDeviceName: name === offline ? row.deviceName : `${source.deviceName}（${source.qrNo}）`,
    monitorType: name === '监视' ? event.monitorType : undefined,
    remarks: event.remarks ?? '/',
  };
}

function eventsOf(call: Call<FireQuery>): SensorEvent[] {
  const { site, body } = call;
  // Only the first value is used; with no filter value this is undefined and the condition below
  // passes.
  const monitorType = filterValues(body.monitorType)?.[0];
  return findEvents(call, ['fire']).filter((event) => {
    const { name } = eventKind('fire', event.faultEventType);
    // `monitorType` narrows only the supervisory signals: with a filter of 1, fire and fault
    // events still appear, while supervisory signals with type 2 drop out. The other two filters
    // apply to every kind of event.
    return (
      (!monitorType || name !== '监视' || String(event.monitorType) === monitorType) &&
      (!body.fireAlarmNo || site.sensors.get(event.sensorId)!.settings['fireAlarmNo'] === body.fireAlarmNo) &&
      (!body.alarmPosition || includesText(sourceOf(site, event).alarmPosition, body.alarmPosition))
    );
  });
}

function hostsOf(call: Call) {
  const active = activeEventsBySensor(call.site, call.projectId, 'fire');
  return boundSensors(call, 'fire').map(({ id, deviceId, settings }) => {
    const { brand, model } = call.site.devices.get(deviceId)!;
    // Other active events do not make a host offline. A host without active events gives undefined
    // here and so counts as online.
    const isLost = active.get(id)?.some(({ faultEventType }) => eventKind('fire', faultEventType).name === offline);
    // `brand` and `model` follow the settings, so the device's values win over settings of the
    // same name.
    return { ...settings, brand, model, deviceStatus: isLost ? 2 : 1 };
  });
}

const countHosts = (hosts: ReturnType<typeof hostsOf>) => ({
  deviceSum: hosts.length,
  deviceOnLineCount: hosts.filter(({ deviceStatus }) => deviceStatus === 1).length,
});

export const fireAlarm: Routes = {
  /** One page of events, with the number of events per day. */
  '/fireAlarm/info/findFireAlarmListApp': (call: Call<FireQuery>) => {
    const { site, body } = call;
    // Selected once for both the page and the daily counts, so the counts cover all matching
    // events and not just the page.
    const events = eventsOf(call);
    const { listObj, totalCount } = paged(events, body, (event) => pick(describeFireEvent(site, event), eventFields));
    const { startTime, endTime } = body;
    // Daily counts need both ends of a period. They are also skipped when a single event is
    // requested by `id`.
    const days = startTime && endTime && !body.id ? countByDay(events, 'fire', startTime, endTime) : [];
    const fireEventReportList = days.map(({ day, fireEvent, faultEvent, monitorEvent, offLineEvent }) => {
      const counts = { fireEvent, faultEvent, monitorEvent, offLineEvent };
      // The total is added up from the four kinds: 1 fire, 2 faults, 0 supervisory signals and 1
      // offline event give 4.
      return { createTime: day, ...counts, eventTotal: fireEvent + faultEvent + monitorEvent + offLineEvent };
    });
    return { object: { totalCount, fireAlarmEventList: listObj, fireEventReportList } };
  },

  '/fireAlarm/info/findFireAlarmDeviceInfoApp': (call) => {
    const hosts = hostsOf(call);
    return { object: { listObj: hosts, ...countHosts(hosts) } };
  },

  '/fireAlarm/info/findFireAlarmRealTimeMonitorApp': (call: Call<EventQuery>) => {
    const { startTime = dateText(), endTime = startTime } = call.body;
    // The body is replaced by the two dates, so other filters or paging fields in the request do
    // not affect the sums.
    const events = findEvents({ ...call, body: { startTime, endTime } }, ['fire']);
    return { object: { ...pick(countEvents(events, 'fire'), 'fireSum faultSum monitorSum'), ...countHosts(hostsOf(call)) } };
  },

  '/fireAlarm/info/updateFireEventHandleStatus': notifyLive(
    'id remarks',
    ({ site, user, body }: Call<{ id: number; remarks: string; monitorType?: number }>) => {
      const event = site.sensorEvents.get(body.id);
      if (event?.family !== 'fire') return resultReply('事件不存在或已被删除');
      const { remarks, monitorType } = body;
      // An event that already has a signal type cannot be handled without one, since the last step
      // below would overwrite it with undefined.
      if (event.monitorType && !monitorType) return resultReply('缺少字段：monitorType');
      // Sending the same handling twice succeeds without adding a second record. Changed remarks
      // or another signal type are recorded as a further handling.
      if (event.eventHandleTime && remarks === event.remarks && monitorType === event.monitorType) return {};
      // The user chooses no exception type here, so the first one for this event type is taken. At
      // least one must exist, or the destructuring throws.
      const [{ id: deviceFaultTypeId }] = site.exceptionTypes.where({ family: 'fire', faultEventType: event.faultEventType });
      handle(site, event, { userId: user.id, deviceFaultTypeId, description: remarks, imgUrls: '' });
      // Kept on the event itself because the check for repeated submissions and
      // `describeFireEvent` read them from there.
      site.sensorEvents.change(event.id, { remarks, monitorType });
      return {};
    },
  ),
};
