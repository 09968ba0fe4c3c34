import { Component } from '@angular/core';
import { LabelScan } from '@app/components/devices/device-form/label-scan';
import { PointFirstBindingPage, PointFirstForm } from '@app/components/devices/device-form/point-first';
import { DevicesModule } from '@app/components/devices/devices.module';

/** Resetting the form keeps the brand and the thresholds, which the next monitor usually shares. */
class MonitorForm extends PointFirstForm {
  override reset(): void {
    this.inputs[0].typedNo = '';
    this.setFloor();
  }
}

@Component({
  selector: 'app-bind-device',
  templateUrl: '../../../components/devices/device-form/device-binding-page.html',
  providers: [LabelScan],
  imports: [DevicesModule],
})
export class BindDevicePage extends PointFirstBindingPage {
  override readonly form = new MonitorForm(this.devices);
  /** Binding a monitor again replaces its thresholds, which may have been edited since. */
  protected override readonly isRepeatable = false;

  override get isPlaceFirst(): boolean {
    return true;
  }
}
