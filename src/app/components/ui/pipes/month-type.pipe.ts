import { Pipe, PipeTransform } from '@angular/core';
import { Code } from './code';

/** Whether a monthly task is finished: completed (2) or expired (3). */
@Pipe({ name: 'monthType', standalone: false })
export class MonthTypePipe implements PipeTransform {
  transform(code: Code): string {
    return Number(code) === 2 || Number(code) === 3 ? '已完成' : '未完成';
  }
}
