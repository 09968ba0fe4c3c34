/*
 * Passes the input for one device to the `CheckSheet` shared by all cards, which writes the
 * results to `device`. After a check, a new `revision` makes the card that contains the sheet's
 * unfinished entry scroll to it. Fault types and descriptions come from a popover and reach the
 * item only if the user confirms.
 */
import {
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  ElementRef,
  Injector,
  Input,
  OnChanges,
  SimpleChanges,
  afterNextRender,
  inject,
} from '@angular/core';
import { BasePageService } from '@app/services/base-page.service';
import { OverlayService } from '@app/services/overlay.service';
import { CheckItem, DeviceCheckRecord } from '@app/services/task';
import { FaultDescription, FaultPopoverComponent } from '@app/components/inspection/fault-popover/fault-popover.component';
import { itemTip } from './check-item-tips';
import { CheckSheet, HandleStatus } from './check-sheet';

/**
 * Form for the check items of one device and the handling of its faults. A check point can have dozens of these, so each is only
 * checked for changes when the user touches it or when `revision` changes.
 */
@Component({
  selector: 'app-device-sheet',
  templateUrl: 'device-sheet.component.html',
  styleUrls: ['device-card.scss', 'device-sheet.component.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
  standalone: false,
})
export class DeviceSheetComponent implements OnChanges {
  @Input({ required: true }) sheet!: CheckSheet;
  @Input({ required: true }) device!: DeviceCheckRecord;
  /** Kind of work order, shown in the tips of the check items. */
  @Input() title = '';
  /** Whether to use the fault types stored on the phone. */
  @Input() offline = false;
  /**
   * Only the change matters, not the number. Code changes `device` in place, so its reference
   * stays the same and wouldn't cause a check of this card.
   */
  @Input() revision = 0;

  protected readonly HandleStatus = HandleStatus;
  private readonly basePageService = inject(BasePageService);
  private readonly overlay = inject(OverlayService);
  private readonly changeDetector = inject(ChangeDetectorRef);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);

  ngOnChanges({ revision }: SimpleChanges): void {
    if (!revision || this.sheet.unfinished?.device !== this.device) return;
    // The check may just have unfolded this card, so its rows are only looked up after rendering.
    // The injector is passed because this hook runs outside an injection context.
    afterNextRender(() => this.showUnfinished(), { injector: this.injector });
  }

  toggleInfo(): void {
    this.device.hideInfo = !this.device.hideInfo;
  }

  setCheckResult(item: CheckItem, result: number): void {
    this.sheet.setCheckResult(item, this.device, result);
  }

  validValue(item: CheckItem, event: Event): void {
    // Passed on as text, so that the sheet can distinguish an empty field from 0.
    this.sheet.validValue(item, this.device, (event.target as HTMLInputElement).value);
  }

  setHideTip(item: CheckItem, event: Event): void {
    this.sheet.setHideTip(item, (event.target as HTMLInputElement).value);
  }

  checkStatus(status: HandleStatus): void {
    this.sheet.checkStatus(this.device, status);
  }

  setCount(event: Event): void {
    const { value } = event.target as HTMLInputElement;
    // `Number('')` would be 0, so an empty field is stored as null. `increment` then continues
    // with 1.
    this.device.faultDeviceCount = value === '' ? null : Number(value);
  }

  showTip(item: CheckItem): void {
    void this.basePageService.alert({ message: itemTip(this.title, item) });
  }

  async setResultDescription(item: CheckItem): Promise<void> {
    const answer = await this.overlay.form<FaultDescription, FaultPopoverComponent>(FaultPopoverComponent, {
      describe: item.resultDescription ?? '',
      id: this.device.deviceTypeId,
      deviceFaultTypeId: item.deviceFaultTypeId,
      offline: this.offline,
    });
    // Cancelling closes the popover without an answer and leaves the item unchanged.
    if (!answer) return;
    item.resultDescription = answer.describe;
    // Without `fault`, the selected type wasn't in the list, so the previous one is kept. An empty
    // object means that none is selected and clears both fields.
    if (answer.fault) {
      item.deviceFaultTypeId = answer.fault.id ?? '';
      item.deviceFaultType = answer.fault.faultType ?? '';
    }
    // The error mark stays if the item is still incomplete, for example with a description but no
    // fault type.
    this.sheet.clearError(item);
    // After the `await`, the click that started this is long handled, so the changed item has to
    // be announced for `OnPush`.
    this.changeDetector.markForCheck();
  }

  private showUnfinished(): void {
    const { item } = this.sheet.unfinished ?? {};
    // Relies on the template rendering one `.item` per check item, in list order. Without an item,
    // the handling is incomplete and the section is scrolled to instead.
    const row = item && this.host.querySelectorAll('.item')[this.device.checkItemTaskList!.indexOf(item)];
    (row ?? this.host.querySelector('section'))?.scrollIntoView({ block: 'center' });
  }
}
