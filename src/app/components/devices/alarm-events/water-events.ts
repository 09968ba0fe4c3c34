/*
 * Gives the kinds served by WatergageService one shared way to load and describe their events. The
 * kind passed to the constructor decides the filter that find and count add to their requests, and
 * the device types in countCauses. The lines are built in describe, which takes the sensor text
 * and the reading from sensorOf and readingOf. Subclasses adjust these methods, the query or the
 * colour where their kind differs.
 */
import { Injectable, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { filteredKinds } from '@app/components/devices/device-filter/device-filter';
import { DeviceKind, eventColors } from '@app/kinds/device-kind';
import { immersion } from '@app/kinds/immersion';
import { waterGauge } from '@app/kinds/water-gauge';
import { EventPeriod, EventQuery, ExceptionTypeCount } from '@app/services/alarm-event';
import { PageReply, Paging } from '@app/services/request/readers';
import { DeviceType } from '@app/services/system.service';
import { WaterAlarmEvent, WatergageService } from '@app/services/watergage.service';
import { AlarmEvents, EventCounts, EventLine, floorInList } from './alarm-events';

/** Label of the value by `eventType`. Other events have no value. */
const valueLabels: Record<number, string | undefined> = { 1: '压力：', 2: '', 3: '电量：' };

/** Events of the kinds that share the water service of the backend. */
export abstract class WaterEvents extends AlarmEvents<WaterAlarmEvent> {
  protected readonly service = inject(WatergageService);

  constructor(readonly kind: DeviceKind) {
    super();
  }

  find(query: EventQuery & Paging): Observable<PageReply<WaterAlarmEvent>> {
    // The query is spread last, so its fields win over filtered places of the same name.
    return this.service.getAlarmEvents({ ...filteredKinds(this.kind).places, ...query });
  }

  count(period: EventPeriod): Observable<EventCounts | undefined> {
    return this.service.loadEventCount({ ...period, ...filteredKinds(this.kind).devices });
  }

  countCauses(period: EventPeriod): Observable<ExceptionTypeCount[][]> {
    // Causes are counted for all device types of the kind, whatever devices the filter selects.
    return this.service.loadEventFaultCount({ ...period, deviceTypes: this.kind.deviceTypes });
  }

  /**
   * HydrantEvents takes these five lines apart by position, so their order and number must stay in
   * step with it.
   */
  describe(event: WaterAlarmEvent): EventLine[] {
    const { deviceSysName = '', qrNo, pointQrNo = '', buildingNameDesc, buildingFloorNameDesc, pointLocation } = event;
    return [
      this.timeLine({ ...event, createTime: event.createTimeDesc || event.createTime }),
      { text: deviceSysName, note: qrNo, ...this.handledAtEnd(event) },
      { icon: 'qrno', text: `巡查点ID:${pointQrNo}`, ...this.typeAtEnd(event) },
      { icon: 'sensor', text: this.sensorOf(event), end: this.readingOf(event) },
      { icon: 'position', text: [buildingNameDesc, buildingFloorNameDesc, pointLocation].filter(Boolean).join('') },
    ];
  }

  protected sensorOf({ sensorNo = '' }: WaterAlarmEvent): string {
    return `传感器ID:${sensorNo}`;
  }

  protected readingOf({ eventType, presentValueDesc = '' }: WaterAlarmEvent, pressure = valueLabels[1]): string {
    // An empty label is valid and shows the value alone, while undefined means no reading. For the
    // value '20', type 3 gives '电量：20', type 2 gives '20', and type 4 or no type gives an empty
    // text.
    const label = eventType === 1 ? pressure : valueLabels[eventType ?? 0];
    return label === undefined ? '' : label + presentValueDesc;
  }
}

@Injectable({ providedIn: 'root' })
export class GaugeEvents extends WaterEvents {
  constructor() {
    super(waterGauge);
  }

  protected override sensorOf(event: WaterAlarmEvent): string {
    return this.endOf(event) + super.sensorOf(event);
  }

  protected override readingOf(event: WaterAlarmEvent): string {
    const isTank = event.deviceType === DeviceType.waterTank;
    // The label applies to type 1 alone: '液位：' for a tank, '系统端：' or '供水端：' for a gauge with a
    // known side, otherwise '压力：'.
    return super.readingOf(event, isTank ? '液位：' : `${this.endOf(event) || '压力'}：`);
  }

  protected override colorOf(event: WaterAlarmEvent): string {
    // Types 3 and 4 keep their own colour even when the device status is 3.
    const isTooLow = event.deviceStatus === 3 && event.eventType !== 3 && event.eventType !== 4;
    // The copy named '超低' serves for the colour only; the event that is displayed keeps its own
    // type.
    return super.colorOf(isTooLow ? { ...event, eventType: undefined, eventTypeDesc: '超低' } : event);
  }

  private endOf({ deviceType, waterTerminalId }: WaterAlarmEvent): string {
    // The loose comparison covers null and undefined but lets 0 through, because 0 stands for
    // '供水端' and 1, for example, gives '系统端'.
    if (deviceType !== DeviceType.bothWaterGage || waterTerminalId == null) return '';
    return waterTerminalId ? '系统端' : '供水端';
  }
}

@Injectable({ providedIn: 'root' })
export class ImmersionEvents extends WaterEvents {
  constructor() {
    super(immersion);
  }

  override find(query: EventQuery & Paging): Observable<PageReply<WaterAlarmEvent>> {
    // Converted first, so the resulting fields win over the places that super.find adds.
    return super.find(floorInList(query));
  }

  protected override colorOf(event: WaterAlarmEvent): string {
    return event.eventType === 1 ? eventColors.low : super.colorOf(event);
  }
}
