/** Sorts the keys of objects, and replaces null by '', because both are values of an empty number input. */
function normalise(_name: string, value: unknown): unknown {
  if (value === null) return '';
  return typeof value === 'object' && !Array.isArray(value) ? Object.fromEntries(Object.entries(value).sort()) : value;
}

const textOf = (value: unknown): string | undefined => JSON.stringify(value, normalise);

export const isEqual = (one: unknown, other: unknown): boolean => one === other || textOf(one) === textOf(other);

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

type Rows = Map<string, unknown>;

/**
 * Gives each row a key. Rows are identified by their id, people by their user id, texts and new rows by their whole
 * content. Equal rows are numbered, so that none of them gets lost.
 */
function keyed(rows: unknown[]): Rows {
  const counts = new Map<string, number>();
  const keyOf = (row: unknown) => {
    const { id, userId } = (row ?? {}) as { id?: unknown; userId?: unknown };
    const identity = String(id || userId || textOf(row));
    const count = (counts.get(identity) ?? 0) + 1;
    counts.set(identity, count);
    return `${count} ${identity}`;
  };
  return new Map(rows.map((row) => [keyOf(row), row]));
}

function mergeRows(before: unknown[], written: unknown[], stored: unknown[]): unknown[] {
  const [known, mine, theirs] = [before, written, stored].map(keyed);
  const mergeRow = (key: string): unknown[] => {
    const [was, own, other] = [known, mine, theirs].map((rows) => rows.get(key) as object | undefined);
    if (!known.has(key)) return [other ?? own];
    if (!own) return [];
    // A row that the user has changed stays, even if it was removed from the stored list.
    if (!other) return isEqual(was, own) ? [] : [own];
    return [typeof other === 'object' ? mergeChanges(was!, own, other) : other];
  };
  const common = (one: Rows, other: Rows) => [...one.keys()].filter((key) => other.has(key));
  const isReordered = !isEqual(common(known, mine), common(mine, known));
  return (isReordered ? joinKeys(mine, theirs) : joinKeys(theirs, mine)).flatMap(mergeRow);
}

/** Returns the keys in the order of the first list. Keys that only the other list has follow the same row as there. */
function joinKeys(ordered: Rows, others: Rows): string[] {
  const first: string[] = [];
  const groups = new Map([...ordered.keys()].map((key) => [key, [key]]));
  let group = first;
  for (const key of others.keys()) {
    group = groups.get(key) ?? group;
    if (!ordered.has(key)) group.push(key);
  }
  return [first, ...groups.values()].flat();
}
