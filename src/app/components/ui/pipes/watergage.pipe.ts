import { Pipe, PipeTransform } from '@angular/core';
import { fromHundredths } from '@app/services/hundredths';
import { Code, Texts, textOf } from './code';

const eventTypes: Texts = { 1: '超高', 2: '信号弱', 3: '电量低', 4: '离线', 5: '漏水' };
const eventClasses: Texts = { 1: '正常', 3: '超低', 4: '水浸漏水' };
const monitorStatus: Texts = { 1: '正常', 2: '超高', 3: '超低' };
const leakMonitorStatus: Texts = { 1: '正常', 2: '漏水', 3: '取水', 4: '漏水传感器故障' };

export type WatergageMode = 'value' | 'monitorStatus' | 'leakMonitorStatus' | 'eventType';

/** Returns the text for a value or status of a water sensor. `extra` is the unit of a value, or the class of an event. */
export function watergageText(value: Code, mode: WatergageMode, extra: Code = ''): string {
  switch (mode) {
    case 'value':
      return fromHundredths(value) === undefined ? '/' : `${fromHundredths(value)}${extra ?? ''}`;
    case 'monitorStatus':
      return textOf(monitorStatus, value) ?? '';
    case 'leakMonitorStatus':
      return textOf(leakMonitorStatus, value) ?? '';
    case 'eventType':
      return Number(extra) === 2 ? (textOf(eventTypes, value) ?? '') : (textOf(eventClasses, extra) ?? '/');
    default:
      return '';
  }
}

@Pipe({ name: 'watergage', standalone: false })
export class WatergagePipe implements PipeTransform {
  readonly transform = watergageText;
}
