/** Returns how many rows are above the scroll position `top`, if all rows have the same height. */
export function estimateRow(top: number, itemHeight: number): number {
  return itemHeight ? Math.ceil(top / itemHeight) : 0;
}

/** Returns how many rows begin above `edge`, if rows have different heights. */
export function countRowsAbove(rows: ArrayLike<{ getBoundingClientRect: () => { top: number } }>, edge: number): number {
  let low = 0;
  let high = rows.length;
  while (low < high) {
    const middle = (low + high) >> 1;
    if (rows[middle].getBoundingClientRect().top < edge) low = middle + 1;
    else high = middle;
  }
  return low;
}
