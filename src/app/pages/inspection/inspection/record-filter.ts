import { Place } from '@app/components/ui/pickers/place-boxes.component';
import { EventPeriod } from '@app/services/alarm-event';
import { CheckRecordQuery } from '@app/services/inspection.service';

/** "全部" is a choice of its own that restricts nothing. */
export type Choice = number | '';

export interface RecordFilter extends Pick<CheckRecordQuery, 'checkerName' | 'checkPointName' | 'checkPointQrNo'> {
  /** Absent for the records of all time. */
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
