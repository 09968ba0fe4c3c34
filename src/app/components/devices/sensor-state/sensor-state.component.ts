import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { SensorState } from '@app/components/devices/device-view';

/** What a sensor reported, on one line: its value, its signal, whether it is online, and its battery. */
@Component({
  selector: 'app-sensor-state',
  templateUrl: 'sensor-state.component.html',
  styleUrl: 'sensor-state.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  standalone: false,
})
export class SensorStateComponent {
  @Input({ required: true }) state!: SensorState;
  /** Leaves signal, connection and battery out. */
  @Input() isBrief = false;
  /** Without it, its condition is told elsewhere. */
  @Input() hasCondition = true;

  /** When it was heard last, or whether it is there. */
  get connection(): string | undefined {
    const { heard, isOnline } = this.state;
    return heard || (isOnline === undefined ? undefined : isOnline ? '在线' : '离线');
  }
}
