/*
 * Turns a camera event code into something to display by looking it up in the table that the mode
 * selects. The event, color and avatar tables use the same six codes, so a new code needs an entry
 * in each.
 */
import { Pipe, PipeTransform } from '@angular/core';
import { Code, Texts, textOf } from './code';

const texts: Record<'event' | 'color' | 'avatar' | 'recoverStatus', Texts> = {
  event: { 1: '烟雾预警', 2: '烟雾', 4: '火焰预警', 8: '火焰', 16: '遮挡', 32: '故障' },
  color: { 1: '#ffa96a', 2: '#ff7100', 4: '#ff5d5e', 8: '#ff0102', 16: '#51bafc', 32: '#ffba01' },
  avatar: {
    1: 'assets/img/eye/4.png',
    2: 'assets/img/eye/3.png',
    4: 'assets/img/eye/2.png',
    8: 'assets/img/eye/1.png',
    16: 'assets/img/eye/5.png',
    32: 'assets/img/eye/6.png',
  },
  recoverStatus: { 0: '未恢复', 1: '已恢复' },
};

/** Returns the name, colour or picture of a camera event, or whether the event is over. */
@Pipe({ name: 'fireEye', standalone: false })
export class FireEyePipe implements PipeTransform {
  transform(code: Code, mode: keyof typeof texts): string {
    // Codes are matched as a whole: 8 finds an entry, but 3 is not split into 1 and 2 and gives an
    // empty string.
    return textOf(texts[mode] ?? {}, code) ?? '';
  }
}
