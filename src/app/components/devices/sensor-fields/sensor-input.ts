import type { Thresholds } from '@app/components/devices/thresholds/thresholds';
import type { ThresholdValues } from '@app/services/electrical-fire.service';
import { toFieldText, toHundredths } from '@app/services/hundredths';

export interface StoredSensor {
  sensorNo?: string;
  minValue?: number;
  maxValue?: number;
}

/** Values of one sensor in a form, as stored in drafts. */
export interface SensorValues extends Partial<ThresholdValues> {
  /** Label of the sensor, which is unique within a device. */
  id: string;
  sensorNo: string;
  minValue: string;
  maxValue: string;
  choice?: string | number;
}

/** Additional select field of a sensor. */
export class SensorChoice<T extends string | number = string | number> {
  readonly interfaceOptions: { header: string };

  constructor(
    readonly label: string,
    readonly options: readonly { value: T; text: string }[],
    public value?: T,
    header = label,
  ) {
    this.interfaceOptions = { header };
  }
}

/** Form fields of one sensor: its id, and the range of normal values if it has one. */
export class SensorInput {
  /** The text field. Spaces around the id are ignored. */
  typedNo: string;
  minValue: string;
  maxValue: string;
  /** The default range, to detect whether the user has changed it. */
  private offered: string;

  constructor(
    readonly label: string,
    stored: StoredSensor = {},
    public range?: { label: string; unit?: string },
    readonly choice?: SensorChoice,
    readonly thresholds?: Thresholds,
  ) {
    this.typedNo = stored.sensorNo ?? '';
    this.minValue = toFieldText(stored.minValue);
    this.maxValue = toFieldText(stored.maxValue);
    this.offered = this.rangeText;
  }

  get sensorNo(): string {
    return this.typedNo.trim();
  }

  get values(): SensorValues {
    const { label: id, sensorNo, minValue, maxValue } = this;
    return { id, sensorNo, minValue, maxValue, choice: this.choice?.value, ...this.thresholds?.values };
  }

  show({ id: _id, sensorNo, minValue, maxValue, choice, ...thresholds }: SensorValues): void {
    Object.assign(this, { typedNo: sensorNo, minValue, maxValue });
    if (this.choice) this.choice.value = choice;
    if (this.thresholds) this.thresholds.values = { ...this.thresholds.values, ...thresholds };
  }

  private get rangeText(): string {
    return `${this.minValue}-${this.maxValue}`;
  }

  /** Adopts the range of another device type, unless the user has changed it. */
  adoptRange({ range, minValue, maxValue }: SensorInput): void {
    this.range = range;
    if (this.rangeText !== this.offered) return;
    Object.assign(this, { minValue, maxValue });
    this.offered = this.rangeText;
  }

  /** The range in hundredths. A limit is undefined if its text is not a number. */
  get limits(): [min: number | undefined, max: number | undefined] {
    return [toHundredths(this.minValue), toHundredths(this.maxValue)];
  }

  get isRangeEmpty(): boolean {
    return !this.minValue.trim() && !this.maxValue.trim();
  }

  /** Replaces the typed numbers with the rounded ones that will be saved. */
  tidy(): void {
    const [min, max] = this.limits;
    this.minValue = min === undefined ? this.minValue : toFieldText(min);
    this.maxValue = max === undefined ? this.maxValue : toFieldText(max);
  }
}

/** Fills the form fields with stored values. */
export function showSensors(inputs: readonly SensorInput[], values: readonly SensorValues[]): void {
  for (const input of inputs) input.show(values.find(({ id }) => id === input.label) ?? input.values);
}

const incomplete = '请完善信息';

/** Returns an error message if the sensors can't be saved. `isPlaced` is whether the rest of the form is complete. */
export function findProblem(inputs: readonly SensorInput[], isPlaced = true): string | undefined {
  const numbers = inputs.map(({ sensorNo }) => sensorNo).filter(Boolean);
  if (!numbers.length || inputs.some(({ choice }) => choice && !choice.value)) return incomplete;
  if (new Set(numbers).size < numbers.length) return 'id不能一样';
  if (!isPlaced) return incomplete;
  const ranged = inputs.filter(({ range, sensorNo, isRangeEmpty }) => range && (sensorNo || !isRangeEmpty));
  if (ranged.some(({ limits }) => limits.includes(undefined))) return incomplete;
  return ranged.some(({ limits: [min, max] }) => min! > max!) ? '范围的下限不能大于上限' : undefined;
}
