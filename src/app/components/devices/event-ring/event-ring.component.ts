/*
 * Loads the event counts of a device and turns them into the options of a ring chart. A new input
 * or a new period leads to `loadChartData`, which replaces the running request and then sets
 * either `option` or `hasFailed`. The injected `MonitoredDevices` decides how events are counted
 * and which slices exist.
 */
import { Component, DestroyRef, Input, OnChanges, inject } from '@angular/core';
import { Subscription } from 'rxjs';
import { ChartOption } from '@app/components/charts/chart.component';
import { ringOption } from '@app/components/charts/ring';
import { DeviceView } from '@app/components/devices/device-view';
import { Counts, MonitoredDevices } from '@app/components/devices/monitored-devices';
import { EventPeriod } from '@app/services/alarm-event';
import { monthToDate } from '@app/services/period';

/** Ring chart of the events of one device in a period, by type. Reloads when `device` changes. */
@Component({
  selector: 'app-event-ring',
  templateUrl: 'event-ring.component.html',
  styleUrl: 'event-ring.component.scss',
  standalone: false,
})
export class EventRingComponent implements OnChanges {
  @Input({ required: true }) device!: DeviceView;
  option?: ChartOption;
  period = monthToDate();
  /** Whether loading the counts failed. */
  hasFailed = false;

  private loading?: Subscription;
  private readonly devices = inject(MonitoredDevices);

  constructor() {
    inject(DestroyRef).onDestroy(() => this.loading?.unsubscribe());
  }

  /**
   * Some kinds can only be charted if at least one sensor has an id. Otherwise no request is sent.
   */
  get hasChart(): boolean {
    return !this.devices.kind.devices.ringNeedsId || this.device.sensors.some(({ no }) => no);
  }

  ngOnChanges(): void {
    this.loadChartData();
  }

  refreshChart(period: EventPeriod): void {
    this.period = period;
    this.option = undefined;
    this.loadChartData();
  }

  loadChartData(): void {
    // Cancels the previous request, so that a late answer for an old period can't replace the
    // newer chart.
    this.loading?.unsubscribe();
    this.hasFailed = false;
    if (!this.hasChart) return;
    const counts = this.devices.countEvents({ deviceId: this.device.deviceId, ...this.period });
    this.loading = counts.subscribe((found) => {
      this.hasFailed = !found;
      this.option = found && this.draw(found);
    });
  }

  private draw(counts: Counts): ChartOption {
    const { ring, ringAngle: startAngle = 180 } = this.devices.kind.devices;
    // Event types without a count get a slice of 0. The order and look of the slices come from the
    // kind.
    const slices = ring!.map(({ key, ...slice }) => ({ ...slice, value: counts[key] ?? 0 }));
    return ringOption({ slices, centre: { text: '总数' }, radius: [26, 62], startAngle, hasLegend: true });
  }
}
