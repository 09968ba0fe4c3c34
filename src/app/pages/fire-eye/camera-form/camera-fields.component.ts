import { Component, Input, NgModule } from '@angular/core';
import { UiModule } from '@app/components/ui/ui.module';
import { CameraFormItems } from './camera-form';

/** The rows of a camera form that are written by hand. What the host puts inside stands below the name. */
@Component({ selector: 'app-camera-fields', templateUrl: 'camera-fields.component.html', standalone: false })
export class CameraFieldsComponent {
  @Input({ required: true }) camera!: CameraFormItems;
  /** Of the keyboard for the channel. */
  @Input() type: 'text' | 'number' = 'text';
}

@NgModule({ declarations: [CameraFieldsComponent], imports: [UiModule], exports: [CameraFieldsComponent] })
export class CameraFieldsModule {}
