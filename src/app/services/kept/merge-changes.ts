/** Sorts the keys of objects, and replaces null by '', because both are values of an empty number input. */
function normalise(_name: string, value: unknown): unknown {
  if (value === null) return '';
  return typeof value === 'object' && !Array.isArray(value) ? Object.fromEntries(Object.entries(value).sort()) : value;
}

export const isEqual = (one: unknown, other: unknown): boolean =>
  one === other || JSON.stringify(one, normalise) === JSON.stringify(other, normalise);

/** Identifies a row by its id, and a person by the user id. Texts and new rows are identified by their whole content. */
function identityOf(row: unknown): string {
  const { id, userId } = (row ?? {}) as { id?: unknown; userId?: unknown };
  return String(id || userId || JSON.stringify(row));
}

/**
 * Returns the stored value with the changes that the user has made since it was `before`. Lists are merged row by row;
 * any other changed field replaces the stored one.
 */
export function mergeChanges<T extends object>(before: T, written: T, stored: T): T {
  const merged = { ...stored };
  for (const field of Object.keys(written) as (keyof T)[])
    merged[field] = mergeField(before[field], written[field], stored[field]);
  return merged;
}

function mergeField<V>(before: V, written: V, stored: V): V {
  if (isEqual(before, written)) return stored;
  if (Array.isArray(before) && Array.isArray(written) && Array.isArray(stored)) return mergeRows(before, written, stored) as V;
  return written;
}

function mergeRows(before: unknown[], written: unknown[], stored: unknown[]): unknown[] {
  if (isEqual(before, stored)) return written;
  const byIdentity = (rows: unknown[]) => new Map(rows.map((row) => [identityOf(row), row]));
  const [known, mine, theirs] = [before, written, stored].map(byIdentity);
  const isRemoved = (identity: string) => known.has(identity) && !mine.has(identity);
  const mergeRow = (identity: string, row: unknown) => {
    const rows = [known.get(identity), mine.get(identity), row];
    return rows.every((one) => one && typeof one === 'object') ? mergeChanges(...(rows as [object, object, object])) : row;
  };
  return [
    ...[...theirs].filter(([identity]) => !isRemoved(identity)).map(([identity, row]) => mergeRow(identity, row)),
    ...[...mine].filter(([identity]) => !known.has(identity) && !theirs.has(identity)).map(([, row]) => row),
  ];
}
