/*
 * Answers the requests about linked alarms, which are sensors of the 'acousto' family: searching
 * and viewing them, binding and changing them, silencing them, and listing their events. Whether
 * an alarm is offline or sounding is not stored but follows from its active events, so silencing
 * means recovering those events. Each alarm also has links to other devices, kept in `site.links`
 * by the alarm's sensor ID. Saving and changing go through the binding first and replace the links
 * only if that was accepted.
 */
import { paged, pick, type Call, type Routes } from '../../routes';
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
  resultReply,
  type EventQuery,
  type Query,
} from './query';

const isOffline = ({ family, faultEventType }: SensorEvent) => eventKind(family, faultEventType).name === offline;

/** `deviceState`: 1 online, 2 offline. `sountAction`: 1 silent, 2 sounding. */
function stateOf(events: SensorEvent[] = []) {
  // Without events an alarm is online and silent. Any active event other than an offline one
  // counts as sounding, so an alarm can be offline and sounding at once.
  return {
    deviceState: events.some(isOffline) ? 2 : 1,
    sountAction: events.some((event) => !isOffline(event)) ? 2 : 1,
  };
}

const placeFields = 'imgUrl buildingName floorName pointLocation';
/**
 * In these rows `sensorId` holds the sensor's number and `id` the ID of the sensor record, as
 * `rowOf` assigns them.
 */
const alarmFields = `id deviceId deviceName deviceQrNo checkPointQrNo sensorId channel signalValue deviceState sountAction ${placeFields}`;
const linkedFields = `id deviceName checkPointQrNo deviceQrNo sensorNo iotStatus ${placeFields}`;
const eventFields = `id deviceId linkageDeviceId faultEventType eventType eventTypeDesc createTime endHeartbeatTime recoverTime recoverStatus
  recoverStatusDesc checkPointQrNo faultCheckPointQrNo sensorId confirm faultDeviceName buildingName floorName pointLocation`;

function rowOf(site: Site, sensor: Sensor, events?: SensorEvent[]) {
  const state = stateOf(events);
  const { id, sensorNo: sensorId, settings, signal } = sensor;
  // The stored signal is not sent for an offline alarm; 0 takes its place.
  const signalValue = state.deviceState === 1 ? signal : 0;
  return pick({ ...describe(site, sensor), ...settings, ...state, id, sensorId, signalValue }, alarmFields);
}

interface Binding {
  id: number;
  deviceId: number;
  /**
   * The number of the sensor, passed on as `sensorNo`; it is not the `id` above.
   */
  sensorId: string;
  channel: number;
  linkageDeviceRelationList: { deviceId: number }[];
}

/** A changed alarm or, if it has a `sountAction`, one or more alarms to silence. */
type Update = Binding & { ids?: number[]; sountAction?: 1 };

const settingFields = 'sensorId channel linkageDeviceRelationList.deviceId';
/**
 * Three forms of the same request: silencing several alarms lists `ids`, silencing one lists `id`,
 * and a change lists the settings with the linked devices.
 */
const updateFields = ({ ids, sountAction }: Update) =>
  sountAction ? (ids ? 'ids' : 'id') : `id ${settingFields} linkageDeviceRelationList.linkageDeviceId`;

function link(site: Site, alarmId: number, linked: Binding['linkageDeviceRelationList']): void {
  // Replaces the whole set. The old links have to go before the new ones are added, or the removal
  // would take the new ones too. An empty list leaves the alarm without links.
  site.links.remove(site.links.where({ alarmId }).map(({ id }) => id));
  for (const { deviceId } of linked) site.links.add({ alarmId, deviceId });
}

export const linkage: Routes = {
  '/linkage/device/findLinkageDeviceBuilding': (call) => {
    // The set keeps one entry for each building, however many alarms it contains.
    const ids = new Set(boundSensors(call, 'acousto').map(({ deviceId }) => call.site.devices.get(deviceId)!.buildingId));
    return { listObj: [...ids].map((id) => pick(call.site.buildings.get(id)!, 'id buildingName')) };
  },

  '/linkage/device/findLinkageDeviceCheckPoint': (call: Call<Query>) => {
    const points = findSensors(call, ['acousto'], true).map((sensor) => describe(call.site, sensor));
    // Several alarms at one check point collapse into one entry, keyed by `pointQrNo`; if the
    // names differ, the last one stays.
    const byId = new Map(points.map(({ pointName, pointQrNo }) => [pointQrNo, pointName]));
    return { listObj: [...byId].map(([checkPointQrNo, checkPointName]) => ({ checkPointName, checkPointQrNo })) };
  },

  /** `eventTypes`: 1 silent, 2 sounding. */
  '/linkage/device/findLinkageDeviceList': (call: Call<Query & { eventTypes?: number[]; deviceStates?: number[] }>) => {
    const { site, projectId, body } = call;
    const events = activeEventsBySensor(site, projectId, 'acousto');
    const found = findSensors(call, ['acousto'], true).filter(({ id }) => {
      const { deviceState, sountAction } = stateOf(events.get(id));
      // A missing filter accepts every alarm, and both filters must accept it for the alarm to be
      // listed.
      const isWanted = (filter: unknown, value: number) => filterValues(filter)?.includes(String(value)) ?? true;
      return isWanted(body.eventTypes, sountAction) && isWanted(body.deviceStates, deviceState);
    });
    return paged(found, body, (sensor) => rowOf(site, sensor, events.get(sensor.id)));
  },

  '/linkage/device/findLinkageDeviceSummary': (call) => ({
    obj: { ...countDevices(call.site, call.projectId, 'acousto'), deviceTotal: boundSensors(call, 'acousto').length },
  }),

  '/linkage/device/findLinkageDeviceView': ({ site, body }: Call<Binding>) => {
    const alarm = site.sensors.get(body.id);
    if (!alarm?.bound) return resultReply('设备已解绑，请刷新后重试');
    // A linked device without a bound sensor is left out of the view, but its link remains stored.
    // `flatMap` allows this by returning an empty array.
    const linked = site.links.where({ alarmId: alarm.id }).flatMap(({ deviceId }) => {
      const [sensor] = site.sensors.where({ deviceId, bound: true });
      if (!sensor) return [];
      const iotStatus = activeEvents(site, sensor).length ? 2 : 1;
      // `id` is set to the device's ID, because links are made between an alarm and devices, not
      // sensors.
      return [pick({ ...describe(site, sensor), id: deviceId, iotStatus }, linkedFields)];
    });
    return { object: { linkageDevice: rowOf(site, alarm, activeEvents(site, alarm)), linkageDeviceRelationList: linked } };
  },

  '/linkage/device/saveLinkageDevice': notifyLive(
    `${settingFields} buildingId buildingFloorId checkPointId deviceId deviceTypeId`,
    ({ site, body }: Call<Binding>) => {
      const { deviceId, sensorId, channel } = body;
      const refused = bind(site, site.devices.get(deviceId), 'acousto', { sensorNo: sensorId, settings: { channel } });
      // The links need the ID of the sensor, which is known only after binding, so it is looked up
      // by device here. A refused binding leaves no links behind.
      if (!refused) link(site, site.sensors.where({ deviceId, bound: true })[0].id, body.linkageDeviceRelationList);
      return resultReply(refused);
    },
  ),

  '/linkage/device/updateLinkageDevice': notifyLive(updateFields, (call: Call<Update>) => {
    const { site, body } = call;
    // A request for a single alarm is treated as a list of one, so silencing has just one path.
    const { id, ids = [id], sensorId, channel, sountAction, linkageDeviceRelationList } = body;
    if (sountAction === 1) {
      // Unbound alarms and sensors of other families are passed over. The request fails only if
      // nothing is left: of two IDs with one unbound, the other is still silenced.
      const alarms = site.sensors.where({ id: ids, family: 'acousto', bound: true });
      // Offline events stay active, since silencing an alarm does not bring it back online.
      for (const alarm of alarms)
        recover(
          site,
          activeEvents(site, alarm).filter((event) => !isOffline(event)),
        );
      return resultReply(alarms.length ? undefined : '设备已解绑，请刷新后重试');
    }
    // If the change is refused, the existing links stay as they were.
    const refused = changeBinding(call, id, { sensorNo: sensorId, settings: { channel } });
    if (!refused) link(site, id, linkageDeviceRelationList);
    return resultReply(refused);
  }),

  '/linkage/device/deleteLinkageDevice': unbindSensors,

  '/linkage/event/findLinkageEventList': (call: Call<EventQuery>) => {
    const { site, body } = call;
    return paged(findEvents(call, ['acousto']), body, (event) => {
      const row = describeEvent(site, event, 2);
      // These replace fields of the general row: `sensorId` becomes the sensor's number, while the
      // ID of its record is sent as `linkageDeviceId`. `endHeartbeatTime` repeats the recovery
      // time.
      const own = { linkageDeviceId: event.sensorId, sensorId: row.sensorNo, endHeartbeatTime: event.recoverTime };
      // The row's own device and check point are repeated under the fault names, so both sets of
      // fields describe the same device.
      const fault = { faultDeviceName: row.deviceName, faultCheckPointQrNo: row.checkPointQrNo };
      return pick({ ...row, ...own, ...fault }, eventFields);
    });
  },

  '/linkage/event/findLinkageEventSummaryReport': (call: Call<EventQuery>) => {
    const events = findEvents(call, ['acousto']);
    // The total is counted from the same selection as the counts by kind, so both follow the
    // filters of the request.
    return { obj: { ...countEvents(events, 'acousto'), totalCount: events.length } };
  },
};
