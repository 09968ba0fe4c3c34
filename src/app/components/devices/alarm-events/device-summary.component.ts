/*
 * Presents figures that the parent passes in, and requests no counts itself. The list of devices
 * and the calendar open as overlays. A newly picked period goes back to the parent through an
 * output, and the parent has to pass it in again for it to show here.
 */
import { Component, EventEmitter, Input, Output, inject } from '@angular/core';
import { RangeCalendarService } from '@app/components/ui/calendar/range-calendar.component';
import { TableColumn, TypPopverComponent } from '@app/components/ui/popovers/typ-popver.component';
import { EventPeriod } from '@app/services/alarm-event';
import { OverlayService } from '@app/services/overlay.service';
import { numberOf } from '@app/services/utilities';
import { DeviceSummary } from './watched-events';

/** Shows how many devices of a kind exist and are online, and their event counts in a period. */
@Component({
  selector: 'app-device-summary',
  templateUrl: 'device-summary.component.html',
  styleUrl: 'device-summary.component.scss',
  standalone: false,
})
export class DeviceSummaryComponent {
  @Input({ required: true }) summary!: DeviceSummary;
  @Input({ required: true }) columns: TableColumn[] = [];
  @Input({ required: true }) period!: EventPeriod;
  /** Whether loading the counts failed. */
  @Input() hasFailed = false;
  @Output() readonly periodChange = new EventEmitter<EventPeriod>();
  @Output() readonly again = new EventEmitter<void>();
  private readonly overlays = inject(OverlayService);
  private readonly calendar = inject(RangeCalendarService);

  /**
   * Offline devices are derived: a total of 12 with 9 online gives 3. If either number is unknown,
   * so is the result. The comparison is with `undefined`, so zero devices online still counts as a
   * known number.
   */
  get figures(): { total?: number; online?: number; offline?: number } {
    const [total, online] = [this.summary.total, this.summary.online].map(numberOf);
    return { total, online, offline: total === undefined || online === undefined ? undefined : total - online };
  }

  presentPopover(): void {
    // `tableInfo` is a function, so the devices are read from the current `summary` when it is
    // called, not when the popover is created.
    const inputs = { title: this.columns, tableInfo: () => this.summary.devices };
    void this.overlays.popover(TypPopverComponent, undefined, inputs);
  }

  async openCalendar(): Promise<void> {
    const period = await this.calendar.pickPeriod(this.period);
    // Without a picked period nothing is emitted, and the current one stays.
    if (period) this.periodChange.emit(period);
  }
}
