import { DeviceSystemSummary, PersonnelSummary } from '@app/services/month-statistics.service';
import { difference, numberOf } from '@app/services/utilities';

export interface RankedPerson extends PersonnelSummary {
  /** Length of the bar in percent of the available width. */
  percentage: number;
}

/** Leaves room for the number in the bar. */
const minPercentage = 9.5;

/** Sorts people by their inspections. The bars are relative to the highest number. */
export function rank(people: readonly PersonnelSummary[], orderDesc: boolean): RankedPerson[] {
  const countOf = ({ totalCount }: PersonnelSummary) => numberOf(totalCount) ?? 0;
  const most = Math.max(1, ...people.map(countOf));
  const sign = orderDesc ? -1 : 1;
  return people
    .map((person) => ({ ...person, percentage: Math.max((countOf(person) / most) * 100, minPercentage) }))
    .sort((one, other) => sign * (countOf(one) - countOf(other)));
}

/** Number of devices without a fault; undefined if the total is unknown. */
export const soundCount = ({ deviceCount, faultNum = 0 }: DeviceSystemSummary): number | undefined =>
  difference(numberOf(deviceCount), faultNum);

/** In percent; undefined if the number of devices is unknown. */
export const failureRate = ({ deviceCount, faultNum = 0 }: DeviceSystemSummary): number | undefined => {
  const whole = numberOf(deviceCount);
  return whole && Math.round((faultNum / whole) * 100);
};
