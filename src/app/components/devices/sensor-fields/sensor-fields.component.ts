import { Component, EventEmitter, Input, Output } from '@angular/core';
import { SensorInput } from './sensor-input';

/**
 * Form rows for the sensors of one device: the ID, typed or scanned, and the range where there is one. What the host of a
 * single sensor puts inside stands below its ID.
 */
@Component({
  selector: 'app-sensor-fields',
  templateUrl: 'sensor-fields.component.html',
  standalone: false,
})
export class SensorFieldsComponent {
  @Input({ required: true }) inputs: SensorInput[] = [];
  @Output() readonly scan = new EventEmitter<SensorInput>();

  /** Of two sensors one is enough. */
  isNeeded({ sensorNo }: SensorInput): boolean {
    return !!sensorNo || this.inputs.every((input) => !input.sensorNo);
  }
}
