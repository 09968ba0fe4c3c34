import { Component, Input, NgModule } from '@angular/core';
import { PipesModule } from '@app/components/ui/pipes/pipes.module';
import { FireEyeDevice } from '@app/services/fire-eye.service';

/** A camera: its name, what it saw last, whether it works, and what it watches. A tick of the host stands before it. */
@Component({
  selector: 'app-eye-card',
  templateUrl: 'eye-card.component.html',
  styleUrls: ['../../../components/devices/device-card/device-card.component.scss', 'eye-card.component.scss'],
  standalone: false,
})
export class EyeCardComponent {
  @Input({ required: true }) camera!: Partial<FireEyeDevice>;
  /** Tells the latest event by its name too, not just by its picture. */
  @Input() namesEvent = true;
  /** Said of a camera whose state is not known. */
  @Input() unknownState = '/';
  readonly fallback = 'assets/img/default.png';

  get state(): string {
    const { deviceState } = this.camera;
    return deviceState ? (deviceState === 1 ? '在线' : '离线') : this.unknownState;
  }
}

@NgModule({ declarations: [EyeCardComponent], imports: [PipesModule], exports: [EyeCardComponent] })
export class EyeCardModule {}
