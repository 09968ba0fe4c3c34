import { Component, Input, inject } from '@angular/core';
import { RangeCalendarService } from '@app/components/ui/calendar/range-calendar.component';
import { BasePageService } from '@app/services/base-page.service';
import { CheckPointDevice } from '@app/services/device';
import { OneAtATime } from '@app/services/one-at-a-time';
import { OverlayService } from '@app/services/overlay.service';
import { DeviceTypeChoice, DeviceTypeListPage } from './device-type-list.page';

export interface CardChoice {
  /** Without `data` there is nothing to add; `edit` says that it replaces the card that was opened. */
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

/** Makes or changes the card of one kind of device. The caller's card stays as it is until the user is done. */
@Component({
  selector: 'app-add-device',
  templateUrl: 'add-device.page.html',
  standalone: false,
})
export class AddDevicePage {
  /** The card to change, or an empty text for a new one. */
  @Input() data: CheckPointDevice | '' = '';
  /** What is written on it: the caller's own, so that it is not lost with this screen. */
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

  /** A tap on the name offers the known types; left without a choice, the field takes a name of the user's own. */
  async chooseType(field: HTMLInputElement): Promise<void> {
    if (this.isNaming) return;
    field.blur();
    // While it opens, the list takes the focus from the field: whoever has tapped twice would open it without end.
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

  /** What is stored under the card's id then stays, and the card becomes one of its own. */
  reset(): void {
    const emptied = Object.fromEntries(Object.keys(this.device).map((field) => [field, '']));
    Object.assign(this.device, emptied, { num: 1 });
  }

  sure(): void {
    if (this.device.deviceName.trim()) void this.overlays.close(this.answer(this.device));
    else this.basePageService.incomplete('请选择设备');
  }

  back(): void {
    void this.overlays.cancel(this.answer(this.data));
  }

  private answer(data: CheckPointDevice | ''): CardChoice {
    return { dismissed: { type: 'card', data, edit: !!this.data } };
  }
}
