import { Component, Input, NgModule, OnInit, inject } from '@angular/core';
import { IonSelect, IonSelectOption } from '@ionic/angular';
import { firstValueFrom } from 'rxjs';
import { FaultTypeCache } from '@app/services/offline/fault-type-cache';
import { OverlayService } from '@app/services/overlay.service';
import { FaultType, SystemService } from '@app/services/system.service';
import { LimitedTextModule } from '@app/components/ui/limited-text/limited-text.component';
import { UiModule } from '@app/components/ui/ui.module';

export interface FaultDescription {
  describe: string;
  /** Empty if no fault type is selected; undefined if the selected one is not in the list. */
  fault?: Partial<FaultType>;
}

/** Dialog for a faulty check item, with its fault type and a description. */
@Component({
  selector: 'app-fault-popover',
  templateUrl: 'fault-popover.component.html',
  styleUrl: '../../ui/limited-text/writing-popover.scss',
  standalone: false,
})
export class FaultPopoverComponent implements OnInit {
  @Input() describe = '';
  /** Id of the device type whose fault types are shown. */
  @Input() id?: number;
  /** Whether to use only the fault types stored on the phone. */
  @Input() offline = false;
  @Input() deviceFaultTypeId?: number | '';
  faultTypes: FaultType[] = [];
  selected?: number;

  private readonly systemService = inject(SystemService);
  private readonly stored = inject(FaultTypeCache);
  private readonly overlay = inject(OverlayService);

  async ngOnInit(): Promise<void> {
    // Set before the fault types are loaded, so that confirming early keeps the previous selection.
    this.selected = this.deviceFaultTypeId || undefined;
    // Shows the stored fault types first, because loading them from the backend can take long or fail.
    this.faultTypes = await this.loadFaultTypeByStorage().catch(() => []);
    if (this.offline) return;
    const newest = await this.loadFaultType().catch((failure: unknown) => {
      if (!this.faultTypes.length) throw failure;
    });
    if (newest?.length) this.faultTypes = newest;
  }

  loadFaultType(): Promise<FaultType[]> {
    return firstValueFrom(this.systemService.loadFaultType(this.id));
  }

  loadFaultTypeByStorage(): Promise<FaultType[]> {
    return this.stored.ofDeviceType(this.id);
  }

  done(confirmed: boolean): void {
    const fault = this.selected ? this.faultTypes.find(({ id }) => id === this.selected) : {};
    const answer: FaultDescription | undefined = confirmed ? { describe: this.describe, fault } : undefined;
    void this.overlay.close(answer);
  }
}

@NgModule({
  declarations: [FaultPopoverComponent],
  imports: [UiModule, LimitedTextModule, IonSelect, IonSelectOption],
  exports: [FaultPopoverComponent],
})
export class FaultPopoverModule {}
