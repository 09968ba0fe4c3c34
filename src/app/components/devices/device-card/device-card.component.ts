import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { DeviceView, StateText } from '@app/components/devices/device-view';

/**
 * Card with the name, sensors and location of a monitored device. Projected content is shown first (`slot="start"`), at the end
 * of the title (`slot="end"`), or as additional lines (`p` elements).
 */
@Component({
  selector: 'app-device-card',
  templateUrl: 'device-card.component.html',
  styleUrl: 'device-card.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  standalone: false,
})
export class DeviceCardComponent {
  @Input({ required: true }) device!: DeviceView;
  /** Details of the sensors: all states, only the values, or only the ids. */
  @Input() details: 'states' | 'values' | 'ids' = 'states';
  @Input() hasPicture = true;
  readonly fallback = 'assets/img/default.png';

  /** Status of the first sensor, shown next to the device name because there is no room for it next to the picture. */
  get condition(): StateText | undefined {
    if (!this.hasPicture || this.details !== 'states') return undefined;
    return this.device.states.find(({ condition }) => condition?.text)?.condition;
  }
}
