import type { Device } from '../places';
import type { Site } from '../site';
import { eventKind, type FamilyName } from './families';
import type { Sensor, SensorEvent } from './records';
import { detectorsNear, report } from './reports';
import { presentEvents } from './status';

/** What was reported, and where. */
export interface Happening extends SensorEvent {
  title: string;
  place: string;
}

/** Reports of one kind of device in the first project, to be made one after the other: a fire has as many as are wanted. */
export function happen(site: Site, family: FamilyName, count = 5): (() => Happening)[] {
  const [{ id: projectId }] = site.projects.all;
  if (family === 'fire') return fire(site, projectId, count);
  const present = presentEvents(site, projectId, family);
  const quiet = site.sensors.where({ family, projectId, bound: true }).filter(({ id }) => !present.has(id));
  return [() => tell(site, report(site, site.random.pick(quiet), 1))];
}

function tell(site: Site, event: SensorEvent): Happening {
  const device = site.devices.get(event.sourceId ?? event.deviceId)!;
  const { buildingName, floorName, pointLocation } = site.placeOf(device);
  const title = device.deviceName + eventKind(event.family, event.faultEventType).name;
  return { ...event, title, place: buildingName + floorName + (device.spot ?? pointLocation) };
}

/** A detector, its neighbours on the floor, then somebody presses the manual call point; the fire goes on to the other floors. */
function fire(site: Site, projectId: number, count: number): (() => Happening)[] {
  const hosts = site.sensors.where({ family: 'fire', projectId, bound: true });
  const linked = hosts.filter(({ deviceId }) => site.links.where({ deviceId }).length);
  const floors = linked.flatMap((host) => floorsOf(site, host).map((sources) => ({ host, sources })));
  const { host, sources } = site.random.pick(floors.filter((floor) => floor.sources.length === 5));
  const others = floors.filter((floor) => floor.host === host && floor.sources !== sources);
  const near = [...sources, ...others.flatMap((floor) => floor.sources)];
  return Array.from({ length: count }, (_, index) => () => {
    return tell(site, report(site, host, 1, { sourceId: near[index % near.length].id }));
  });
}

/** Four detectors and a manual call point of each floor, as far as it has them. */
function floorsOf(site: Site, host: Sensor): Device[][] {
  const near = detectorsNear(site, host.deviceId);
  return [...new Set(near.map(({ buildingFloorId }) => buildingFloorId))].map((floorId) => {
    const here = near.filter(({ buildingFloorId }) => buildingFloorId === floorId);
    const isButton = ({ deviceName }: Device) => deviceName.endsWith('按钮');
    return [...here.filter((device) => !isButton(device)).slice(0, 4), ...here.filter(isButton).slice(0, 1)];
  });
}
