import { Component, NgModule, OnInit, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { map } from 'rxjs';
import { DevicesModule } from '@app/components/devices/devices.module';
import { screenPage } from '@app/screen';
import { RecordForm } from '@app/services/kept/record-form';
import { Missing } from '@app/services/request/readers';
import { CameraFieldsModule } from './camera-fields.component';
import { CameraForm, CameraFormItems, emptyForm, toBinding, verifData } from './camera-form';

@Component({
  selector: 'app-fireeye-device-edit',
  templateUrl: 'fireeye-device-edit.page.html',
  standalone: false,
})
export class FireeyeDeviceEditPage extends CameraForm implements OnInit {
  private readonly id = Number(inject(ActivatedRoute).snapshot.queryParamMap.get('id'));
  override readonly form = new RecordForm<CameraFormItems>('camera', {
    empty: emptyForm,
    read: () => this.service.getDeviceSingleData({ id: this.id }).pipe(map((camera) => camera ?? Missing.gone('该设备已解绑'))),
    findProblem: verifData,
    save: (camera) => this.service.editFireeyeDeviceData({ id: this.id, ...toBinding(camera) }),
  });

  ngOnInit(): void {
    void this.form.open(this.id);
  }

  submitForm(): Promise<void> {
    return this.form.submit({ done: '操作成功' });
  }
}

@NgModule({
  declarations: [FireeyeDeviceEditPage],
  imports: [CameraFieldsModule, DevicesModule, screenPage(FireeyeDeviceEditPage)],
})
export class FireeyeDeviceEditPageModule {}
