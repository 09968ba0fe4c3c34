import { Pipe, PipeTransform } from '@angular/core';

/** Few enough to be drawn at once; with fewer, a list has so many parts that moving them takes longer. */
const size = 8;

/** Cuts a list that may grow to thousands of rows into blocks, each for an `app-list-part` of its own. */
@Pipe({ name: 'blocks', standalone: false })
export class BlocksPipe implements PipeTransform {
  transform<T>(rows: readonly T[]): T[][] {
    return Array.from({ length: Math.ceil(rows.length / size) }, (_, index) => rows.slice(index * size, (index + 1) * size));
  }
}
