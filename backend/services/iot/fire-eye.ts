import { includesText, type Call, type Routes } from '../../routes';
import { kinds } from '../../site/catalogue';
import { eventKind } from '../../site/monitoring/families';
import type { Sensor, SensorEvent } from '../../site/monitoring/records';
import { bind, activeEvents } from '../../site/monitoring/reports';
import { countDevices, countEvents, activeEventsBySensor } from '../../site/monitoring/status';
import type { Site } from '../../site/site';
import { boundSensors, changeBinding, unbindSensors } from './binding';
import { filterValues, notifyLive, describe, describeEvent, findEvents, pagedAs, resultReply, type EventQuery } from './query';

interface Camera {
  videoName?: string;
  channelNo?: number | string;
  videoLocation?: string;
}

const codeOf = ({ family, faultEventType }: SensorEvent) => eventKind(family, faultEventType).code;

function rowOf(site: Site, sensor: Sensor, events: SensorEvent[] = []) {
  const latest = events.at(-1) ?? site.sensorEvents.where({ sensorId: sensor.id }).at(-1);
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
    return (
      includesText(String(settings['videoName']), videoName) &&
      includesText(String(settings['channelNo']), String(channelNo ?? ''))
    );
  });
}

interface Binding extends Camera {
  id?: number;
  ids?: number[];
  deleted?: boolean;
  checkPointId?: number;
}

const settingsOf = ({ videoName, channelNo, videoLocation }: Camera) => ({ videoName, channelNo, videoLocation });

export const fireEye: Routes = {
  /** `eventType` selects cameras for which such an event is active now. */
  '/fireEyeDevice/findFireEyeDeviceList': (call: Call<EventQuery & Camera>) => {
    const { site, projectId, body } = call;
    const events = activeEventsBySensor(site, projectId, 'eye');
    const codes = filterValues(body.eventType);
    const found = boundSensors(call, 'eye').filter(
      ({ id, settings }) =>
        includesText(String(settings['videoName']), body.videoName) &&
        (!codes || events.get(id)?.some((event) => codes.includes(String(codeOf(event))))),
    );
    return pagedAs(found, body, (sensor) => rowOf(site, sensor, events.get(sensor.id)));
  },

  '/fireEyeDevice/findFireEyeDeviceState': (call) => ({ obj: { totalCount: boundSensors(call, 'eye').length } }),

  '/fireEyeDevice/findFireEyeDeviceMonitoringStatus': ({ site, projectId }) => ({ obj: countDevices(site, projectId, 'eye') }),

  '/fireEyeDevice/findFireEyeDevice': ({ site, body }: Call<Binding>) => {
    const camera = site.sensors.get(body.id);
    return camera?.bound ? { obj: rowOf(site, camera, activeEvents(site, camera)) } : resultReply('摄像机已解绑，请刷新后重试');
  },

  /** The app binds a camera to a check point; here it becomes the sensor of the camera device registered there. */
  '/fireEyeDevice/saveFireEyeDevice': notifyLive(({ site, body }: Call<Binding>) => {
    const cameras = site.devices.where({ checkPointId: body.checkPointId ?? 0, deviceType: kinds.fireEye });
    const device = cameras.find(({ iotBound }) => !iotBound) ?? cameras[0];
    const sensorNo = `EYE${String(device?.id ?? 0).padStart(7, '0')}-${site.sensors.size}`;
    return resultReply(bind(site, device, 'eye', { sensorNo, settings: settingsOf(body) }));
  }),

  '/fireEyeDevice/updFireEyeDevice': (call: Call<Binding>) =>
    call.body.deleted
      ? unbindSensors(call)
      : notifyLive((edit: Call<Binding>) => resultReply(changeBinding(edit, edit.body.id, { settings: settingsOf(edit.body) })))(
          call,
        ),

  '/fireEyeEvent/findFireEyeEventList': (call: Call<EventQuery & Camera>) => {
    const { site, body } = call;
    return pagedAs(eventsOf(call), body, (event) => ({
      ...describeEvent(site, event, 0),
      ...site.sensors.get(event.sensorId)!.settings,
      fireEyeDeviceId: event.sensorId,
      endHeartbeatTime: '',
    }));
  },

  '/fireEyeEvent/findFireEyeEventSummary': (call: Call<EventQuery>) => {
    const events = findEvents(call, ['eye']);
    return { obj: { ...countEvents(events, 'eye'), totalCount: events.length } };
  },
};
