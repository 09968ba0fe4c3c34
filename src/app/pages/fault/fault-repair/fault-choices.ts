import { Place } from '@app/components/ui/pickers/place-boxes.component';
import { FaultFilter } from '@app/services/fault-repair';

/** Stands for all, and so filters nothing. */
export const everything = {
  deviceName: '所有设备',
  deviceQrNo: '所有设备ID',
  checkPointName: '所有巡查点',
  checkPointQrNo: '所有巡查点ID',
} as const;

export type ChosenField = keyof typeof everything;
const chosenFields = Object.keys(everything) as ChosenField[];

/** What the filter menu shows as chosen. It filters once the user is done with the menu. */
export type FaultChoices = Record<ChosenField, string>;

export const noChoices = (): FaultChoices => ({
  deviceName: '',
  deviceQrNo: '',
  checkPointName: '',
  checkPointQrNo: '',
});

export const summaryOf = ({ building, floor }: Place, choices: FaultChoices, dates: string): string =>
  [building?.buildingName, floor?.floorName, ...Object.values(choices), dates].filter(Boolean).join('/');

/** What the choices filter by. */
export function filterOf(choices: FaultChoices): Pick<FaultFilter, ChosenField> {
  return Object.fromEntries(chosenFields.map((field) => [field, choices[field] === everything[field] ? '' : choices[field]]));
}
