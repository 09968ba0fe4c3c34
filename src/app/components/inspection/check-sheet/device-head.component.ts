/*
 * Shows a device's name, label and number of units in a button whose arrow and `aria-expanded`
 * follow `hideInfo`. It only reads the device; folding happens when a parent changes that flag on
 * the same object.
 */
import { Component, Input } from '@angular/core';
import { DeviceCheckRecord } from '@app/services/task';
import { deviceLabel, deviceUnits } from './check-sheet';

/** Header of a device's card. Parents fold and unfold the card when it is clicked. */
@Component({
  selector: 'app-device-head',
  template: `
    <button type="button" [attr.aria-expanded]="!device.hideInfo">
      <strong>{{ device.deviceName }}</strong>
      <ion-icon [name]="device.hideInfo ? 'chevron-down' : 'chevron-up'" />
      <span>{{ deviceLabel(device) }}</span>
      <span>数量：{{ deviceUnits(device) }}</span>
    </button>
  `,
  styleUrl: 'device-head.component.scss',
  standalone: false,
})
export class DeviceHeadComponent {
  @Input({ required: true }) device!: DeviceCheckRecord;
  /**
   * Templates only see members of the component, so the imported functions are assigned to fields.
   */
  protected readonly deviceLabel = deviceLabel;
  protected readonly deviceUnits = deviceUnits;
}
