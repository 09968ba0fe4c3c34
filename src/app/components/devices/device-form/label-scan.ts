import { DestroyRef, Injectable, inject } from '@angular/core';
import { NavController } from '@ionic/angular';
import { Subscription } from 'rxjs';
import { SensorInput } from '@app/components/devices/sensor-fields/sensor-input';
import { EventsService } from '@app/services/events.service';
import { ScanType } from '@app/services/scanned-code';

/** Lets a form read a code with the camera. Provided by the form's screen: what it listens for ends with it. */
@Injectable()
export class LabelScan {
  private reading?: Subscription;
  private readonly eventsService = inject(EventsService);
  private readonly navigation = inject(NavController);

  constructor() {
    inject(DestroyRef).onDestroy(() => this.reading?.unsubscribe());
  }

  readSensor(input: SensorInput, type: ScanType): void {
    this.read((text) => (input.sensorNo = type === ScanType.Text ? text.split(';')[0] : text), type);
  }

  /** Opens the scanner, which goes back by itself. Only the newest call hears of a code, and of one only. */
  read(take: (code: string) => void, type = ScanType.Code): void {
    this.reading?.unsubscribe();
    const reading = this.eventsService.newObservableEvent<string>().subscribe((code) => {
      reading.unsubscribe();
      take(code);
    });
    this.reading = reading;
    void this.navigation.navigateForward(['/scan', { type }]);
  }
}
