import { ChangeDetectionStrategy, Component, Input, inject } from '@angular/core';
import { BasePageService } from '@app/services/base-page.service';
import { CheckItem, DeviceCheckRecord } from '@app/services/task';
import { itemTip, measuredValue } from '@app/components/inspection/check-sheet/check-item-tips';
import { CheckType, HandleStatus } from '@app/components/inspection/check-sheet/check-sheet';

/** Text and CSS class by `checkResult`, which is a string in some records. */
const results: Record<string | number, { text: string; state: string } | undefined> = {
  0: { text: '正常', state: 'normal' },
  1: { text: '故障', state: 'fault' },
};

/** Card with the inspection results of one device, and how its faults were handled. */
@Component({
  selector: 'app-device-record',
  templateUrl: 'device-record.component.html',
  styleUrls: ['../check-sheet/device-card.scss', 'device-record.component.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
  standalone: false,
})
export class DeviceRecordComponent {
  @Input({ required: true }) device!: DeviceCheckRecord;
  /** Kind of work order, shown in the tips of the check items. */
  @Input() title = '';
  @Input() tip = itemTip;

  protected readonly results = results;
  protected readonly CheckType = CheckType;
  protected readonly HandleStatus = HandleStatus;
  private readonly basePageService = inject(BasePageService);

  toggleInfo(): void {
    this.device.hideInfo = !this.device.hideInfo;
  }

  /** The backend returns `faultType`; records stored on the phone contain `deviceFaultType`. */
  faultTypeOf({ faultType, deviceFaultType }: CheckItem): string | undefined {
    return faultType || deviceFaultType;
  }

  showTip(item: CheckItem): void {
    void this.basePageService.alert({ message: this.tip(this.title, item) });
  }

  showCheckValue(item: CheckItem): void {
    void this.basePageService.alert({ message: measuredValue(this.title, item) });
  }

  showResultDescription(item: CheckItem): void {
    const message = `${this.faultTypeOf(item)}\n${item.resultDescription ?? ''}`;
    void this.basePageService.alert({ header: '描述', message });
  }
}
