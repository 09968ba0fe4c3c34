import { Component, NgModule } from '@angular/core';
import { LabelScan } from '@app/components/devices/device-form/label-scan';
import { PointFirstBindingPage, PointFirstForm } from '@app/components/devices/device-form/point-first';
import { DevicesModule } from '@app/components/devices/devices.module';
import { ElectricalMonitors } from '@app/components/devices/electrical-monitors';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { screenPage } from '@app/screen';
import { SystemDeviceType } from '@app/services/system.service';

/** What is entered of a monitor stands, whichever device it is for; the next one has another ID. */
class MonitorForm extends PointFirstForm {
  override reset(): void {
    this.inputs[0].sensorNo = '';
    super.reset();
  }

  override setDeviceType(type?: SystemDeviceType): void {
    const { inputs } = this;
    super.setDeviceType(type);
    this.inputs = inputs;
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
  override readonly form = new MonitorForm(this.devices);

  override get isPlaceFirst(): boolean {
    return true;
  }
}

@NgModule({ declarations: [BindDevicePage], imports: [DevicesModule, screenPage(BindDevicePage)] })
export class BindDevicePageModule {}
