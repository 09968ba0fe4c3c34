import type { Thresholds } from '@app/components/devices/thresholds/thresholds';
import type { ThresholdValues } from '@app/services/electrical-fire.service';
import { asTyped, toHundredths } from '@app/services/hundredths';

export interface StoredSensor {
  sensorNo?: string;
  minValue?: number;
  maxValue?: number;
}

/** What the user has entered of one sensor, as a form keeps it. */
export interface SensorValues {
  /** Tells the sensors of a device apart. */
  id: string;
  sensorNo: string;
  minValue: string;
  maxValue: string;
  choice?: string | number;
  thresholds?: ThresholdValues;
}

/** Something else about a sensor, of which there are a few. */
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

/** What the user enters of one sensor: its ID, and the range in which its values are normal where it has one. */
export class SensorInput {
  /** Blanks around it are not part of the ID. */
  typedNo: string;
  minValue: string;
  maxValue: string;
  /** The range as it was before the user wrote into it. */
  private offered: string;

  constructor(
    readonly label: string,
    stored: StoredSensor = {},
    public range?: { label: string; unit?: string },
    readonly choice?: SensorChoice,
    readonly thresholds?: Thresholds,
  ) {
    this.typedNo = stored.sensorNo ?? '';
    this.minValue = asTyped(stored.minValue);
    this.maxValue = asTyped(stored.maxValue);
    this.offered = this.rangeText;
  }

  get sensorNo(): string {
    return this.typedNo.trim();
  }

  get values(): SensorValues {
    const { label: id, sensorNo, minValue, maxValue } = this;
    return { id, sensorNo, minValue, maxValue, choice: this.choice?.value, thresholds: this.thresholds?.values };
  }

  show({ sensorNo, minValue, maxValue, choice, thresholds }: SensorValues): void {
    Object.assign(this, { typedNo: sensorNo, minValue, maxValue });
    if (this.choice) this.choice.value = choice;
    if (this.thresholds && thresholds) this.thresholds.values = thresholds;
  }

  private get rangeText(): string {
    return `${this.minValue}-${this.maxValue}`;
  }

  /** Takes what another type of device has in its place, but for what the user has written. */
  follow({ range, minValue, maxValue }: SensorInput): void {
    this.range = range;
    if (this.rangeText !== this.offered) return;
    Object.assign(this, { minValue, maxValue });
    this.offered = this.rangeText;
  }

  /** The range as it is stored. An end is missing also when what was typed is no number. */
  get limits(): [min: number | undefined, max: number | undefined] {
    return [toHundredths(this.minValue), toHundredths(this.maxValue)];
  }

  get isRangeEmpty(): boolean {
    return !this.minValue.trim() && !this.maxValue.trim();
  }

  /** Shows what will be stored of the numbers that were typed. */
  tidy(): void {
    const [min, max] = this.limits;
    this.minValue = min === undefined ? this.minValue : asTyped(min);
    this.maxValue = max === undefined ? this.maxValue : asTyped(max);
  }
}

/** Shows the sensors of a form value in its fields. */
export function showSensors(inputs: readonly SensorInput[], values: readonly SensorValues[]): void {
  for (const input of inputs) input.show(values.find(({ id }) => id === input.label) ?? input.values);
}

const incomplete = '请完善信息';

/** Says why sensors can't be saved as they are entered, if so. `isPlaced` tells whether all else has been chosen. */
export function findProblem(inputs: readonly SensorInput[], isPlaced = true): string | undefined {
  const numbers = inputs.map(({ sensorNo }) => sensorNo).filter(Boolean);
  if (!numbers.length || inputs.some(({ choice }) => choice && !choice.value)) return incomplete;
  if (new Set(numbers).size < numbers.length) return 'id不能一样';
  if (!isPlaced) return incomplete;
  const ranged = inputs.filter(({ range, sensorNo, isRangeEmpty }) => range && (sensorNo || !isRangeEmpty));
  if (ranged.some(({ limits }) => limits.includes(undefined))) return incomplete;
  return ranged.some(({ limits: [min, max] }) => min! > max!) ? '范围的下限不能大于上限' : undefined;
}
