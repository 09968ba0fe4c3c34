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

/** Of one end of a gauge. */
interface Curve {
  /** 1 the only end, or the supply's; 2 the system's. */
  terminal: 1 | 2;
  title: string;
  /** In hundredths. */
  limits: [min?: number, max?: number];
  option?: ChartOption;
  /** Its values could not be had. */
  isLost?: boolean;
}

const titles: Record<number, string> = {
  [DeviceType.bothWaterGage]: '供水端压力值曲线图',
  [DeviceType.waterTank]: '液位值曲线图',
  [DeviceType.hydrant]: '',
};

/** The ends of a gauge that have a sensor, the system's first. */
function curvesOf({ deviceType, sensorNo, sensorNo2, ...device }: WaterDevice): Curve[] {
  const { minValue, maxValue, minValue2, maxValue2 } = device;
  const system: Curve = { terminal: 2, title: '系统端压力值曲线图', limits: [minValue2, maxValue2] };
  const main: Curve = { terminal: 1, title: titles[deviceType] ?? '压力值曲线图', limits: [minValue, maxValue] };
  return [...(deviceType === DeviceType.bothWaterGage && sensorNo2 ? [system] : []), ...(sensorNo ? [main] : [])];
}

/** What the sensors of a gauge that the water service keeps measured through some days, a month or a year. Another `device` loads anew. */
@Component({
  selector: 'app-value-curves',
  templateUrl: 'value-curves.component.html',
  styleUrl: 'value-curves.component.scss',
  standalone: false,
})
export class ValueCurvesComponent implements OnChanges {
  @Input({ required: true }) device!: DeviceView;
  curves: Curve[] = [];
  /** The ends that were out of range at a period's end: their titles stay red until the screen is left. */
  readonly faults = new Set<number>();
  dateType: 1 | 2 | 3 = 1;
  /** Absent once another kind of period was chosen. */
  days?: EventPeriod = periodOf(today());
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
    this.drawAnew();
  }

  openCalendar(): Promise<void> {
    return this.dateType === 1 ? this.pickDays() : this.pickLongPeriod();
  }

  private async pickDays(): Promise<void> {
    const days = await this.calendar.pickPeriod(this.days);
    if (!days) return;
    this.days = days;
    this.drawAnew();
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
    this.drawAnew();
  }

  /** For another period: nothing of the former one stays under its name. */
  drawAnew(): void {
    for (const curve of this.curves) curve.option = undefined;
    this.loadChartData();
  }

  /** Replies for a period that is not shown any more are dropped. */
  private loadChartData(): void {
    this.loads.unsubscribe();
    this.loads = new Subscription();
    for (const curve of this.curves) {
      curve.isLost = false;
      const query = { deviceId: this.device.deviceId, terminal: curve.terminal, ...this.buildDateParam() };
      this.loads.add(this.service.loadDetailChartData(query).subscribe((points) => this.draw(curve, points)));
    }
  }

  private buildDateParam() {
    const { dateType } = this;
    return this.days ?? { dateType, dateIndex: dateType === 1 ? 0 : this.period };
  }

  private draw(curve: Curve, points: CurvePoint[]): void {
    curve.isLost = isMissing(points);
    if (curve.isLost) return void (curve.option = undefined);
    const last = points.at(-1)?.presentValue;
    if (last && levelOf(last, ...curve.limits)) this.faults.add(curve.terminal);
    curve.option = valueCurveOption({
      name: '水压',
      unit: this.row.unit,
      points: points.map(({ timeDesc, presentValue }) => ({ label: timeDesc, value: fromHundredths(presentValue) })),
      limits: curve.limits.map(fromHundredths),
    });
  }
}
