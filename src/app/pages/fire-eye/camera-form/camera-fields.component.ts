import { Component, Input, NgModule } from '@angular/core';
import { UiModule } from '@app/components/ui/ui.module';
import { CameraFormItems } from './camera-form';

/** Text inputs of a camera form. Projected content is shown below the name. */
@Component({ selector: 'app-camera-fields', templateUrl: 'camera-fields.component.html', standalone: false })
export class CameraFieldsComponent {
  @Input({ required: true }) camera!: CameraFormItems;
  /** Input type of the channel number. */
  @Input() type: 'text' | 'number' = 'text';
}

@NgModule({ declarations: [CameraFieldsComponent], imports: [UiModule], exports: [CameraFieldsComponent] })
export class CameraFieldsModule {}
