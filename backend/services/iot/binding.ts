/*
 * Unbinds several sensors at once, changes a single one, and lists the bound ones of a family.
 * Requests that find no bound sensor end in one shared message.
 */
import type { Call } from '../../routes';
import type { FamilyName } from '../../site/monitoring/families';
import type { Sensor } from '../../site/monitoring/records';
import { sensorIdError, unbind } from '../../site/monitoring/reports';
import { notifyLive, resultReply } from './query';

const notBound = '设备已解绑，请刷新后重试';

export const unbindSensors = notifyLive('ids', ({ site, body }: Call<{ ids?: number[] }>) => {
  // Missing or empty `ids` select nothing and get the same error. In a mixed request, the sensors
  // that are still bound get unbound.
  const sensors = body.ids?.length ? site.sensors.where({ id: body.ids, bound: true }) : [];
  if (!sensors.length) return resultReply(notBound);
  unbind(site, sensors);
  return {};
});

/** Changes a bound sensor. Returns an error message if that is not possible. */
export function changeBinding({ site }: Call, id: unknown, changes: Partial<Sensor>): string | undefined {
  const sensor = site.sensors.get(id);
  if (!sensor?.bound) return notBound;
  const taken = sensorIdError(site, { ...changes, id: sensor.id });
  if (taken) return taken;
  // Merged by key, so settings that `changes` leaves out are kept.
  const settings = { ...sensor.settings, ...changes.settings };
  site.sensors.change(sensor.id, { ...changes, settings });
  return undefined;
}

export const boundSensors = ({ site, projectId }: Call, family: FamilyName) =>
  site.sensors.where({ family, projectId, bound: true });
