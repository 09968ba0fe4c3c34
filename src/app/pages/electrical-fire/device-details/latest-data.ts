/*
 * Turns the raw fields of a monitor into four groups, each with a heading that states the limits
 * and a list of readings. Temperatures and currents are compared with their limits and get a tone,
 * leakage is plain text, and voltage has a fixed heading without readings.
 */
import { StateText } from '@app/components/devices/device-view';
import { ElectricalFireDevice } from '@app/services/electrical-fire.service';
import { numberOf } from '@app/services/utilities';

/** Limits and latest readings of one quantity, such as the temperature. */
export interface LatestData {
  heading: string;
  readings: StateText[];
}

function toReading(label: string, value: unknown, limit: unknown, unit: string): StateText {
  const [measured, highest] = [value, limit].map(numberOf);
  // A missing limit hides the reading as well, since it could not be judged.
  if (measured === undefined || highest === undefined) return { text: `${label}:` };
  // A reading equal to its limit is still normal. The text repeats the value as received, not the
  // parsed number.
  return { text: `${label}:${String(value)}${unit}`, tone: measured > highest ? 'fault' : 'normal' };
}

/** Returns the latest readings of a monitor with their limits. */
export function latestData(device: ElectricalFireDevice): LatestData[] {
  const { leakageAlarmValue = '', leakageCurrValue = '' } = device;
  // The literal types from as const let TypeScript check keys such as tempValue1.
  const channels = ([1, 2, 3, 4] as const).map((channel) => ({
    name: `温度${channel}`,
    limit: device[`tempAlarmValue${channel}`],
    value: device[`tempValue${channel}`],
  }));
  const phases = ([1, 2, 3] as const).map((phase) => ({
    name: `电流${phase}`,
    limit: device[`currentAlarmValue${phase}`],
    value: device[`currentValue${phase}`],
  }));
  // join puts commas between the limits, as in '80℃,80℃'. A missing limit leaves the bare unit, so
  // the positions still match the channels.
  const limitsOf = (rows: typeof channels, unit: string) => rows.map(({ limit = '' }) => `${limit}${unit}`).join();
  return [
    { heading: `漏电值上限：${leakageAlarmValue} mA`, readings: [{ text: `漏电值:${leakageCurrValue}mA` }] },
    {
      heading: `温度1,2,3,4\u00a0\u00a0上限:${limitsOf(channels, '℃')}`,
      readings: channels.map(({ name, value, limit }) => toReading(name, value, limit, '℃')),
    },
    {
      heading: `电流1,2,3\u00a0\u00a0上限:${limitsOf(phases, 'A')}`,
      readings: phases.map(({ name, value, limit }) => toReading(name, value, limit, 'A')),
    },
    { heading: '电压1,2,3\u00a0\u00a0上限:187~256V,187~256V,187~256V', readings: [] },
  ];
}
