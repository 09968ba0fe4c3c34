import { Place } from '@app/components/ui/pickers/place-boxes.component';
import { EventPeriod } from '@app/services/alarm-event';
import { CheckRecordQuery } from '@app/services/inspection.service';

/** '' stands for "全部", which does not filter. */
export type Choice = number | '';

/** Options of which the user can select several. */
export interface ChoiceGroup {
  title: string;
  list: 'checkResults' | 'checkTypes';
  choices: { name: string; value: Choice }[];
}

export interface RecordFilter extends Pick<CheckRecordQuery, 'checkerName' | 'checkPointName' | 'checkPointQrNo'> {
  /** Undefined if records of any date are shown. */
  period?: EventPeriod;
  checkResults: Choice[];
  checkTypes: Choice[];
}

export const emptyFilter = (): RecordFilter => ({
  checkerName: '',
  checkPointName: '',
  checkResults: [],
  checkTypes: [],
});

const restricting = (choices: Choice[]) => choices.filter((choice) => choice !== '');

export function queryOf({ period, ...filter }: RecordFilter, { building, floor }: Place): CheckRecordQuery {
  return {
    ...filter,
    startDate: period?.createTime ?? '',
    endDate: period?.endTime ?? '',
    buildingIds: building ? [building.id] : [],
    buildingFloorIds: floor ? [floor.id] : [],
    checkResults: restricting(filter.checkResults),
    checkTypes: restricting(filter.checkTypes),
  };
}

export function summaryOf({ period, ...filter }: RecordFilter, { building, floor }: Place, groups: ChoiceGroup[]): string {
  const dates = period && `${period.createTime}至${period.endTime}`;
  const chosen = groups.flatMap(({ list, choices }) =>
    choices.filter(({ value }) => value !== '' && filter[list].includes(value)),
  );
  return [dates, building?.buildingName, floor?.floorName, ...chosen.map(({ name }) => name)].filter(Boolean).join('/');
}
