import { Pipe, PipeTransform } from '@angular/core';

const size = 50;

/**
 * Cuts a long list into blocks. Where each is a box of its own, a row that comes into view makes the browser lay out its
 * block anew, not thousands of rows.
 */
@Pipe({ name: 'blocks', standalone: false })
export class BlocksPipe implements PipeTransform {
  transform<T>(rows: readonly T[]): T[][] {
    return Array.from({ length: Math.ceil(rows.length / size) }, (_, index) => rows.slice(index * size, (index + 1) * size));
  }
}
