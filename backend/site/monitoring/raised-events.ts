import type { Device } from '../places';
import type { Site } from '../site';
import { eventKind, type FamilyName } from './families';
import type { Sensor, SensorEvent } from './records';
import { detectorsOf, reportEvent } from './reports';
import { activeEventsBySensor } from './status';

/** A simulated event, with a title and location for the console. */
export interface RaisedEvent extends SensorEvent {
  title: string;
  place: string;
}

/** Prepares reports for the first project. Each returned function creates one. Only a fire has more than one report. */
export function prepareEvents(site: Site, family: FamilyName, count = 5): (() => RaisedEvent)[] {
  const [{ id: projectId }] = site.projects.all;
  if (family === 'fire') return prepareFire(site, projectId, count);
  const active = activeEventsBySensor(site, projectId, family);
  const quiet = site.sensors.where({ family, projectId, bound: true }).filter(({ id }) => !active.has(id));
  return [() => describeEvent(site, reportEvent(site, site.random.pick(quiet), 1))];
}

function describeEvent(site: Site, event: SensorEvent): RaisedEvent {
  const device = site.devices.get(event.sourceId ?? event.deviceId)!;
  const { buildingName, floorName, pointLocation } = site.placeOf(device);
  const title = device.deviceName + eventKind(event.family, event.faultEventType).name;
  return { ...event, title, place: buildingName + floorName + (device.spot ?? pointLocation) };
}

/** First the detectors and the call point on one floor report the fire, then those on other floors. */
function prepareFire(site: Site, projectId: number, count: number): (() => RaisedEvent)[] {
  const hosts = site.sensors.where({ family: 'fire', projectId, bound: true });
  const linked = hosts.filter(({ deviceId }) => site.links.where({ deviceId }).length);
  const floors = linked.flatMap((host) => floorsOf(site, host).map((sources) => ({ host, sources })));
  const { host, sources } = site.random.pick(floors.filter((floor) => floor.sources.length === 5));
  const others = floors.filter((floor) => floor.host === host && floor.sources !== sources);
  const near = [...sources, ...others.flatMap((floor) => floor.sources)];
  return Array.from({ length: count }, (_, index) => () => {
    return describeEvent(site, reportEvent(site, host, 1, { sourceId: near[index % near.length].id }));
  });
}

/** Up to four detectors and one manual call point per floor. */
function floorsOf(site: Site, host: Sensor): Device[][] {
  const near = detectorsOf(site, host.deviceId);
  return [...new Set(near.map(({ buildingFloorId }) => buildingFloorId))].map((floorId) => {
    const here = near.filter(({ buildingFloorId }) => buildingFloorId === floorId);
    const isButton = ({ deviceName }: Device) => deviceName.endsWith('按钮');
    return [...here.filter((device) => !isButton(device)).slice(0, 4), ...here.filter(isButton).slice(0, 1)];
  });
}
