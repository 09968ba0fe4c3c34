/** The number of the row at the top of the view, for rows that follow each other every `itemHeight` pixels. */
export function estimateRow(top: number, itemHeight: number): number {
  return itemHeight ? Math.ceil(top / itemHeight) : 0;
}

/** The same for rows of any heights: how many of them begin above the view's upper edge. */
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
