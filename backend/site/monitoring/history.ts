import type { Device } from '../places';
import { Random } from '../random';
import type { Site } from '../site';
import { ago, day, hour, minute, now, timeText } from '../time';
import { eventKind, families, familyNames, familyOf, type FamilyName } from './families';
import type { Family } from './family';
import type { Sensor, SensorEvent } from './records';
import { detectorsOf, newEvent } from './reports';

/** Period for which events are generated. */
const history = 90 * day;

const colors = ['fb4142', 'fd9541', '51bafc', '33d93b', '7a6ff0'];

/**
 * Adds the exception types, and returns for each event type the IDs that generated events can have. Real fires are
 * excluded.
 */
function addExceptionTypes(site: Site): Map<string, number[]> {
  const ids = new Map<string, number[]>();
  for (const family of familyNames) {
    families[family].events.forEach(({ causes }, index) => {
      const faultEventType = index + 1;
      const rows = Object.entries(causes).map(([faultType, repairProposal], at) =>
        site.exceptionTypes.add({ family, faultEventType, faultType, repairProposal, faultColor: colors[at] }),
      );
      const usual = rows.filter(({ faultType }) => faultType !== '真实火情');
      ids.set(
        family + faultEventType,
        usual.map(({ id }) => id),
      );
    });
  }
  return ids;
}

/** Creates a sensor for every monitored device, and 90 days of events. */
export function addMonitoring(site: Site): void {
  const random = new Random(8100);
  const exceptions = addExceptionTypes(site);
  for (const device of site.devices.all) if (device.iotBound) addSensor(site, device, random);
  const drafts = site.sensors.all.flatMap((sensor) => createPastEvents(sensor, random));
  drafts.push(...createActiveEvents(site, drafts, random));
  assignSources(site, drafts, random);
  drafts.sort((one, other) => (one.createTime < other.createTime ? -1 : 1));
  for (const event of drafts) addEvent(site, event, random.pick(exceptions.get(event.family + event.faultEventType)!), random);
  addLinks(site, random);
}

function addSensor(site: Site, device: Device, random: Random): void {
  const family = familyOf(device.deviceType)!;
  const { sensorPrefix, settings }: Family = families[family];
  const { minValue, maxValue, minValue2, maxValue2 } = site.deviceTypes.get(device.deviceTypeId)!;
  const number = (offset: number) => sensorPrefix + String(device.id * 37 + offset).padStart(7, '0');
  site.sensors.add({
    projectId: device.projectId,
    deviceId: device.id,
    deviceType: device.deviceType,
    family,
    bound: true,
    sensorNo: number(0),
    ...(maxValue2 ? { sensorNo2: number(1) } : {}),
    ...(maxValue ? { minValue, maxValue, minValue2, maxValue2 } : {}),
    signal: random.between(2, 5),
    boundTime: device.createTime,
    settings: settings?.(site, device, random) ?? {},
  });
}

type Draft = Omit<SensorEvent, 'id'>;

/** A fire alarm host can have several active events, because many detectors are connected to it. */
const isAlarmHost = ({ family }: Sensor) => family === 'fire';

/** Past events of a sensor. They don't overlap, except for fire alarm hosts. */
function createPastEvents(sensor: Sensor, random: Random): Draft[] {
  const { eventsPerDevice }: Family = families[sensor.family];
  const count = Math.floor(eventsPerDevice * (0.4 + 1.2 * random.next()) + random.next());
  const ages = Array.from({ length: count }, () => randomAge(random)).sort((one, other) => other - one);
  return ages.flatMap((age, index) => {
    const type = chooseEvent(sensor.family, random);
    const end = age - eventKind(sensor.family, type).minutes * minute * (0.2 + 1.6 * random.next());
    return isAlarmHost(sensor) || end > (ages[index + 1] ?? -Infinity) ? [createEvent(sensor, type, age, end, random)] : [];
  });
}

/** Adds active events, so that each project has at least one of every type, and some events from today. */
function createActiveEvents(site: Site, past: Draft[], random: Random): Draft[] {
  const latest = new Map<number, Draft>();
  const active = new Set<string>();
  for (const event of past) {
    latest.set(event.sensorId, event);
    if (!event.recoverStatus) active.add([event.projectId, event.family, event.faultEventType].join());
  }
  const justNow = timeText(ago(sinceMidnight()));
  const isQuiet = (sensor: Sensor) => {
    const { recoverTime } = latest.get(sensor.id) ?? { recoverTime: '-' };
    return isAlarmHost(sensor) || (recoverTime !== '' && recoverTime < justNow);
  };
  return site.projects.all.flatMap(({ id: projectId }) =>
    familyNames.flatMap((family) => {
      const quiet = site.sensors.where({ family, projectId }).filter(isQuiet);
      const types = families[family].events.map((_, index) => index + 1);
      const missing = types.filter((type) => !active.has([projectId, family, type].join()));
      const lasting = missing.flatMap((type) => {
        const at = random.between(0, quiet.length - 1);
        const [sensor] = quiet.slice(at);
        if (sensor && !isAlarmHost(sensor)) quiet.splice(at, 1);
        return sensor ? [createEvent(sensor, type, random.between(4, 170) * minute, 0, random)] : [];
      });
      return [...lasting, ...createEventsOfToday(quiet, random)];
    }),
  );
}

const sinceMidnight = () => now() - ago(0).setHours(0, 0, 0, 0);

/** Short events since midnight, enough to fill more than one page even in the morning. */
function createEventsOfToday(sensors: Sensor[], random: Random): Draft[] {
  const count = Math.min(20, sensors.length * 4, Math.floor(sinceMidnight() / minute));
  const span = sinceMidnight() / count;
  return Array.from({ length: count }, (_, index) => {
    const sensor = random.pick(sensors);
    const [begun, ended] = [index + 0.6 + 0.4 * random.next(), index + 0.1 + 0.4 * random.next()];
    return createEvent(sensor, chooseEvent(sensor.family, random), begun * span, ended * span, random);
  });
}

/** Assigns a detector or call point to each event of a fire alarm host. */
function assignSources(site: Site, drafts: Draft[], random: Random): void {
  const near = new Map(site.sensors.where({ family: 'fire' }).map(({ deviceId }) => [deviceId, detectorsOf(site, deviceId)]));
  for (const event of drafts) {
    const sources = near.get(event.deviceId);
    if (sources) Object.assign(event, { sourceId: random.pick(sources).id, monitorType: random.chance(0.8) ? 1 : 2 });
  }
}

/** Returns a random age in ms. Most events happen during the day. */
function randomAge(random: Random): number {
  const time = random.chance(0.8) ? 7 * hour + random.next() * 14 * hour : random.next() * day;
  const age = sinceMidnight() + random.between(0, history / day - 1) * day - time;
  return age > minute ? age : age + day;
}

function chooseEvent(family: FamilyName, random: Random): number {
  const { events } = families[family];
  let left = random.next() * events.reduce((sum, { frequency }) => sum + frequency, 0);
  return events.findIndex(({ frequency }) => (left -= frequency) <= 0) + 1 || 1;
}

/** `begun` and `ended` are ms before now. The event is still active if `ended` is 0 or less. */
function createEvent(sensor: Sensor, faultEventType: number, begun: number, ended: number, random: Random): Draft {
  return {
    ...newEvent(sensor, faultEventType),
    terminal: sensor.sensorNo2 && random.chance(0.4) ? 1 : 0,
    createTime: timeText(ago(begun)),
    recoverTime: ended > 0 ? timeText(ago(ended)) : '',
    recoverStatus: ended > 0 ? 1 : 0,
  };
}

/** Adds an event and marks most older ones as handled. */
function addEvent(site: Site, event: Draft, exceptionTypeId: number, random: Random): void {
  const handled = Date.parse(event.createTime) + random.between(8, 600) * minute;
  if (handled < now() && random.chance(0.85)) {
    event.eventHandleTime = timeText(new Date(handled));
    event.exceptionTypeId = exceptionTypeId;
  }
  site.sensorEvents.add(event);
}

/** Links each acousto-optic alarm to the fire alarm host and some sensors of the same building. */
function addLinks(site: Site, random: Random): void {
  const linkable = site.sensors.all.filter(({ family }) => ['smoke', 'immersion', 'water-gauge', 'fire'].includes(family));
  for (const { id: alarmId, deviceId } of site.sensors.where({ family: 'acousto' })) {
    const { buildingId } = site.devices.get(deviceId)!;
    const around = linkable.filter((sensor) => site.devices.get(sensor.deviceId)!.buildingId === buildingId);
    const hosts = around.filter(({ family }) => family === 'fire');
    const others = random.some(
      around.filter(({ family }) => family !== 'fire'),
      3,
    );
    for (const linked of [...hosts, ...others]) site.links.add({ alarmId, deviceId: linked.deviceId });
  }
}
