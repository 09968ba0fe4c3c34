import type { Call, Routes } from '../../routes';
import { eventKind } from '../../site/monitoring/families';
import { offline } from '../../site/monitoring/family';
import type { Sensor, SensorEvent } from '../../site/monitoring/records';
import { bind, activeEvents, recover } from '../../site/monitoring/reports';
import { countDevices, countEvents, activeEventsBySensor } from '../../site/monitoring/status';
import type { Site } from '../../site/site';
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

const isOffline = ({ family, faultEventType }: SensorEvent) => eventKind(family, faultEventType).name === offline;

/** `deviceState`: 1 online, 2 offline. `sountAction`: 1 silent, 2 sounding. */
function stateOf(events: SensorEvent[] = []) {
  return {
    deviceState: events.some(isOffline) ? 2 : 1,
    sountAction: events.some((event) => !isOffline(event)) ? 2 : 1,
  };
}

function rowOf(site: Site, sensor: Sensor, events?: SensorEvent[]) {
  const state = stateOf(events);
  return {
    ...describe(site, sensor),
    ...sensor.settings,
    ...state,
    id: sensor.id,
    sensorId: sensor.sensorNo,
    signalValue: state.deviceState === 1 ? sensor.signal : 0,
  };
}

interface Binding {
  id?: number;
  ids?: number[];
  deviceId?: number;
  sensorId?: string;
  channel?: number;
  /** 1 silences the alarm, 2 turns the sound on. */
  sountAction?: number;
  linkageDeviceRelationList?: { deviceId: number }[];
}

function link(site: Site, alarmId: number, linked: Binding['linkageDeviceRelationList'] = []): void {
  site.links.remove(site.links.where({ alarmId }).map(({ id }) => id));
  for (const { deviceId } of linked) site.links.add({ alarmId, deviceId });
}

export const linkage: Routes = {
  '/linkage/device/findLinkageDeviceBuilding': (call) => {
    const ids = new Set(boundSensors(call, 'acousto').map(({ deviceId }) => call.site.devices.get(deviceId)!.buildingId));
    return { listObj: [...ids].map((id) => call.site.buildings.get(id)) };
  },

  '/linkage/device/findLinkageDeviceCheckPoint': (call: Call<Query>) => {
    const points = findSensors(call, ['acousto'], true).map((sensor) => describe(call.site, sensor));
    const byId = new Map(points.map(({ pointName, pointQrNo }) => [pointQrNo, pointName]));
    return { listObj: [...byId].map(([checkPointQrNo, checkPointName]) => ({ checkPointName, checkPointQrNo })) };
  },

  /** `eventTypes`: 1 silent, 2 sounding. */
  '/linkage/device/findLinkageDeviceList': (call: Call<Query & { eventTypes?: number[]; deviceStates?: number[] }>) => {
    const { site, projectId, body } = call;
    const events = activeEventsBySensor(site, projectId, 'acousto');
    const found = findSensors(call, ['acousto'], true).filter(({ id }) => {
      const { deviceState, sountAction } = stateOf(events.get(id));
      const isWanted = (filter: unknown, value: number) => filterValues(filter)?.includes(String(value)) ?? true;
      return isWanted(body.eventTypes, sountAction) && isWanted(body.deviceStates, deviceState);
    });
    return pagedAs(found, body, (sensor) => rowOf(site, sensor, events.get(sensor.id)));
  },

  '/linkage/device/findLinkageDeviceSummary': (call) => ({
    obj: { ...countDevices(call.site, call.projectId, 'acousto'), deviceTotal: boundSensors(call, 'acousto').length },
  }),

  '/linkage/device/findLinkageDeviceView': ({ site, body }: Call<Binding>) => {
    const alarm = site.sensors.get(body.id);
    if (!alarm?.bound) return resultReply('设备已解绑，请刷新后重试');
    const linked = site.links.where({ alarmId: alarm.id }).flatMap(({ deviceId }) => {
      const [sensor] = site.sensors.where({ deviceId, bound: true });
      return sensor ? [{ ...describe(site, sensor), id: deviceId, iotStatus: activeEvents(site, sensor).length ? 2 : 1 }] : [];
    });
    return { object: { linkageDevice: rowOf(site, alarm, activeEvents(site, alarm)), linkageDeviceRelationList: linked } };
  },

  '/linkage/device/saveLinkageDevice': notifyLive(({ site, body }: Call<Binding>) => {
    const { deviceId, sensorId = '', channel } = body;
    const refused = bind(site, site.devices.get(deviceId), 'acousto', { sensorNo: sensorId, settings: { channel } });
    if (!refused) link(site, site.sensors.where({ deviceId, bound: true })[0].id, body.linkageDeviceRelationList);
    return resultReply(refused);
  }),

  /** With `sountAction` 1, silences one or more alarms. Otherwise changes one alarm and its linked devices. */
  '/linkage/device/updateLinkageDevice': notifyLive((call: Call<Binding>) => {
    const { site, body } = call;
    const { id, ids = [id!], sensorId, channel, sountAction, linkageDeviceRelationList } = body;
    if (sountAction === 1) {
      const alarms = site.sensors.where({ id: ids, family: 'acousto', bound: true });
      for (const alarm of alarms)
        recover(
          site,
          activeEvents(site, alarm).filter((event) => !isOffline(event)),
        );
      return resultReply(alarms.length ? undefined : '设备已解绑，请刷新后重试');
    }
    const refused = changeBinding(call, id, { sensorNo: sensorId, settings: { channel } });
    if (!refused) link(site, id!, linkageDeviceRelationList);
    return resultReply(refused);
  }),

  '/linkage/device/deleteLinkageDevice': unbindSensors,

  '/linkage/event/findLinkageEventList': (call: Call<EventQuery>) => {
    const { site, body } = call;
    return pagedAs(findEvents(call, ['acousto']), body, (event) => {
      const row = describeEvent(site, event, 2);
      const own = { linkageDeviceId: event.sensorId, sensorId: row.sensorNo, endHeartbeatTime: event.recoverTime };
      return { ...row, ...own, faultDeviceName: row.deviceName, faultCheckPointQrNo: row.checkPointQrNo };
    });
  },

  '/linkage/event/findLinkageEventSummaryReport': (call: Call<EventQuery>) => {
    const events = findEvents(call, ['acousto']);
    return { obj: { ...countEvents(events, 'acousto'), totalCount: events.length } };
  },
};
