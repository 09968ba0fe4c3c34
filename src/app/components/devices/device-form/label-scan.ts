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

/** Lets a form read a code with the camera. Provided by the form's screen: what it listens for ends with it. */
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

  /** Reads the label of a check point. The form keeps its own where nothing can be bound at that one. */
  readPoint(free: Observable<CheckPoint[]>, take: (point: CheckPoint) => void): void {
    this.read((code) => void this.findPoint(code, free).then((point) => point && take(point)));
  }

  /**
   * Opens the scanner, which goes back by itself. Only the newest call hears of a code, and of one only. Once the user is back
   * it hears of none: menus tell their choices in the same way.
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
