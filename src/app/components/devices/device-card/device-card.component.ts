import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { DeviceView, StateText } from '@app/components/devices/device-view';

/**
 * A monitored device: who it is, its sensors and where it hangs. What the host marks with `slot="end"` stands at the end of
 * the headline, with `slot="start"` before all, and further lines (`p`) above the others.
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
  /** How much of the sensors is told: all that they report, their values, or only their IDs. */
  @Input() tells: 'states' | 'values' | 'ids' = 'states';
  @Input() hasPicture = true;
  readonly fallback = 'assets/img/default.png';

  /** Stands beside the name: next to the picture it would take a line more. */
  get condition(): StateText | undefined {
    if (!this.hasPicture || this.tells !== 'states') return undefined;
    return this.device.states.find(({ condition }) => condition?.text)?.condition;
  }
}
