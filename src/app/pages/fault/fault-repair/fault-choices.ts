import { Place } from '@app/components/ui/pickers/place-boxes.component';
import { FaultFilter } from '@app/services/fault-repair';

/** Options that select everything, so they do not filter. */
export const everything = {
  deviceName: '所有设备',
  deviceQrNo: '所有设备ID',
  checkPointName: '所有巡查点',
  checkPointQrNo: '所有巡查点ID',
} as const;

export type ChosenField = keyof typeof everything;
const chosenFields = Object.keys(everything) as ChosenField[];

/** The options selected in the filter menu. They apply when the user confirms the menu. */
export type FaultChoices = Record<ChosenField, string>;

export const noChoices = (): FaultChoices => ({
  deviceName: '',
  deviceQrNo: '',
  checkPointName: '',
  checkPointQrNo: '',
});

export const summaryOf = ({ building, floor }: Place, choices: FaultChoices, dates: string): string =>
  [building?.buildingName, floor?.floorName, ...Object.values(choices), dates].filter(Boolean).join('/');

/** Converts the selected options to query parameters. */
export function filterOf(choices: FaultChoices): Pick<FaultFilter, ChosenField> {
  return Object.fromEntries(chosenFields.map((field) => [field, choices[field] === everything[field] ? '' : choices[field]]));
}
