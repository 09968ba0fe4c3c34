import { Component, Input, NgModule } from '@angular/core';
import { PipesModule } from '@app/components/ui/pipes/pipes.module';
import { FireEyeDevice } from '@app/services/fire-eye.service';

/** Card with the name, the latest event, the state and the monitored area of a camera. */
@Component({
  selector: 'app-eye-card',
  templateUrl: 'eye-card.component.html',
  styleUrls: ['../../../components/devices/device-card/device-card.component.scss', 'eye-card.component.scss'],
  standalone: false,
})
export class EyeCardComponent {
  @Input({ required: true }) camera!: Partial<FireEyeDevice>;
  /** Whether the latest event is shown with its name, not only with its picture. */
  @Input() showsEventName = true;
  @Input() unknownState = '/';
  readonly fallback = 'assets/img/default.png';

  get state(): string {
    const { deviceState } = this.camera;
    return deviceState ? (deviceState === 1 ? '在线' : '离线') : this.unknownState;
  }
}

@NgModule({ declarations: [EyeCardComponent], imports: [PipesModule], exports: [EyeCardComponent] })
export class EyeCardModule {}
