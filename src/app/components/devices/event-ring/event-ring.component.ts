import { Component, DestroyRef, Input, OnChanges, inject } from '@angular/core';
import { Subscription } from 'rxjs';
import { ChartOption } from '@app/components/charts/chart.component';
import { ringOption } from '@app/components/charts/ring';
import { DeviceView } from '@app/components/devices/device-view';
import { Counts, MonitoredDevices } from '@app/components/devices/monitored-devices';
import { RangeCalendarService } from '@app/components/ui/calendar/range-calendar.component';
import { formatDate } from '@app/services/utilities';

/** What one device reported in a range of days, by kind. Another `device` loads anew. */
@Component({
  selector: 'app-event-ring',
  templateUrl: 'event-ring.component.html',
  styleUrl: 'event-ring.component.scss',
  standalone: false,
})
export class EventRingComponent implements OnChanges {
  @Input({ required: true }) device!: DeviceView;
  option?: ChartOption;
  readonly currentDate = formatDate(new Date());
  createTime = `${this.currentDate.slice(0, 8)}01`;
  endTime = this.currentDate;

  private loading?: Subscription;
  private readonly devices = inject(MonitoredDevices);
  private readonly calendar = inject(RangeCalendarService);

  constructor() {
    inject(DestroyRef).onDestroy(() => this.loading?.unsubscribe());
  }

  get hasSensor(): boolean {
    return this.device.sensors.some(({ no }) => no);
  }

  ngOnChanges(): void {
    this.loadChartData();
  }

  async openCalendar(): Promise<void> {
    const defaultDateRange = { from: this.createTime, to: this.endTime };
    const range = await this.calendar.pickRange({ defaultDateRange });
    if (range) this.refreshChart(range.from.string, range.to.string);
  }

  refreshChart(createTime: string, endTime: string): void {
    this.createTime = createTime;
    this.endTime = endTime;
    this.loadChartData();
  }

  private loadChartData(): void {
    this.loading?.unsubscribe();
    if (!this.hasSensor) return;
    const { createTime, endTime } = this;
    const counts = this.devices.countEvents({ deviceId: this.device.deviceId, createTime, endTime });
    this.loading = counts.subscribe((found) => found && this.draw(found));
  }

  private draw(counts: Counts): void {
    const slices = this.devices.kind.devices.ring!.map(({ key, ...slice }) => ({ ...slice, value: counts[key] }));
    const value = slices.reduce((sum, slice) => sum + (slice.value ?? 0), 0);
    this.option = ringOption({ slices, centre: { text: '总数', value }, radius: [26, 62], startAngle: 180 });
  }
}
