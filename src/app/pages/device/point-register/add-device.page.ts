import { Component, Input, inject } from '@angular/core';
import { RangeCalendarService } from '@app/components/ui/calendar/range-calendar.component';
import { BasePageService } from '@app/services/base-page.service';
import { CheckPointDevice } from '@app/services/device';
import { OneAtATime } from '@app/services/one-at-a-time';
import { OverlayService } from '@app/services/overlay.service';
import { DeviceTypeChoice, DeviceTypeListPage } from './device-type-list.page';

export interface CardChoice {
  /** `data` is empty if a new card was cancelled. `edit`: whether the card replaces an existing one. */
  dismissed: { type: 'card'; data: CheckPointDevice | ''; edit: boolean };
}

export const newCard = (): CheckPointDevice => ({
  deviceName: '',
  qrNo: '',
  num: 1,
  memo: '',
  brand: '',
  model: '',
  spec: '',
  imgUrl: '',
  expiryDate: '',
  expiryDateEnd: '',
  sendModifyTime: '',
  sendModifyTimeEnd: '',
  deviceTypeId: '',
  id: '',
});

interface Period {
  name: 'expiryDate' | 'sendModifyTime';
  end: 'expiryDateEnd' | 'sendModifyTimeEnd';
  label: string;
}

/** Modal to add or edit a device card. The original card changes only when the user confirms. */
@Component({
  selector: 'app-add-device',
  templateUrl: 'add-device.page.html',
  standalone: false,
})
export class AddDevicePage {
  /** The card to edit, or '' for a new card. */
  @Input() data: CheckPointDevice | '' = '';
  /** The draft. It belongs to the calling screen, which stores it while the user types. */
  @Input({ required: true }) device!: CheckPointDevice;
  isNaming = false;
  readonly texts: { name: 'brand' | 'model' | 'spec'; label: string; placeholder: string }[] = [
    { name: 'brand', label: '品牌：', placeholder: '请输入品牌' },
    { name: 'model', label: '型号：', placeholder: '请输入型号' },
    { name: 'spec', label: '规格参数：', placeholder: '请输入规格参数' },
  ];
  readonly periods: Period[] = [
    { name: 'expiryDate', end: 'expiryDateEnd', label: '有效期：' },
    { name: 'sendModifyTime', end: 'sendModifyTimeEnd', label: '送修期：' },
  ];
  private readonly choosing = new OneAtATime();
  private readonly overlays = inject(OverlayService);
  private readonly calendar = inject(RangeCalendarService);
  private readonly basePageService = inject(BasePageService);

  /** Opens the list of device types. If the user selects none, a name can be typed instead. */
  async chooseType(field: HTMLInputElement): Promise<void> {
    if (this.isNaming) return;
    field.blur();
    // Without `run`, a double tap would open the list several times.
    await this.choosing.run(async () => {
      const choice = await this.overlays.modal<DeviceTypeChoice>(DeviceTypeListPage);
      if (choice?.dismissed) {
        this.device.deviceName = choice.dismissed.deviceSysName;
        this.device.deviceTypeId = choice.dismissed.id;
      } else {
        this.isNaming = true;
        field.focus();
      }
    });
  }

  async choosePeriod({ name, end }: Period): Promise<void> {
    const { [name]: from, [end]: to } = this.device;
    const range = await this.calendar.pickRange(from ? { defaultDateRange: { from, to } } : {});
    if (!range) return;
    this.device[name] = range.from.string;
    this.device[end] = range.to.string;
  }

  /** Clears all fields including the id, so that the card describes a new device. */
  reset(): void {
    const emptied = Object.fromEntries(Object.keys(this.device).map((field) => [field, '']));
    Object.assign(this.device, emptied, { num: 1 });
  }

  sure(): void {
    if (this.device.deviceName.trim()) void this.overlays.close(this.toChoice(this.device));
    else this.basePageService.incomplete('请选择设备');
  }

  back(): void {
    void this.overlays.cancel(this.toChoice(this.data));
  }

  private toChoice(data: CheckPointDevice | ''): CardChoice {
    return { dismissed: { type: 'card', data, edit: !!this.data } };
  }
}
