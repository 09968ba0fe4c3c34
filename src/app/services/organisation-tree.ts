/**
 * Turns a flat list of rows into a tree by matching each `parentId` with an `id`. Both exported
 * functions use `buildTree` and differ only in how they order the children of a row. The given
 * rows are changed: their `children` are set in place.
 */
export interface OrganisationRow<T> {
  id?: number;
  parentId?: number;
  children?: T[];
  child?: unknown;
}

/** Builds a tree from rows with a `parentId`, and returns the top rows. */
export function mapPerson<T extends OrganisationRow<T>>(rows: T[]): T[] {
  return buildTree(rows, (children) => children);
}

/** Like `mapPerson`, but lists people before the groups on the same level. */
export function mapPersonUnshift<T extends OrganisationRow<T>>(rows: T[]): T[] {
  return buildTree(rows, (children) => children.reduce<T[]>(shiftChild, []));
}

function shiftChild<T extends OrganisationRow<T>>(children: T[], row: T): T[] {
  // Each row without `child` goes to the very front, which reverses such rows: 2, 3 with `child`,
  // 4 becomes 4, 2, 3.
  return row.child === undefined ? [row, ...children] : [...children, row];
}

function buildTree<T extends OrganisationRow<T>>(rows: T[], order: (children: T[]) => T[]): T[] {
  const groups = new Map<number, T[]>();
  for (const row of rows) {
    if (row.parentId === undefined || row.parentId === null) continue;
    const group = groups.get(row.parentId);
    if (group) group.push(row);
    else groups.set(row.parentId, [row]);
  }
  const ids = new Set<number | undefined>();
  for (const row of rows) {
    ids.add(row.id);
    const children = row.id === undefined ? undefined : groups.get(row.id);
    if (children) row.children = order(children);
  }
  // A row whose parent is not in the list becomes a top row instead of getting lost.
  return rows.filter((row) => row.parentId === undefined || row.parentId === null || !ids.has(row.parentId));
}
