export interface Row {
  id: number;
}

/** Values by field; a list matches any of its values. Undefined, '' and [] match all rows. */
export type Filter<T> = { [Field in keyof T]?: unknown };

/**
 * Rows with an ID, with a search by any field. Values are compared as text, because requests contain IDs as numbers or
 * as text.
 */
export class Table<T extends Row> {
  private readonly rows = new Map<number, T>();
  private readonly indexed: (keyof T)[];
  /** Each index is built by the first search that needs it. */
  private readonly indexes = new Map<keyof T, Map<string, Set<T>>>();

  constructor(
    private nextId: number,
    ...indexed: (keyof T)[]
  ) {
    this.indexed = indexed;
  }

  get size(): number {
    return this.rows.size;
  }

  get all(): T[] {
    return [...this.rows.values()];
  }

  get(id: unknown): T | undefined {
    return this.rows.get(Number(id));
  }

  /** Adds a row and assigns an ID if it has none. */
  add(values: Omit<T, 'id'> & Partial<Row>): T {
    const row = { id: values.id ?? this.nextId++, ...values } as T;
    this.rows.set(row.id, row);
    this.index(row);
    return row;
  }

  /** Changes a row without changing its position in lists. */
  change(id: unknown, changes: Partial<Omit<T, 'id'>>): T | undefined {
    const row = this.get(id);
    if (!row) return undefined;
    const moved = [...this.indexes.keys()].filter(
      (field) => field in changes && changes[field as keyof typeof changes] !== row[field],
    );
    this.unindex(row, moved);
    Object.assign(row, changes);
    this.index(row, moved);
    return row;
  }

  remove(ids: readonly unknown[]): void {
    for (const id of ids) {
      const row = this.get(id);
      if (!row) continue;
      this.unindex(row);
      this.rows.delete(row.id);
    }
  }

  where(filter: Filter<T>): T[] {
    const wanted = Object.entries(filter)
      .filter(([, value]) => isWanted(value))
      .map(([field, value]) => [field as keyof T, new Set((Array.isArray(value) ? value : [value]).map(String))] as const);
    const found = this.candidates(wanted);
    return found.filter((row) => wanted.every(([field, values]) => values.has(String(row[field]))));
  }

  private candidates(wanted: (readonly [keyof T, Set<string>])[]): T[] {
    for (const [field, values] of wanted) {
      if (field === 'id') return [...values].flatMap((id) => this.get(id) ?? []);
      const index = this.indexOf(field);
      if (index) return [...values].flatMap((value) => [...(index.get(value) ?? [])]);
    }
    return this.all;
  }

  private indexOf(field: keyof T): Map<string, Set<T>> | undefined {
    if (this.indexed.includes(field) && !this.indexes.has(field)) {
      this.indexes.set(field, new Map());
      for (const row of this.rows.values()) this.index(row, [field]);
    }
    return this.indexes.get(field);
  }

  private index(row: T, fields: Iterable<keyof T> = this.indexes.keys()): void {
    for (const field of fields) {
      const index = this.indexes.get(field)!;
      const value = String(row[field]);
      const rows = index.get(value);
      if (rows) rows.add(row);
      else index.set(value, new Set([row]));
    }
  }

  private unindex(row: T, fields: Iterable<keyof T> = this.indexes.keys()): void {
    for (const field of fields) this.indexes.get(field)!.get(String(row[field]))?.delete(row);
  }
}

function isWanted(value: unknown): boolean {
  return value !== undefined && value !== null && value !== '' && !(Array.isArray(value) && value.length === 0);
}
