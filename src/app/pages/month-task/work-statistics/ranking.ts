import { DeviceSystemSummary, PersonnelSummary } from '@app/services/month-statistics.service';
import { numberOf } from '@app/services/utilities';

export interface RankedPerson extends PersonnelSummary {
  /** The length of the bar in percent of its room. */
  percentage: number;
}

/** A shorter bar has no room for its number. */
const shortest = 9.5;

/** Who inspected most, or least; all bars are measured by the longest. */
export function rank(people: readonly PersonnelSummary[], orderDesc: boolean): RankedPerson[] {
  const countOf = ({ totalCount }: PersonnelSummary) => numberOf(totalCount) ?? 0;
  const most = Math.max(1, ...people.map(countOf));
  const sign = orderDesc ? -1 : 1;
  return people
    .map((person) => ({ ...person, percentage: Math.max((countOf(person) / most) * 100, shortest) }))
    .sort((one, other) => sign * (countOf(one) - countOf(other)));
}

/** How many devices are in order, where it is known how many there are. */
export const soundCount = ({ deviceCount, faultNum = 0 }: DeviceSystemSummary): number | undefined =>
  deviceCount && deviceCount - faultNum;

/** In whole percent; a system without devices has no faults either. */
export const failureRate = ({ deviceCount, faultNum = 0 }: DeviceSystemSummary): number | undefined =>
  deviceCount && Math.round((faultNum / deviceCount) * 100);
