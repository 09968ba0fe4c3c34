import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { TaskDeviceRow } from '@app/services/published-task';

/** List of the devices of a task. There may be thousands. */
@Component({
  selector: 'app-task-devices',
  templateUrl: 'task-devices.component.html',
  styleUrl: 'task-devices.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  standalone: false,
})
export class TaskDevicesComponent {
  readonly devices = input.required<readonly TaskDeviceRow[]>();
  readonly canDelete = input(true);
  /** Emits the index of the row. */
  readonly deleted = output<number>();

  placeOf({ buildingName = '', floorName = '', pointLocation, location = '' }: TaskDeviceRow): string {
    return buildingName + floorName + (pointLocation ?? location);
  }
}
