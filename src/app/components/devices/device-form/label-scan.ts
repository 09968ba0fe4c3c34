import { DestroyRef, Injectable, inject } from '@angular/core';
import { NavController } from '@ionic/angular';
import { Observable, Subscription } from 'rxjs';
import { SensorInput } from '@app/components/devices/sensor-fields/sensor-input';
import { BasePageService } from '@app/services/base-page.service';
import { EventsService } from '@app/services/events.service';
import { FaultService } from '@app/services/fault.service';
import { isMissing, rowsOf } from '@app/services/request/readers';
import { ScanType } from '@app/services/scanned-code';
import { ScreenStack } from '@app/services/screen-stack';
import { CheckPoint } from '@app/services/system.service';

/**
 * Opens the scanner and passes the scanned code to a form. Must be provided by the form's component, so that it stops listening
 * when the component is destroyed.
 */
@Injectable()
export class LabelScan {
  private reading?: Subscription;
  private readonly eventsService = inject(EventsService);
  private readonly navigation = inject(NavController);
  private readonly screens = inject(ScreenStack);
  private readonly faultService = inject(FaultService);
  private readonly basePageService = inject(BasePageService);

  constructor() {
    inject(DestroyRef).onDestroy(() => this.reading?.unsubscribe());
  }

  readSensor(input: SensorInput, type: ScanType): void {
    this.read((text) => (input.typedNo = type === ScanType.Text ? text.split(';')[0] : text), type);
  }

  /** Scans the label of a check point. Shows a message if it has no device without a sensor. */
  readPoint(free: Observable<CheckPoint[]>, take: (point: CheckPoint) => void): void {
    this.read((code) => void this.findPoint(code, free).then((point) => point && take(point)));
  }

  /**
   * Opens the scanner and passes the next code to `take`. Stops listening when the user returns without a code, because menus
   * emit the same event.
   */
  read(take: (code: string) => void, type = ScanType.Code): void {
    this.reading?.unsubscribe();
    const onReturn = this.screens.forThisScreen();
    const reading = this.eventsService.newObservableEvent<string>().subscribe((code) => {
      reading.unsubscribe();
      take(code);
    });
    this.reading = reading;
    void this.navigation.navigateForward(['/scan', { type }]).then(() => onReturn(() => reading.unsubscribe()));
  }

  private async findPoint(code: string, free: Observable<CheckPoint[]>): Promise<CheckPoint | undefined> {
    const points = await this.basePageService.whileLoading(free);
    const point = points.find(({ qrNo }) => qrNo === code);
    if (point || isMissing(points)) return point;
    const query = { qrNo: code, pageIndex: 1, pageSize: 0 };
    const known = await this.basePageService.whileLoading(this.faultService.findPointNameList(query));
    if (isMissing(known)) return undefined;
    const name = rowsOf(known).find(({ qrNo }) => qrNo === code)?.pointName;
    void this.basePageService.toast({ message: name ? `${name}没有可绑定的设备` : '未找到该巡查点', duration: 2000 });
    return undefined;
  }
}
