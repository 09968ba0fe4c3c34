import { Directive } from '@angular/core';
import { FilteredDevicesPage } from '@app/components/devices/device-list/filtered-devices-page';
import { DeviceView } from '@app/components/devices/device-view';

/** Base class of lists with detailed information about devices. Tapping a device opens its edit form. */
@Directive()
export abstract class DeviceInformationPage extends FilteredDevicesPage {
  protected override readonly constructorName = this.kind.devices.screens.information;

  edit({ deviceId }: DeviceView): void {
    void this.navigation.navigateForward([this.kind.devices.screens.editing, deviceId]);
  }
}
