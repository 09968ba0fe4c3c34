import { Observable, firstValueFrom } from 'rxjs';
import { readAllPages } from '@app/services/request/all-pages';
import { Missing, PageReply, Paging, isMissing } from '@app/services/request/readers';

interface Identified {
  id: number;
}

/** The rows that the user has selected, by `id`. The selection is kept when the list is searched, filtered or reloaded. */
export class Selection<T extends Identified> {
  private readonly chosen = new Map<number, T>();

  get size(): number {
    return this.chosen.size;
  }

  /** In the order of selection. */
  get ids(): number[] {
    return [...this.chosen.keys()];
  }

  get rows(): T[] {
    return [...this.chosen.values()];
  }

  has({ id }: Identified): boolean {
    return this.chosen.has(id);
  }

  hasAll(rows: readonly T[]): boolean {
    return rows.length > 0 && rows.every((row) => this.has(row));
  }

  /** Returns how many selected rows are not in `rows`. */
  countOutside(rows: readonly T[]): number {
    return this.size && this.size - rows.filter((row) => this.has(row)).length;
  }

  toggle(row: T, isChosen = !this.has(row)): void {
    if (isChosen) this.chosen.set(row.id, row);
    else this.chosen.delete(row.id);
  }

  add(rows: readonly T[]): void {
    for (const row of rows) this.toggle(row, true);
  }

  /** Selects all rows, or deselects them if all are selected. */
  toggleAll(rows: readonly T[]): void {
    const isChosen = !this.hasAll(rows);
    for (const row of rows) this.toggle(row, isChosen);
  }

  /** Replaces selected rows with their newly loaded data. */
  renew(rows: readonly T[]): void {
    this.add(rows.filter((row) => this.has(row)));
  }

  /** Deselects rows that no longer exist in the backend. Resolves to true if none of `ids` is left there. */
  async deselectDeleted(read: (page: Paging) => Observable<PageReply<Identified>>, ids = this.ids): Promise<boolean | Missing> {
    if (!ids.length) return true;
    const rows = await firstValueFrom(readAllPages((pageIndex) => read({ pageIndex, pageSize: 1000 })));
    if (isMissing(rows)) return rows;
    const left = new Set(rows.map(({ id }) => id));
    for (const id of this.ids) if (!left.has(id)) this.chosen.delete(id);
    return !ids.some((id) => left.has(id));
  }

  clear(): void {
    this.chosen.clear();
  }
}
