/*
 * Derives device status and counters from sensor events. Each event is looked up by family and
 * `faultEventType`; the kind found supplies the status fields to override and the counters to
 * raise. Both counting functions start from `zeros`, so a counter without events still appears as
 * 0. `countDevices` reads the active events from the site, whereas `countEvents` and `countByDay`
 * work on the list they are given.
 */
import type { Site } from '../site';
import { eventKind, families, type FamilyName } from './families';
import type { SensorEvent } from './records';
import { dateText, day, now } from '../time';

/** Status of a device without active events. */
const normalStatus = {
  deviceStatus: 1,
  monitorStatus: 1,
  leakMonitorStatus: 1,
  strikeMonitorStatus: 1,
  openCoverStatus: 1,
  electricQuantityStatus: 1,
  alarmEvent: 1,
  impactDamage: 1,
  faultEvent: 1,
};
export type Status = typeof normalStatus;

/**
 * Merges onto a copy of `normalStatus`; where two events set the same field, the later one in the
 * list wins. An empty list gives the normal status.
 */
export const statusFrom = (events: SensorEvent[]): Status =>
  Object.assign(
    { ...normalStatus },
    ...events.map(({ family, faultEventType }) => eventKind(family, faultEventType).status),
  ) as Status;

export function activeEventsBySensor(site: Site, projectId: number, family: FamilyName): Map<number, SensorEvent[]> {
  const found = new Map<number, SensorEvent[]>();
  for (const event of site.sensorEvents.where({ recoverStatus: 0, projectId, family })) {
    found.set(event.sensorId, [...(found.get(event.sensorId) ?? []), event]);
  }
  return found;
}

export type Figures = Record<string, number>;

/** Number of devices with active events, by counter. */
export function countDevices(site: Site, projectId: number, family: FamilyName): Figures {
  const figures = zeros(family);
  for (const events of activeEventsBySensor(site, projectId, family).values()) {
    // The set counts a device once per counter: two events that raise the same counter add 1, not
    // 2.
    const counters = new Set(events.flatMap(({ faultEventType }) => eventKind(family, faultEventType).counters));
    for (const counter of counters) figures[counter]++;
  }
  return figures;
}

export function countEvents(events: SensorEvent[], family: FamilyName): Figures {
  const figures = zeros(family);
  for (const { faultEventType } of events) for (const counter of eventKind(family, faultEventType).counters) figures[counter]++;
  return figures;
}

function zeros(family: FamilyName): Figures {
  return Object.fromEntries(families[family].events.flatMap(({ counters }) => counters.map((counter) => [counter, 0])));
}

/** Counts events per day, including days without events. */
export function countByDay(events: SensorEvent[], family: FamilyName, from: string, to: string): (Figures & { day: string })[] {
  const byDay = new Map<string, SensorEvent[]>();
  // Noon leaves room for clock changes, so steps of one day do not skip or repeat a date. The end
  // is capped at one day past `now()`.
  const last = Math.min(Date.parse(`${to} 12:00:00`), now() + day);
  for (let time = Date.parse(`${from} 12:00:00`); time <= last; time += day) byDay.set(dateText(new Date(time)), []);
  // Events dated outside the range have no entry and are dropped.
  for (const event of events) byDay.get(event.createTime.slice(0, 10))?.push(event);
  return [...byDay].map(([date, those]) => Object.assign(countEvents(those, family), { day: date }) as Figures & { day: string });
}
