/*
 * Answers the requests about smoke detectors: lists, counts, bindings to devices and the event
 * history. Both lists take the same path: findSensors or findEvents selects, a row is merged from
 * the description, the report state and a few renamed fields, and pick gets the list of fields to
 * send. reportAt works out the state for a given time, which is now for detectors and the time of
 * creation for events. Saving and updating go through notifyLive, and a reason for refusal becomes
 * an error reply.
 */
import { paged, pick, type Call, type Routes } from '../../routes';
import { eventKind } from '../../site/monitoring/families';
import { Readings } from '../../site/monitoring/readings';
import type { Sensor, SensorEvent } from '../../site/monitoring/records';
import { bind } from '../../site/monitoring/reports';
import { countDevices, countEvents, activeEventsBySensor } from '../../site/monitoring/status';
import type { Site } from '../../site/site';
import { now, timeText } from '../../site/time';
import { boundSensors, changeBinding, unbindSensors } from './binding';
import {
  filterValues,
  notifyLive,
  describe,
  describeEvent,
  findEvents,
  findSensors,
  resultReply,
  type EventQuery,
  type Query,
} from './query';

/** Filter code for detectors without active events. */
const normal = 7;

const codeOf = ({ family, faultEventType }: SensorEvent) => eventKind(family, faultEventType).code;

/** Status and battery of a detector at a given time. */
function reportAt(site: Site, sensor: Sensor, time: number) {
  const readings = new Readings(site, sensor);
  // The detector counts as online only if its last report is at exactly the requested time.
  // Otherwise the battery level is the one at that last report, while signal and heartbeat get
  // placeholders.
  const lastReport = readings.lastReport(time);
  const isOnline = lastReport === time;
  // The heartbeat is cut down to a full ten minutes (600,000 ms), so 10:27:45 is shown as
  // 10:20:00.
  return {
    deviceStatus: isOnline ? 1 : 2,
    heartbeatTimeDesc: isOnline ? timeText(new Date(time - (time % 600_000))) : '离线',
    signalValue: isOnline ? sensor.signal : '/',
    electricQuantity: readings.battery(lastReport),
  };
}

const deviceFields = `id deviceId devId checkPointId deviceTypeId deviceType deviceName deviceQrNo checkPointQrNo buildingName floorName
  pointLocationDesc imgUrl sensorId networkType eventType recoverStatus signalValue heartbeatTimeDesc electricQuantity`;

const eventFields = `id smokeDeviceId deviceId deviceType faultEventType eventType eventTypeDesc recoverStatus recoverStatusDesc recoverTime
  confirm createTime createTimeDesc deviceName deviceQrNo checkPointQrNo sensorId buildingName floorName pointLocation deviceStatus
  electricQuantity signalValue`;

const bindingFields = 'checkPointId deviceId deviceTypeId sensorId networkType';

interface Binding {
  id?: number;
  deviceId?: number;
  sensorId?: string;
  networkType?: string;
  devId?: string;
}

export const smoke: Routes = {
  '/smoke/device/findSmokeDeviceList': (call: Call<Query & { leakMonitorStatuss?: number[] }>) => {
    const { site, projectId, body } = call;
    const active = activeEventsBySensor(site, projectId, 'smoke');
    // A detector without active events gets the single code 7, so that a filter can ask for it
    // too. With several active events, one wanted code among them is enough.
    const codes = ({ id }: Sensor) => (active.has(id) ? active.get(id)!.map(codeOf) : [normal]);
    const wanted = filterValues(body.leakMonitorStatuss);
    const found = findSensors(call, ['smoke'], true).filter(
      (sensor) => !wanted || codes(sensor).some((code) => wanted.includes(String(code))),
    );
    return paged(found, body, (sensor) => {
      // The row shows only the last active event in the list, although the filter above looks at
      // all of them. Without an event, eventType is undefined and recoverStatus is 1.
      const event = active.get(sensor.id)?.at(-1);
      // Later entries win, so id and sensorId come after the spreads to hold the ID and number of
      // the sensor.
      const row = {
        ...describe(site, sensor),
        ...reportAt(site, sensor, now()),
        ...sensor.settings,
        id: sensor.id,
        sensorId: sensor.sensorNo,
        eventType: event && codeOf(event),
        recoverStatus: event ? 2 : 1,
      };
      return pick(row, deviceFields);
    });
  },

  '/smoke/device/findSomkeDeviceSummaryReport': (call) => ({
    obj: { ...countDevices(call.site, call.projectId, 'smoke'), deviceTotal: boundSensors(call, 'smoke').length },
  }),

  '/smoke/device/findSmokeDevice': ({ site, body }: Call<Binding>) => ({
    listObj: site.sensors.where({ family: 'smoke', sensorNo: body.sensorId ?? '-', bound: true }).map(() => ({})),
  }),

  '/smoke/device/saveSmokeDevice': notifyLive(`buildingId buildingFloorId ${bindingFields}`, ({ site, body }: Call<Binding>) => {
    const { deviceId, sensorId = '', networkType } = body;
    // A new binding stores the sensor number as devId too; an update takes devId from the request.
    const settings = { networkType, devId: sensorId };
    return resultReply(bind(site, site.devices.get(deviceId), 'smoke', { sensorNo: sensorId, settings }));
  }),

  '/smoke/device/updateSmokeDevice': notifyLive(`id devId deviceType ${bindingFields}`, (call: Call<Binding>) => {
    const { id, sensorId, networkType, devId } = call.body;
    return resultReply(changeBinding(call, id, { sensorNo: sensorId, settings: { networkType, devId } }));
  }),

  '/smoke/device/deletedSmokeDevice': unbindSensors,

  '/smoke/event/findSmokeEventList': (call: Call<EventQuery>) => {
    const { site, body } = call;
    return paged(findEvents(call, ['smoke']), body, (event) => {
      const sensor = site.sensors.get(event.sensorId)!;
      // The 2 is what an active event gets as recoverStatus. smokeDeviceId can be sent back as a
      // filter, because findEvents reads fields ending in "DeviceId" as sensor IDs.
      const row = {
        ...describeEvent(site, event, 2),
        ...reportAt(site, sensor, Date.parse(event.createTime)),
        smokeDeviceId: sensor.id,
        sensorId: sensor.sensorNo,
      };
      return pick(row, eventFields);
    });
  },

  '/smoke/event/findSmokeEventSummaryReport': (call: Call<EventQuery>) => ({
    obj: countEvents(findEvents(call, ['smoke']), 'smoke'),
  }),
};
