import { CheckRecordQuery } from '@app/services/inspection.service';

/** "全部" is a choice of its own that restricts nothing. */
export type Choice = number | '';

export type SearchType = 'checkPointName' | 'checkPointQrNo' | 'checkerName';

export interface RecordFilter extends Omit<CheckRecordQuery, 'checkResults' | 'checkTypes'> {
  checkResults: Choice[];
  checkTypes: Choice[];
}

export const emptyFilter = (): RecordFilter => ({
  startDate: '',
  endDate: '',
  checkerName: '',
  checkPointName: '',
  buildingIds: [],
  buildingFloorIds: [],
  checkResults: [],
  checkTypes: [],
});

const restricting = (choices: Choice[]) => choices.filter((choice) => choice !== '');

export function queryOf(filter: RecordFilter): CheckRecordQuery {
  const { checkResults, checkTypes } = filter;
  return { ...filter, checkResults: restricting(checkResults), checkTypes: restricting(checkTypes) };
}
