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
  /** Empty when none is selected, missing when the selected one is not known here. */
  fault?: Partial<FaultType>;
}

/** Describes what is wrong with a check item: its fault type, and a few words. */
@Component({
  selector: 'app-fault-popover',
  templateUrl: 'fault-popover.component.html',
  styleUrl: '../../ui/limited-text/writing-popover.scss',
  standalone: false,
})
export class FaultPopoverComponent implements OnInit {
  @Input() describe = '';
  /** The device type whose fault types are offered. */
  @Input() id?: number;
  /** Take the fault types from the phone. */
  @Input() offline = false;
  @Input() deviceFaultTypeId?: number | '';
  faultTypes: FaultType[] = [];
  selected?: number;

  private readonly systemService = inject(SystemService);
  private readonly stored = inject(FaultTypeCache);
  private readonly overlay = inject(OverlayService);

  async ngOnInit(): Promise<void> {
    // Before the fault types are there: confirming without them keeps the one that was chosen.
    this.selected = this.deviceFaultTypeId || undefined;
    // Those on the phone can be chosen at once, and also when the network has gone since the sheet was opened.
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
