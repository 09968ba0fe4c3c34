import type { Call, Routes } from '../../routes';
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
  pagedAs,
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
  const lastReport = readings.lastReport(time);
  const isOnline = lastReport === time;
  return {
    deviceStatus: isOnline ? 1 : 2,
    heartbeatTimeDesc: isOnline ? timeText(new Date(time - (time % 600_000))) : '离线',
    signalValue: isOnline ? sensor.signal : '/',
    electricQuantity: readings.battery(lastReport),
  };
}

interface Binding {
  id?: number;
  deviceId?: number;
  sensorId?: string;
  networkType?: string;
}

export const smoke: Routes = {
  '/smoke/device/findSmokeDeviceList': (call: Call<Query & { leakMonitorStatuss?: number[] }>) => {
    const { site, projectId, body } = call;
    const active = activeEventsBySensor(site, projectId, 'smoke');
    const codes = ({ id }: Sensor) => (active.has(id) ? active.get(id)!.map(codeOf) : [normal]);
    const wanted = filterValues(body.leakMonitorStatuss);
    const found = findSensors(call, ['smoke'], true).filter(
      (sensor) => !wanted || codes(sensor).some((code) => wanted.includes(String(code))),
    );
    return pagedAs(found, body, (sensor) => {
      const event = active.get(sensor.id)?.at(-1);
      return {
        ...describe(site, sensor),
        ...reportAt(site, sensor, now()),
        ...sensor.settings,
        id: sensor.id,
        sensorId: sensor.sensorNo,
        eventType: event && codeOf(event),
        recoverStatus: event ? 2 : 1,
      };
    });
  },

  '/smoke/device/findSomkeDeviceSummaryReport': (call) => ({
    obj: { ...countDevices(call.site, call.projectId, 'smoke'), deviceTotal: boundSensors(call, 'smoke').length },
  }),

  '/smoke/device/findSmokeDevice': ({ site, body }: Call<Binding>) => ({
    listObj: site.sensors.where({ family: 'smoke', sensorNo: body.sensorId ?? '-', bound: true }),
  }),

  '/smoke/device/saveSmokeDevice': notifyLive(({ site, body }: Call<Binding>) => {
    const { deviceId, sensorId = '', networkType } = body;
    const settings = { networkType, devId: sensorId };
    return resultReply(bind(site, site.devices.get(deviceId), 'smoke', { sensorNo: sensorId, settings }));
  }),

  '/smoke/device/updateSmokeDevice': notifyLive((call: Call<Binding>) => {
    const { id, sensorId, networkType } = call.body;
    return resultReply(changeBinding(call, id, { sensorNo: sensorId, settings: { networkType } }));
  }),

  '/smoke/device/deletedSmokeDevice': unbindSensors,

  '/smoke/event/findSmokeEventList': (call: Call<EventQuery>) => {
    const { site, body } = call;
    return pagedAs(findEvents(call, ['smoke']), body, (event) => {
      const sensor = site.sensors.get(event.sensorId)!;
      return {
        ...describeEvent(site, event, 2),
        ...reportAt(site, sensor, Date.parse(event.createTime)),
        smokeDeviceId: sensor.id,
        sensorId: sensor.sensorNo,
      };
    });
  },

  '/smoke/event/findSmokeEventSummaryReport': (call: Call<EventQuery>) => ({
    obj: countEvents(findEvents(call, ['smoke']), 'smoke'),
  }),
};
