import { Component, EventEmitter, Input, Output } from '@angular/core';
import { SensorInput } from './sensor-input';

/**
 * Form rows for the sensors of one device, with the id and the range of normal values. Projected content is shown below the id
 * if there is only one sensor.
 */
@Component({
  selector: 'app-sensor-fields',
  templateUrl: 'sensor-fields.component.html',
  // Keeps the unit of a range on the same line.
  styles: `
    .ui-range {
      flex-wrap: nowrap;
      overflow-wrap: normal;
    }
    .ui-number {
      flex-shrink: 1;
    }
  `,
  standalone: false,
})
export class SensorFieldsComponent {
  @Input({ required: true }) inputs: SensorInput[] = [];
  @Input() idLength?: number;
  @Output() readonly scan = new EventEmitter<SensorInput>();

  /** Whether the id is required. If a device has two sensors, one id is enough. */
  isNeeded({ sensorNo }: SensorInput): boolean {
    return !!sensorNo || this.inputs.every((input) => !input.sensorNo);
  }
}
