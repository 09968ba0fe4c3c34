import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { SensorState } from '@app/components/devices/device-view';

/** One line with the value, signal, connection and battery of a sensor. */
@Component({
  selector: 'app-sensor-state',
  templateUrl: 'sensor-state.component.html',
  styleUrl: 'sensor-state.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  standalone: false,
})
export class SensorStateComponent {
  @Input({ required: true }) state!: SensorState;
  /** Whether to hide signal, connection and battery. */
  @Input() isBrief = false;
  /** Whether to show the condition, such as "正常". */
  @Input() hasCondition = true;

  /** Time of the last report, or whether the sensor is online. */
  get connection(): string | undefined {
    const { lastReport, isOnline } = this.state;
    return lastReport || (isOnline === undefined ? undefined : isOnline ? '在线' : '离线');
  }
}
