/*
 * Draws a monitor's readings in a period as four line charts, all fed by one request. A change of
 * the device or the period leads to load, which replaces a running request. A card with an option
 * shows its chart; one without shows a retry button after a failure and a spinner otherwise.
 */
import { Component, DestroyRef, Input, OnChanges, inject } from '@angular/core';
import { Subscription } from 'rxjs';
import { ChartModule, ChartOption } from '@app/components/charts/chart.component';
import { linesOption } from '@app/components/charts/lines';
import { DevicesModule } from '@app/components/devices/devices.module';
import { PeriodModule } from '@app/components/devices/period/period.component';
import { EventPeriod } from '@app/services/alarm-event';
import { ElectricalFireDevice, ElectricalFireService, ElectricalReading } from '@app/services/electrical-fire.service';
import { periodOf, today } from '@app/services/period';
import { isMissing } from '@app/services/request/readers';

/**
 * createTime is left out because it supplies the time axis rather than a line.
 */
type Field = Exclude<keyof ElectricalReading, 'createTime'>;

/**
 * Each line pairs its displayed name with the field it reads. The entries have no option, so they
 * also serve as the cards shown while loading.
 */
const charts: { title: string; lines: [name: string, field: Field][] }[] = [
  { title: '漏电值折线图（mA）', lines: [['漏电值', 'leakageCurrValue']] },
  {
    title: '温度值折线图（°C）',
    lines: ([1, 2, 3, 4] as const).map((channel) => [`温度${channel}`, `tempValue${channel}`]),
  },
  { title: '电流值折线图（A）', lines: ([1, 2, 3] as const).map((phase) => [`电流${phase}`, `currentValue${phase}`]) },
  { title: '电压值折线图（V）', lines: ([1, 2, 3] as const).map((phase) => [`电压${phase}`, `voltageValue${phase}`]) },
];

/** Charts of a monitor's readings in a period, by default today. */
@Component({
  selector: 'app-reading-charts',
  template: `
    <app-period [period]="period" (periodChange)="changePeriod($event)" (endChange)="changePeriod($event)" />
    @for (chart of shown; track chart.title) {
      <section class="ui-card">
        <h2>{{ chart.title }}</h2>
        @if (chart.option) {
          <app-chart [option]="chart.option" />
        } @else if (isLost) {
          <app-retry (again)="load()" />
        } @else {
          <app-spinner class="ui-loading" />
        }
      </section>
    }
  `,
  styles: `
    .ui-card {
      padding-inline: var(--space-1);
    }

    h2 {
      margin: 0 var(--space-2) var(--space-2);
      color: var(--color-ink);
      font-size: var(--text-large);
      font-weight: 600;
    }

    app-chart {
      height: 20rem;
    }
  `,
  imports: [ChartModule, DevicesModule, PeriodModule],
})
export class ReadingChartsComponent implements OnChanges {
  @Input({ required: true }) device!: ElectricalFireDevice;
  period = periodOf(today());
  shown: { title: string; option?: ChartOption }[] = charts;
  /** Whether loading failed. Empty charts would look as if nothing had been measured. */
  isLost = false;
  private loading?: Subscription;
  private readonly service = inject(ElectricalFireService);

  constructor() {
    // Ends a pending request with the component, so that no reply is drawn after it is gone.
    inject(DestroyRef).onDestroy(() => this.loading?.unsubscribe());
  }

  /**
   * Angular also calls this before the first rendering, when the device is already set, so the
   * first load needs no other hook.
   */
  ngOnChanges(): void {
    this.load();
  }

  changePeriod(period: EventPeriod): void {
    this.period = period;
    // Removes the old curves at once; otherwise they would stand under the new period until the
    // reply.
    this.shown = charts;
    this.load();
  }

  load(): void {
    // Without this, a slow reply for an earlier device or period could overwrite the newer one.
    this.loading?.unsubscribe();
    this.isLost = false;
    // The period names its start createTime, while the request expects startTime.
    const { createTime: startTime, endTime } = this.period;
    const readings = this.service.findDeviceEventRecordList({ startTime, endTime, deviceId: `${this.device.id}` });
    this.loading = readings.subscribe((rows) => {
      this.isLost = isMissing(rows);
      // After a failure the cards return to the state without charts, so the retry button can
      // appear.
      this.shown = this.isLost ? charts : this.draw(rows);
    });
  }

  private draw(rows: ElectricalReading[]): typeof this.shown {
    // A missing time becomes an empty text instead of being dropped, because times and values are
    // matched by position: the third value of a line belongs to the third time.
    const times = rows.map(({ createTime = '' }) => createTime);
    return charts.map(({ title, lines }) => ({
      title,
      option: linesOption(
        times,
        lines.map(([name, field]) => ({ name, values: rows.map((row) => row[field]) })),
      ),
    }));
  }
}
