/*
 * Lists the readings of a device's water sensors and supplies the points of their chart. For the
 * list, readingsOf produces the readings of each wanted end within the allowed period, then status
 * and event filters narrow them down, and the rest is sorted and paged. For the chart, pointsOf
 * only chooses times and labels, and the route looks up a value for each. Requests number the two
 * ends 1 and 2, while the code below them uses 0 and 1.
 */
import { paged, pick, type Call, type Routes } from '../../routes';
import { Readings, readingId } from '../../site/monitoring/readings';
import type { Sensor } from '../../site/monitoring/records';
import type { Site } from '../../site/site';
import { dateText, day, hour, now, timeText } from '../../site/time';
import { filterValues, type Query } from './query';

interface RecordQuery extends Query {
  createTime?: string;
  endTime?: string;
  /** 1 supply end, 2 system end. */
  terminal?: number;
  monitorStatuss?: number[];
  electricQuantitys?: number[];
  deviceStatuss?: number[];
  leakMonitorStatus?: number;
  strikeMonitorStatus?: number;
  openCoverStatus?: number;
  handleStatus?: number;
}

/** Readings older than this are not listed. */
const retention = 30 * day;

/**
 * Midnight in local time, since the text names no time zone.
 */
const startOf = (date: string) => Date.parse(`${date} 00:00:00`);

function readingsOf(site: Site, sensor: Sensor, terminal: 0 | 1, body: RecordQuery) {
  const readings = new Readings(site, sensor, terminal);
  // The period starts at the later of the retention limit and the first day, so an older
  // createTime is moved up to 30 days ago. Without createTime, the 0 loses and the limit applies.
  const from = Math.max(now() - retention, body.createTime ? startOf(body.createTime) : 0);
  // The last day counts in full, up to its last millisecond, but never beyond now.
  const to = Math.min(now(), body.endTime ? startOf(body.endTime) + day - 1 : Infinity);
  return readings.readingTimes(from, to).map((time) => ({ time, readings, terminal, sensor, status: readings.status(time) }));
}

const recordFields = `id createTimeDesc deviceType sensorNo waterTerminalId presentValue presentValueDesc unit minValue maxValue
  monitorStatus leakMonitorStatus strikeMonitorStatus openCoverStatus deviceStatus electricQuantity signalIntensityDesc`;

export const waterRecords: Routes = {
  '/water/record/findWaterDeviceRecordList': ({ site, projectId, body }: Call<RecordQuery>) => {
    // The 0 keeps the condition in place if deviceId is missing; undefined would drop it and
    // select the sensors of every device in the project.
    const sensors = site.sensors.where({ deviceId: body.deviceId ?? 0, projectId, bound: true });
    // Terminal 2 in the request matches end 1 here. An empty value or -1 selects both ends.
    const wanted = (terminal: 0 | 1) => !filterValues(body.terminal) || Number(body.terminal) === terminal + 1;
    const all = sensors.flatMap((sensor) => [
      ...(sensor.sensorNo && wanted(0) ? readingsOf(site, sensor, 0, body) : []),
      ...(sensor.sensorNo2 && wanted(1) ? readingsOf(site, sensor, 1, body) : []),
    ]);
    // Pairs a status field with the codes wanted for it. An undefined list lets every reading
    // pass, and the fields are combined with "and".
    const filters = [
      ['monitorStatus', filterValues(body.monitorStatuss)],
      ['electricQuantityStatus', filterValues(body.electricQuantitys)],
      ['deviceStatus', filterValues(body.deviceStatuss)],
      ['leakMonitorStatus', filterValues(body.leakMonitorStatus)],
      ['strikeMonitorStatus', filterValues(body.strikeMonitorStatus)],
      ['openCoverStatus', filterValues(body.openCoverStatus)],
    ] as const;
    // With 1, a reading needs at least one handled event at its time, with another value at least
    // one unhandled event. Readings without events drop out as soon as this filter is set.
    const handled = filterValues(body.handleStatus)?.[0];
    const found = all
      .filter(({ status }) => filters.every(([field, codes]) => codes?.includes(String(status[field])) ?? true))
      .filter(
        ({ readings, time }) =>
          !handled || readings.eventsAt(time).some(({ eventHandleTime }) => Boolean(eventHandleTime) === (handled === '1')),
      )
      .sort((one, other) => other.time - one.time);
    return paged(found, body, ({ time, readings, terminal, sensor, status }) => {
      const [minValue, maxValue] = readings.range;
      const isOnline = status.deviceStatus === 1;
      // There is no value while the sensor is offline or if it has no upper limit. Values are
      // stored in hundredths: 45 is shown as 0.45 plus the unit, and 0 still counts as a value.
      const presentValue = maxValue && isOnline ? readings.value(time) : undefined;
      const { unit = '' } = site.deviceTypes.get(site.devices.get(sensor.deviceId)!.deviceTypeId)!;
      const record = {
        ...status,
        id: readingId(sensor.id, terminal, time),
        createTimeDesc: timeText(new Date(time)),
        deviceType: sensor.deviceType,
        sensorNo: terminal ? sensor.sensorNo2 : sensor.sensorNo,
        waterTerminalId: terminal,
        presentValue,
        presentValueDesc: presentValue === undefined ? '/' : `${presentValue / 100}${unit}`,
        unit,
        minValue,
        maxValue,
        monitorStatus: maxValue && isOnline ? status.monitorStatus : undefined,
        electricQuantity: readings.battery(time),
        signalIntensityDesc: isOnline ? String(sensor.signal) : '/',
      };
      return pick(record, recordFields);
    });
  },

  /** Values for a chart of some days, a month or a year. Values are null while the sensor was offline. */
  '/water/record/findWaterDeviceRecordCurveChart': ({ site, body }: Call<RecordQuery & CurvePeriod>) => {
    const [sensor] = site.sensors.where({ deviceId: body.deviceId ?? 0, bound: true });
    if (!sensor) return { listObj: [] };
    const readings = new Readings(site, sensor, Number(body.terminal) === 2 ? 1 : 0);
    return {
      listObj: pointsOf(body).map(({ time, timeDesc }) => ({
        timeDesc,
        presentValue: readings.isOffline(time) ? null : readings.value(time),
        minValue: readings.range[0],
      })),
    };
  },
};

interface CurvePeriod {
  /** 1 day, 2 month, 3 year. */
  dateType?: number;
  /**
   * For a month, the year and month joined by a hyphen, such as 2024-3; for a year, the year
   * alone.
   */
  dateIndex?: number | string;
}

interface CurvePoint {
  time: number;
  timeDesc: string;
}

function pointsOf({ createTime, endTime = createTime, dateType, dateIndex }: RecordQuery & CurvePeriod): CurvePoint[] {
  const every = (from: number, to: number, step: number, format: (text: string) => string) => {
    // The end is exclusive and future points are left out. For a day in half-hour steps at 10:10,
    // 610 / 30 rounds up to 21 points, from 00:00 to 10:00.
    const count = Math.max(0, Math.ceil((Math.min(to, now()) - from) / step));
    return Array.from({ length: count }, (_, index) => from + index * step).map((time) => ({
      time,
      timeDesc: format(timeText(new Date(time))),
    }));
  };
  if (!createTime && Number(dateType) === 2) {
    const [year, month] = String(dateIndex).split('-').map(Number);
    // One point per day at 15:00. Months count from 0 in Date, so the unreduced month is the first
    // day of the next one, and December rolls over into January.
    return every(new Date(year, month - 1, 1, 15).getTime(), new Date(year, month, 1).getTime(), day, (text) =>
      text.slice(5, 10),
    );
  }
  if (!createTime && Number(dateType) === 3) {
    // One point per month, on the 15th at noon; those still to come are removed below.
    const months = Array.from({ length: 12 }, (_, month) => new Date(Number(dateIndex), month, 15, 12));
    return months
      .filter((date) => date.getTime() < now())
      .map((date) => ({ time: date.getTime(), timeDesc: dateText(date).slice(0, 7) }));
  }
  const from = startOf(createTime || dateText());
  const to = startOf(endTime || dateText()) + day;
  // Rounding keeps the count whole when a clock change makes a day 23 or 25 hours long.
  const days = Math.round((to - from) / day);
  // One day has a point every 30 minutes, two to seven days every 2 hours, longer periods every 6
  // hours. Ten full days thus give 40 points.
  return days === 1
    ? every(from, to, hour / 2, (text) => text.slice(11, 16))
    : every(from, to, days > 7 ? 6 * hour : 2 * hour, (text) => text.slice(5, 16));
}
