import { Pipe, PipeTransform } from '@angular/core';
import { Code, Texts, textOf } from './code';

const texts: Record<'checkPoint' | 'task', Texts> = {
  checkPoint: { 0: '未检', 1: '故障', 2: '正常' },
  task: { 0: '未开始', 1: '执行中', 2: '已过期', 3: '已完成', 4: '待审核' },
};

/** Returns the name of the status of a work order or check point. */
@Pipe({ name: 'status', standalone: false })
export class StatusPipe implements PipeTransform {
  transform(code: Code, kind: keyof typeof texts): string {
    return textOf(texts[kind] ?? {}, code) ?? '';
  }
}
