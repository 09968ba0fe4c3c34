/*
 * Answers the requests about fire-eye cameras: listing them with their state, binding, changing
 * and unbinding them, and listing and counting their events. The name, channel and location of a
 * camera are kept as settings of its sensor, and both searches and rows read them from there. A
 * camera's state is worked out by `rowOf` from active events that the caller passes in. Cameras
 * are bound through a check point, so the save request first has to find a suitable device at that
 * point.
 */
import { includesText, paged, pick, type Call, type Routes } from '../../routes';
import { kinds } from '../../site/catalogue';
import { eventKind } from '../../site/monitoring/families';
import type { Sensor, SensorEvent } from '../../site/monitoring/records';
import { bind, activeEvents } from '../../site/monitoring/reports';
import { countDevices, countEvents, activeEventsBySensor } from '../../site/monitoring/status';
import type { Site } from '../../site/site';
import { boundSensors, changeBinding, unbindSensors } from './binding';
import { filterValues, notifyLive, describe, describeEvent, findEvents, resultReply, type EventQuery } from './query';

/**
 * All fields are optional because the type also describes search filters, where a missing field
 * means no restriction.
 */
interface Camera {
  videoName?: string;
  channelNo?: number | string;
  videoLocation?: string;
}

/**
 * Used for the rows that are sent and also for the settings that are stored, so both stay in
 * agreement.
 */
const cameraFields = 'videoName channelNo videoLocation';
const listedFields = `id ${cameraFields} deviceState eventType recoverStatus`;
const eventFields = `id fireEyeDeviceId deviceId deviceSysName ${cameraFields} checkPointQrNo eventType eventTypeDesc faultEventType createTime
  recoverTime endHeartbeatTime recoverStatus recoverStatusDesc eventHandleTime`;
const placeFields = 'checkPointId checkPointQrNo buildingId buildingFloorId';

/**
 * Translates the event type, which is numbered within its family, into the code that clients send
 * as `eventType` and receive in rows.
 */
const codeOf = ({ family, faultEventType }: SensorEvent) => eventKind(family, faultEventType).code;

function rowOf(site: Site, sensor: Sensor, events: SensorEvent[] = []) {
  // The last active event comes first; without one, the last event ever recorded for the sensor is
  // used. A quiet camera therefore still shows its previous event, and one that never had an event
  // has no `eventType` or `recoverStatus`.
  const latest = events.at(-1) ?? site.sensorEvents.where({ sensorId: sensor.id }).at(-1);
  // `id` follows the spreads so that it is the sensor's ID. `deviceState` looks only at active
  // events: it is 2 if one of them has code 32, whichever event is the latest.
  return {
    ...describe(site, sensor),
    ...sensor.settings,
    id: sensor.id,
    deviceState: events.some((event) => codeOf(event) === 32) ? 2 : 1,
    eventType: latest && codeOf(latest),
    recoverStatus: latest?.recoverStatus,
  };
}

function eventsOf(call: Call<EventQuery & Camera>): SensorEvent[] {
  const { videoName, channelNo } = call.body;
  return findEvents(call, ['eye']).filter(({ sensorId }) => {
    const { settings } = call.site.sensors.get(sensorId)!;
    // Channel numbers may be stored or sent as numbers, so both sides become strings. `??` keeps a
    // requested channel 0, which `||` would drop.
    return (
      includesText(String(settings['videoName']), videoName) &&
      includesText(String(settings['channelNo']), String(channelNo ?? ''))
    );
  });
}

interface Binding {
  id: number;
  ids?: number[];
  checkPointId: number;
  deleted?: boolean;
}

/**
 * One path serves both changing and removing, so the expected fields depend on `deleted`: a
 * removal lists `ids` instead of a single `id`.
 */
const updateFields = ({ deleted }: Binding) => (deleted ? 'ids deviceType' : `id ${cameraFields} ${placeFields}`);

export const fireEye: Routes = {
  /** `eventType` selects cameras for which such an event is active now. */
  '/fireEyeDevice/findFireEyeDeviceList': (call: Call<EventQuery & Camera>) => {
    const { site, projectId, body } = call;
    const events = activeEventsBySensor(site, projectId, 'eye');
    const codes = filterValues(body.eventType);
    // With event codes given, a camera without active events drops out, because it has no entry in
    // the map. Without codes the map does not restrict the result.
    const found = boundSensors(call, 'eye').filter(
      ({ id, settings }) =>
        includesText(String(settings['videoName']), body.videoName) &&
        (!codes || events.get(id)?.some((event) => codes.includes(String(codeOf(event))))),
    );
    return paged(found, body, (sensor) => pick(rowOf(site, sensor, events.get(sensor.id)), listedFields));
  },

  '/fireEyeDevice/findFireEyeDeviceState': (call) => ({ obj: { totalCount: boundSensors(call, 'eye').length } }),

  '/fireEyeDevice/findFireEyeDeviceMonitoringStatus': ({ site, projectId }) => ({ obj: countDevices(site, projectId, 'eye') }),

  '/fireEyeDevice/findFireEyeDevice': ({ site, body }: Call<Binding>) => {
    const camera = site.sensors.get(body.id);
    // Covers both an unknown ID and a sensor that has been unbound since the client loaded its
    // list.
    if (!camera?.bound) return resultReply('摄像机已解绑，请刷新后重试');
    const fields = `${listedFields} ${placeFields} buildingName floorName`;
    return { obj: pick(rowOf(site, camera, activeEvents(site, camera)), fields) };
  },

  /** The app binds a camera to a check point; here it becomes the sensor of the camera device registered there. */
  '/fireEyeDevice/saveFireEyeDevice': notifyLive(`${cameraFields} ${placeFields}`, ({ site, body }: Call<Binding>) => {
    const cameras = site.devices.where({ checkPointId: body.checkPointId, deviceType: kinds.fireEye });
    // A free camera at the check point is preferred. If all are taken, the first is passed on
    // anyway, and `bind` gives the answer; if there is none, `bind` receives undefined.
    const device = cameras.find(({ iotBound }) => !iotBound) ?? cameras[0];
    // Device 42 with 15 sensors in the store gives EYE0000042-15. The suffix depends on the size
    // of the store, so a later binding of the same device gets a different number once sensors
    // have been added.
    const sensorNo = `EYE${String(device?.id ?? 0).padStart(7, '0')}-${site.sensors.size}`;
    return resultReply(bind(site, device, 'eye', { sensorNo, settings: pick(body, cameraFields) }));
  }),

  '/fireEyeDevice/updFireEyeDevice': notifyLive(updateFields, (call: Call<Binding>) => {
    const { id, deleted } = call.body;
    // A change passes only settings and no sensor number; a removal hands the whole call to the
    // shared unbinding.
    return deleted ? unbindSensors(call) : resultReply(changeBinding(call, id, { settings: pick(call.body, cameraFields) }));
  }),

  '/fireEyeEvent/findFireEyeEventList': (call: Call<EventQuery & Camera>) => {
    const { site, body } = call;
    return paged(eventsOf(call), body, (event) => {
      // The camera's current settings are used, so a renamed camera shows its new name on old
      // events too.
      const own = { ...site.sensors.get(event.sensorId)!.settings, fireEyeDeviceId: event.sensorId, endHeartbeatTime: '' };
      return pick({ ...describeEvent(site, event, 0), ...own }, eventFields);
    });
  },

  '/fireEyeEvent/findFireEyeEventSummary': (call: Call<EventQuery>) => {
    const events = findEvents(call, ['eye']);
    // The total follows the spread and is the length of the selection, whatever the counts by kind
    // contain.
    return { obj: { ...countEvents(events, 'eye'), totalCount: events.length } };
  },
};
