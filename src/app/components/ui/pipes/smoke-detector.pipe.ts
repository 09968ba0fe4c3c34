/*
 * Turns a smoke detector's event code into display text, where a recover status of 1 overrides the
 * event's own text.
 */
import { Pipe, PipeTransform } from '@angular/core';
import { Code, Texts, textOf } from './code';

const offline = 21;
const eventTypes: Texts = { 1: '报警', [offline]: '离线', 4: '电量低', 5: '故障' };

export function smokeDetectorText(eventType: Code, recoverStatus?: Code): string {
  // After recovery, event 21 gives '离线 已恢复', and other events give '正常'.
  if (Number(recoverStatus) === 1) return Number(eventType) === offline ? '离线 已恢复' : '正常';
  return textOf(eventTypes, eventType) ?? '';
}

@Pipe({ name: 'smokeDetector', standalone: false })
export class SmokeDetectorPipe implements PipeTransform {
  readonly transform = smokeDetectorText;
}
