/*
 * Rebuilds the display lines of a water event for hydrants from those of WaterEvents, and picks
 * the colour by fault type.
 */
import { Injectable } from '@angular/core';
import { hydrant } from '@app/kinds/hydrant';
import { WaterAlarmEvent } from '@app/services/watergage.service';
import { EventLine } from './alarm-events';
import { WaterEvents } from './water-events';

@Injectable({ providedIn: 'root' })
export class HydrantEvents extends WaterEvents {
  constructor() {
    super(hydrant);
  }

  override describe(event: WaterAlarmEvent): EventLine[] {
    const { pointName = '', qrNo = '', faultEventTypeDesc } = event;
    // The lines are taken by position, so this depends on their order in WaterEvents.describe.
    const [time, { end, isSettled }, point, sensor, place] = super.describe(event);
    return [
      time,
      { text: `巡查点名称: ${pointName}`, end, isSettled },
      { ...point, end: faultEventTypeDesc || '/' },
      { icon: 'qrno', text: `设备ID:${qrNo}` },
      sensor,
      place,
    ];
  }

  /** Converts the name of the event to the name of its type, which has a colour. */
  protected override colorOf(event: WaterAlarmEvent): string {
    const { faultEventTypeDesc: name = '' } = event;
    // '水压故障' becomes '故障' and '撞击报警' becomes '撞击损坏'; other names pass unchanged. The suffix is
    // tested first, so it wins over the prefix.
    const type = name.endsWith('故障') ? '故障' : name.startsWith('撞击') ? '撞击损坏' : name;
    return super.colorOf({ ...event, eventTypeDesc: type });
  }
}
