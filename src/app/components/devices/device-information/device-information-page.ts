import { Directive } from '@angular/core';
import { FilteredDevicesPage } from '@app/components/devices/device-list/filtered-devices-page';
import { DeviceView } from '@app/components/devices/device-view';

/** What is known of the devices of one kind; each leads to the screen that changes it. */
@Directive()
export abstract class DeviceInformationPage extends FilteredDevicesPage {
  /** Named after the screen that changes what it shows. */
  protected override readonly constructorName = this.kind.devices.screens.editing;

  edit({ deviceId }: DeviceView): void {
    void this.navigation.navigateForward([this.kind.devices.screens.editing, deviceId]);
  }
}
