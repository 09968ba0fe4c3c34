import { Component, DestroyRef, Input, OnChanges, inject } from '@angular/core';
import { Subscription } from 'rxjs';
import { ChartOption } from '@app/components/charts/chart.component';
import { valueCurveOption } from '@app/components/charts/value-curve';
import { DeviceView } from '@app/components/devices/device-view';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { levelOf } from '@app/components/devices/water-view';
import { RangeCalendarService } from '@app/components/ui/calendar/range-calendar.component';
import { WheelService } from '@app/components/ui/wheel/wheel.component';
import { EventPeriod } from '@app/services/alarm-event';
import { fromHundredths } from '@app/services/hundredths';
import { periodOf, today } from '@app/services/period';
import { isMissing } from '@app/services/request/readers';
import { DeviceType } from '@app/services/system.service';
import { CurvePoint, WaterDevice } from '@app/services/water-device';
import { WatergageService } from '@app/services/watergage.service';

/** Readings of one sensor of a gauge. Double-ended gauges have two. */
interface Curve {
  /** 1 for the supply end or the only sensor, 2 for the system end. */
  terminal: 1 | 2;
  title: string;
  /** Normal range in hundredths. */
  limits: [min?: number, max?: number];
  option?: ChartOption;
  /** Whether the values could not be loaded. */
  hasFailed?: boolean;
}

const titles: Record<number, string> = {
  [DeviceType.bothWaterGage]: '供水端压力值曲线图',
  [DeviceType.waterTank]: '液位值曲线图',
  [DeviceType.hydrant]: '',
};

/** Returns a curve for each sensor of the gauge; the system end comes first. */
function curvesOf({ deviceType, sensorNo, sensorNo2, ...device }: WaterDevice): Curve[] {
  const { minValue, maxValue, minValue2, maxValue2 } = device;
  const system: Curve = { terminal: 2, title: '系统端压力值曲线图', limits: [minValue2, maxValue2] };
  const main: Curve = { terminal: 1, title: titles[deviceType] ?? '压力值曲线图', limits: [minValue, maxValue] };
  return [...(deviceType === DeviceType.bothWaterGage && sensorNo2 ? [system] : []), ...(sensorNo ? [main] : [])];
}

/** Charts of the values that a water sensor measured in a period. Reloads when `device` changes. */
@Component({
  selector: 'app-value-curves',
  templateUrl: 'value-curves.component.html',
  styleUrl: 'value-curves.component.scss',
  standalone: false,
})
export class ValueCurvesComponent implements OnChanges {
  @Input({ required: true }) device!: DeviceView;
  curves: Curve[] = [];
  /** Sensors whose last value was out of range. Their titles stay red until the user leaves the screen. */
  readonly faults = new Set<number>();
  dateType: 1 | 2 | 3 = 1;
  /** Selected days. Undefined for today, a month or a year. */
  days?: EventPeriod;
  monthDate = today().slice(0, 7);
  yearDate = today().slice(0, 4);

  readonly firstPeriod = inject(MonitoredDevices).kind.devices.firstPeriod;
  private loads = new Subscription();
  private readonly service = inject(WatergageService);
  private readonly calendar = inject(RangeCalendarService);
  private readonly wheels = inject(WheelService);

  constructor() {
    inject(DestroyRef).onDestroy(() => this.loads.unsubscribe());
  }

  private get row(): WaterDevice {
    return this.device.row as WaterDevice;
  }

  get period(): string {
    if (this.dateType !== 1) return this.dateType === 2 ? this.monthDate : this.yearDate;
    const { createTime, endTime } = this.days ?? periodOf(today());
    return endTime === createTime ? createTime : `${createTime}-${endTime}`;
  }

  ngOnChanges(): void {
    const drawn = this.curves;
    this.curves = curvesOf(this.row).map((curve) => ({
      ...curve,
      option: drawn.find(({ terminal }) => terminal === curve.terminal)?.option,
    }));
    this.loadChartData();
  }

  setDateType(dateType: 1 | 2 | 3): void {
    this.dateType = dateType;
    if (dateType !== 1) this.days = undefined;
    this.reload();
  }

  openCalendar(): Promise<void> {
    return this.dateType === 1 ? this.pickDays() : this.pickLongPeriod();
  }

  private async pickDays(): Promise<void> {
    const days = await this.calendar.pickPeriod(this.days);
    if (!days) return;
    this.days = days;
    this.reload();
  }

  private async pickLongPeriod(): Promise<void> {
    const isMonth = this.dateType === 2;
    const picked = await this.wheels.pickDate({
      format: isMonth ? 'YYYY-MM' : 'YYYY',
      value: this.period,
      max: today(),
    });
    if (!picked) return;
    if (isMonth) this.monthDate = picked;
    else this.yearDate = picked;
    this.reload();
  }

  /** Reloads the charts after the period was changed. Clears them first, because they belong to the previous period. */
  reload(): void {
    for (const curve of this.curves) curve.option = undefined;
    this.loadChartData();
  }

  /** Loads the charts. Cancels the requests for the previous period. */
  private loadChartData(): void {
    this.loads.unsubscribe();
    this.loads = new Subscription();
    for (const curve of this.curves) {
      curve.hasFailed = false;
      const query = { deviceId: this.device.deviceId, terminal: curve.terminal, ...this.buildDateParam() };
      this.loads.add(this.service.loadDetailChartData(query).subscribe((points) => this.draw(curve, points)));
    }
  }

  private buildDateParam() {
    const { dateType, days } = this;
    if (days && days.createTime !== today()) return days;
    // 0 is today by the backend's clock.
    return { dateType, dateIndex: dateType === 1 ? 0 : this.period };
  }

  private draw(curve: Curve, points: CurvePoint[]): void {
    curve.hasFailed = isMissing(points);
    if (curve.hasFailed) return void (curve.option = undefined);
    const last = points.at(-1)?.presentValue;
    if (last && levelOf(last, ...curve.limits)) this.faults.add(curve.terminal);
    curve.option = valueCurveOption({
      name: '水压',
      unit: this.row.unit,
      points: points.map(({ timeDesc, presentValue }) => ({ label: timeDesc ?? '', value: fromHundredths(presentValue) })),
      limits: curve.limits.map(fromHundredths),
    });
  }
}
