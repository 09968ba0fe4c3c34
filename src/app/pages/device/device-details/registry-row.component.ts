/*
 * Displays one registry row from its signal inputs. With `OnPush`, changing a row object in place
 * does not update it; a new object does.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { RegistryRow } from '@app/services/device';

/** Row of a check point or device. */
@Component({
  selector: 'app-registry-row',
  templateUrl: 'registry-row.component.html',
  styleUrl: 'registry-row.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  standalone: false,
})
export class RegistryRowComponent {
  readonly row = input.required<RegistryRow & { deviceName?: string; pointName?: string }>();
  readonly picture = input<string>();
  /**
   * `||` also skips empty strings, so '' as `deviceName` falls through to `pointName`.
   */
  readonly name = computed(() => this.row().deviceName || this.row().pointName || '-');
  readonly time = computed(() => this.row().lastModifyTime || this.row().createTime || '-');
}
