import { Component, NgModule, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { ViewWillEnter } from '@ionic/angular';
import { DevicesModule } from '@app/components/devices/devices.module';
import { screenPage } from '@app/screen';
import { isMissing } from '@app/services/request/readers';
import { CameraFieldsModule } from './camera-fields.component';
import { CameraForm } from './camera-form';

@Component({
  selector: 'app-fireeye-device-edit',
  templateUrl: 'fireeye-device-edit.page.html',
  standalone: false,
})
export class FireeyeDeviceEditPage extends CameraForm implements ViewWillEnter {
  isKnown = false;
  /** What came in place of the camera; nothing yet while it is loaded. */
  none?: readonly never[];
  private readonly id = Number(inject(ActivatedRoute).snapshot.queryParamMap.get('id'));

  /** What was entered stays when something else had opened over the form. */
  ionViewWillEnter(): void {
    if (!this.isKnown) this.loadData();
  }

  submitForm(): Promise<void> {
    return this.submit((camera) => this.service.editFireeyeDeviceData({ id: this.id, ...camera }));
  }

  loadData(): void {
    this.none = undefined;
    this.service.getDeviceSingleData({ id: this.id }).subscribe((camera) => {
      this.none = isMissing(camera) ? camera : [];
      if (!camera || isMissing(camera)) return;
      this.isKnown = true;
      const { buildingId, buildingName = '', buildingFloorId, floorName = '', checkPointQrNo = '', checkPointId } = camera;
      const { videoName = '', channelNo = '', videoLocation = '' } = camera;
      const place = { buildingId, buildingName, buildingFloorId, floorName, pointName: checkPointQrNo, checkPointId };
      this.formItems = { ...place, videoName, channelNo, videoLocation };
    });
  }
}

@NgModule({
  declarations: [FireeyeDeviceEditPage],
  imports: [CameraFieldsModule, DevicesModule, screenPage(FireeyeDeviceEditPage)],
})
export class FireeyeDeviceEditPageModule {}
