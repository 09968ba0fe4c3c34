import type { Site } from '../site';
import { day, hour, now } from '../time';
import { eventKind, families } from './families';
import { lowPower, offline, type Family } from './family';
import type { Sensor, SensorEvent } from './records';
import { statusFrom } from './status';

/** Pseudo-random number from 0 to 1 that depends only on the arguments. */
export function noise(seed: number, time: number): number {
  const mixed = Math.imul(seed ^ Math.floor(time / 60_000), 0x45d9f3b);
  return ((Math.imul(mixed ^ (mixed >>> 15), 0x2c1b3c6d) >>> 8) & 0xffff) / 0xffff;
}

/** Daily curve with -1 at 3:00 and 1 at 15:00. */
export const dailyCurve = (time: number) =>
  Math.sin(((new Date(time).getHours() + new Date(time).getMinutes() / 60 - 9) / 24) * 2 * Math.PI);

const full = (level: number) => (level > 8500 ? 10_000 : level);

const startTime = ({ createTime }: SensorEvent) => Date.parse(createTime);
const endTime = ({ recoverTime }: SensorEvent) => (recoverTime ? Date.parse(recoverTime) : Infinity);

/** Simulated readings of a sensor that match its events. */
export class Readings {
  private readonly events: { event: SensorEvent; name: string; from: number; to: number }[];
  private readonly hasMainsPower: boolean;

  constructor(
    site: Site,
    private readonly sensor: Sensor,
    private readonly terminal = 0,
  ) {
    const events = site.sensorEvents.where({ sensorId: sensor.id, terminal });
    this.events = events.map((event) => ({
      event,
      name: eventKind(event.family, event.faultEventType).name,
      from: startTime(event),
      to: endTime(event),
    }));
    this.hasMainsPower = !(families[sensor.family] as Family).battery;
  }

  eventsAt(time: number): SensorEvent[] {
    return this.events.filter(({ from, to }) => from <= time && time < to).map(({ event }) => event);
  }

  isOffline(time: number): boolean {
    return this.events.some(({ name, from, to }) => name === offline && from <= time && time < to);
  }

  /** Time of the last report before `time`. */
  lastReport(time: number): number {
    const silence = this.events.find(({ name, from, to }) => name === offline && from <= time && time < to);
    return silence ? silence.from - 1 : time;
  }

  /** Pressure or water level in 1/100 of the unit. It is outside the limits only during matching events. */
  value(time: number): number {
    const [low, high] = this.range;
    const span = high - low;
    const at = noise(this.sensor.id + this.terminal, time);
    const names = this.events.filter(({ from, to }) => from <= time && time < to).map(({ name }) => name);
    if (names.some((name) => /^(超高|高压)$/.test(name))) return Math.round(high + span * (0.04 + 0.1 * at));
    if (names.some((name) => /^(超低|低压)$/.test(name))) return Math.round(low * (0.5 + 0.4 * at));
    return Math.round(low + span * (0.5 + 0.22 * dailyCurve(time) + 0.1 * (at - 0.5)));
  }

  get range(): [low: number, high: number] {
    const { minValue = 0, maxValue = 0, minValue2 = 0, maxValue2 = 0 } = this.sensor;
    return this.terminal ? [minValue2, maxValue2] : [minValue, maxValue];
  }

  /** Battery charge in 1/100 percent. The battery is replaced at the end of a low-battery event. */
  battery(time: number): number {
    if (this.hasMainsPower) return 10_000;
    const perDay = 12 + (this.sensor.id % 9);
    const drained = (from: number, to: number) => Math.round(((to - from) / day) * perDay);
    const low = this.events.filter(({ name }) => name === lowPower);
    const next = low.find(({ to }) => to > time);
    if (next) return Math.max(100, full(2000 + drained(time, next.from)));
    const changed = low.at(-1)?.to;
    return full(changed ? 10_000 - drained(changed, time) : 3000 + ((this.sensor.id * 97) % 9000) + drained(time, now()));
  }

  status(time: number) {
    return statusFrom(this.eventsAt(time));
  }

  /** Times of all readings in a period, newest first: one per hour and one per event. */
  readingTimes(from: number, to: number): number[] {
    const hours = Array.from(
      { length: Math.max(0, Math.floor((to - from) / hour)) + 1 },
      (_, index) => to - (to % hour) - index * hour,
    );
    const happened = this.events.map((event) => event.from);
    const online = hours.filter((time) => !this.isOffline(time));
    return [...online, ...happened].filter((time) => time >= from && time <= to).sort((one, other) => other - one);
  }
}

const scale = 1e9;
const epoch = Date.UTC(2020, 0, 1);

/** Readings are not stored. Their IDs encode the sensor, the terminal and the time. */
export const readingId = (sensorId: number, terminal: number, time: number) =>
  (sensorId * 2 + terminal) * scale + Math.floor((time - epoch) / 1000);
export const isReading = (id: unknown): id is number => Number(id) > scale;
export const readingTime = (id: number) => ({
  sensorId: Math.floor(Number(id) / scale / 2),
  terminal: Math.floor(Number(id) / scale) % 2,
  time: new Date(epoch + (Number(id) % scale) * 1000),
});

export const textOf = (value: number | undefined, unit: string) => (value === undefined ? '/' : `${value / 100}${unit}`);
