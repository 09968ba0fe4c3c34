/*
 * Reports the events and devices of the early family as an event list, daily counts, a device
 * status list and counts by fault name. The routes share one event search fixed to that family. A
 * transmission device is represented here by the `sensorName` in the settings of its detectors, so
 * its status is gathered from them.
 */
import { includesText, paged, pick, type Call, type Routes } from '../../routes';
import { eventKind } from '../../site/monitoring/families';
import { offline } from '../../site/monitoring/family';
import type { SensorEvent } from '../../site/monitoring/records';
import { countByDay, countEvents, activeEventsBySensor } from '../../site/monitoring/status';
import { dateText } from '../../site/time';
import { boundSensors } from './binding';
import { describeEvent, findEvents, type EventQuery } from './query';

interface EarlyQuery extends EventQuery {
  /** Name of the transmission device that connects the detectors. */
  sensorName?: string;
  position?: string;
}

function eventsOf(call: Call<EarlyQuery>): SensorEvent[] {
  const { site, body } = call;
  const { sensorName, position } = body;
  const found = findEvents(call, ['early']);
  // Without these two filters, the sensor lookup and description of each event are skipped.
  if (!sensorName && !position) return found;
  return found.filter((event) => {
    const { settings } = site.sensors.get(event.sensorId)!;
    const isFrom = !sensorName || settings['sensorName'] === sensorName;
    return isFrom && includesText(positionOf(describeEvent(site, event, 0)), position);
  });
}

/**
 * Joined without separators, so a search text may run from the building into the floor.
 */
const positionOf = ({ buildingName, floorName, pointLocation }: Record<'buildingName' | 'floorName' | 'pointLocation', string>) =>
  buildingName + floorName + pointLocation;

const eventFields = `id deviceId vesaDeviceId faultEventType eventType eventTypeDesc confirm createTime recoverTime recoverStatus loopName
  detector detectorType sensorName eventDesc handleMeasure position alarmPositionDesc`;
const countFields = 'fireAlarm2Total fireAlarm1Total actionTotal alarmTotal faultTotal';

export const earlyWarning: Routes = {
  '/vesa/record/findVesaDeviceEventListApp': (call: Call<EarlyQuery>) => {
    const { site, body } = call;
    return paged(eventsOf(call), body, (event) => {
      const { name, causes } = eventKind(event.family, event.faultEventType);
      const row = describeEvent(site, event, 0);
      const position = positionOf(row);
      // The event ID picks the cause: 6 takes the first entry of `causes`, 7 the second. The pair
      // holds the cause and its measure.
      const fault = name === '故障' ? Object.entries(causes)[event.id % 2] : ['', ''];
      // Later entries win: settings override the described row, and the fields listed here
      // override both.
      const own = {
        ...site.sensors.get(event.sensorId)!.settings,
        vesaDeviceId: event.sensorId,
        eventDesc: fault[0],
        handleMeasure: event.eventHandleTime ? fault[1] : '',
        position,
        alarmPositionDesc: position,
      };
      return pick({ ...row, ...own }, eventFields);
    });
  },

  '/vesa/record/findVesaEventReportCountApp': (call: Call<EventQuery>) => {
    // No start means today and no end means the start day, so an empty query covers one day.
    const { startTime = dateText(), endTime = startTime } = call.body;
    const events = findEvents({ ...call, body: { startTime, endTime } }, ['early']);
    const days = countByDay(events, 'early', startTime, endTime);
    return { listObj: days.map(({ day, ...counts }) => ({ startTime: day, ...counts })) };
  },

  /** Transmission devices with their status, and event counts for the period. */
  '/vesa/device/findVesaDeviceListApp': (call: Call<EventQuery>) => {
    const { site, projectId, body } = call;
    const active = activeEventsBySensor(site, projectId, 'early');
    const devices = new Map<unknown, number>();
    for (const { id, settings } of boundSensors(call, 'early')) {
      const isLost = active.get(id)?.some(({ faultEventType }) => eventKind('early', faultEventType).name === offline);
      // The worst detector decides. Detectors that are online, offline, online give 1, 2, 2,
      // because the maximum keeps a 2 once it is set.
      devices.set(settings['sensorName'], Math.max(devices.get(settings['sensorName']) ?? 1, isLost ? 2 : 1));
    }
    const listObj = [...devices].map(([sensorName, deviceStatus]) => ({ sensorName, deviceStatus }));
    const onlineCount = listObj.filter(({ deviceStatus }) => deviceStatus === 1).length;
    // Just the period is passed on, so other filters in the body do not narrow the counts.
    const events = findEvents({ ...call, body: { startTime: body.startTime, endTime: body.endTime } }, ['early']);
    const eventItem = pick(countEvents(events, 'early'), countFields);
    return { object: { listObj, totalCount: listObj.length, onlineCount, eventItem } };
  },

  '/vesa/record/findVesaFaultNameCountApp': (call: Call<EventQuery & { timeStr?: string }>) => {
    const { timeStr: startTime, endTime } = call.body;
    const faults = findEvents({ ...call, body: { startTime, endTime } }, ['early']).filter(
      ({ faultEventType }) => eventKind('early', faultEventType).name === '故障',
    );
    // Names come from the causes, not from the faults found, so a name without faults is still
    // listed with 0. The ID assigns a fault to a name: with 4 names, ID 10 counts for the one at
    // index 2.
    const names = Object.keys(eventKind('early', 5).causes);
    const rows = names.map((faultName, at) => ({
      faultName,
      deviceNum: faults.filter(({ id }) => id % names.length === at).length,
    }));
    return { listObj: rows };
  },
};
