/*
 * Binds electrical-fire monitors to check points, with the place asked first. The shared binding
 * page does the work, while this code supplies ElectricalMonitors as the devices and a form whose
 * reset keeps most of the input.
 */
import { Component, NgModule } from '@angular/core';
import { LabelScan } from '@app/components/devices/device-form/label-scan';
import { PointFirstBindingPage, PointFirstForm } from '@app/components/devices/device-form/point-first';
import { DevicesModule } from '@app/components/devices/devices.module';
import { ElectricalMonitors } from '@app/components/devices/electrical-monitors';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { screenPage } from '@app/screen';

/** The next monitor is mostly of the same brand, with the same thresholds. */
class MonitorForm extends PointFirstForm {
  override reset(): void {
    // Fields that neither statement touches carry over, because super.reset() is not called.
    this.inputs[0].sensorNo = '';
    this.setFloor();
  }
}

@Component({
  selector: 'app-bind-device',
  templateUrl: '../../../components/devices/device-form/device-binding-page.html',
  styleUrl: '../../../components/devices/device-form/device-form.scss',
  providers: [{ provide: MonitoredDevices, useExisting: ElectricalMonitors }, LabelScan],
  standalone: false,
})
export class BindDevicePage extends PointFirstBindingPage {
  /**
   * Created after the base constructor has run, so the inherited devices are set, but that
   * constructor cannot use this form.
   */
  override readonly form = new MonitorForm(this.devices);

  override get isPlaceFirst(): boolean {
    return true;
  }
}

@NgModule({ declarations: [BindDevicePage], imports: [DevicesModule, screenPage(BindDevicePage)] })
export class BindDevicePageModule {}
