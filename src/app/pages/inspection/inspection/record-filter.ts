import { Place } from '@app/components/ui/pickers/place-boxes.component';
import { EventPeriod } from '@app/services/alarm-event';
import { CheckRecordQuery } from '@app/services/inspection.service';

/** '' stands for "全部", which does not filter. */
export type Choice = number | '';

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
