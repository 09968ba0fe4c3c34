import { Place } from '@app/components/ui/pickers/place-boxes.component';
import { CheckRecordQuery } from '@app/services/inspection.service';

/** "全部" is a choice of its own that restricts nothing. */
export type Choice = number | '';

export interface RecordFilter extends Pick<
  CheckRecordQuery,
  'startDate' | 'endDate' | 'checkerName' | 'checkPointName' | 'checkPointQrNo'
> {
  checkResults: Choice[];
  checkTypes: Choice[];
}

export const emptyFilter = (): RecordFilter => ({
  startDate: '',
  endDate: '',
  checkerName: '',
  checkPointName: '',
  checkResults: [],
  checkTypes: [],
});

const restricting = (choices: Choice[]) => choices.filter((choice) => choice !== '');

export function queryOf(filter: RecordFilter, { building, floor }: Place): CheckRecordQuery {
  return {
    ...filter,
    buildingIds: building ? [building.id] : [],
    buildingFloorIds: floor ? [floor.id] : [],
    checkResults: restricting(filter.checkResults),
    checkTypes: restricting(filter.checkTypes),
  };
}
