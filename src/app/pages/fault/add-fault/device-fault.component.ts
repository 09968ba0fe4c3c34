/*
 * Shows one device row and edits its faults. It changes the `DeviceFault` object of the parent in
 * place and emits no events, so the page reads the input straight from its own list. Parts to
 * choose from come from the `PointSource` that the page provides.
 */
import { Component, Input, ViewChild, inject } from '@angular/core';
import { addIcons } from 'ionicons';
import { addCircle } from 'ionicons/icons';
import { PhotoComponent } from '@app/components/ui/photo/photo.component';
import { BasePageService } from '@app/services/base-page.service';
import { isMissing } from '@app/services/request/readers';
import { DeviceFault } from './device-fault';
import { PointSource } from './point-source';

addIcons({ addCircle });

/** A device at the check point. If it is selected, inputs for its faults are shown. */
@Component({
  selector: 'app-device-fault',
  templateUrl: 'device-fault.component.html',
  styleUrl: 'device-fault.component.scss',
  standalone: false,
})
export class DeviceFaultComponent {
  @Input({ required: true }) fault!: DeviceFault;
  /** Text of the photo watermark. */
  @Input() address = '';
  /**
   * Undefined while the template renders no photo input; the page then skips this row when it
   * waits for photos.
   */
  @ViewChild(PhotoComponent) readonly photos?: PhotoComponent;
  private readonly source = inject(PointSource);
  private readonly basePageService = inject(BasePageService);

  checkDevice(): void {
    this.fault.isCheck = !this.fault.isCheck;
  }

  async selectPart(index: number): Promise<void> {
    const { deviceTypeId = 0 } = this.fault.device;
    const parts = await this.basePageService.whileLoading(this.source.findParts(deviceTypeId));
    // An empty list means either a failed load, which has its own reason, or a device type without
    // parts.
    if (!parts.length) return this.showToast(isMissing(parts) ? parts.why : '暂无数据');
    const chosen = this.fault.faultLocations[index];
    // Confirming without a selected radio button passes undefined, and the earlier part stays.
    await this.basePageService.alert({
      header: '故障部位',
      inputs: parts.map((part) => ({ type: 'radio', label: part, value: part, checked: part === chosen })),
      buttons: [
        { text: '取消', role: 'cancel' },
        { text: '确定', handler: (part?: string) => void (this.fault.faultLocations[index] = part ?? chosen) },
      ],
    });
  }

  addFaultLoc(): void {
    const { faultLocations, faultDescriptions } = this.fault;
    // Checking the last pair is enough to stop blank rows piling up. Both arrays grow together,
    // because a part and its description share an index.
    if (!faultLocations.at(-1)) return this.showToast('请填写完部位再进行完添加');
    if (!faultDescriptions.at(-1)) return this.showToast('请填写完描述再进行添加');
    faultLocations.push('');
    faultDescriptions.push('');
  }

  private showToast(message: string): void {
    void this.basePageService.toast({ message });
  }
}
