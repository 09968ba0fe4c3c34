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

/** Reports of one kind of device in the first project, to be made one after the other: a fire has several. */
export function happen(site: Site, family: FamilyName): (() => Happening)[] {
  const [{ id: projectId }] = site.projects.all;
  if (family === 'fire') return fire(site, projectId);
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

/** A detector, its neighbours on the floor, then somebody presses the manual call point. */
function fire(site: Site, projectId: number): (() => Happening)[] {
  const hosts = site.sensors.where({ family: 'fire', projectId, bound: true });
  const host = site.random.pick(hosts.filter(({ deviceId }) => site.links.where({ deviceId }).length));
  const floor = burningFloor(site, host);
  const isButton = ({ deviceName }: Device) => deviceName.endsWith('按钮');
  const sources = [...floor.filter((device) => !isButton(device)).slice(0, 4), ...floor.filter(isButton).slice(0, 1)];
  return sources.map((source) => () => tell(site, report(site, host, 1, { sourceId: source.id })));
}

function burningFloor(site: Site, host: Sensor): Device[] {
  const floors = new Map<number, Device[]>();
  for (const device of detectorsNear(site, host.deviceId)) {
    floors.set(device.buildingFloorId, [...(floors.get(device.buildingFloorId) ?? []), device]);
  }
  return site.random.pick([...floors.values()].filter(({ length }) => length > 4));
}
