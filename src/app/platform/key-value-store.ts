import { Injectable } from '@angular/core';
import { DBSchema, IDBPDatabase, openDB } from 'idb';

interface Schema extends DBSchema {
  values: { key: string; value: unknown };
}

/** Stores JSON values of any size in IndexedDB. */
@Injectable({ providedIn: 'root' })
export class KeyValueStore {
  private database?: Promise<IDBPDatabase<Schema>>;

  async get<T>(key: string): Promise<T | undefined> {
    return (await this.open()).get('values', key) as Promise<T | undefined>;
  }

  /** Resolves when the value is on the disk. Rejects if storage is full, and keeps the previous value. */
  set(key: string, value: unknown): Promise<void> {
    return this.write({ [key]: value });
  }

  remove(key: string): Promise<void> {
    return this.write({ [key]: undefined });
  }

  /** Writes all values in one transaction. Undefined deletes a key. */
  async write(values: Record<string, unknown>): Promise<void> {
    if (!Object.keys(values).length) return;
    const transaction = (await this.open()).transaction('values', 'readwrite', { durability: 'strict' });
    const changes = Object.entries(values).map(([key, value]) =>
      value === undefined ? transaction.store.delete(key) : transaction.store.put(value, key),
    );
    // Without an explicit commit, the transaction could be lost when the app is closed.
    transaction.commit();
    await Promise.all([...changes, transaction.done]);
  }

  /** All values whose keys start with `beginning`, in the order of the keys. */
  async find<T>(beginning: string): Promise<Map<string, T>> {
    const { store } = (await this.open()).transaction('values');
    const range = IDBKeyRange.bound(beginning, `${beginning}\uffff`);
    const [keys, values] = await Promise.all([store.getAllKeys(range), store.getAll(range)]);
    return new Map(keys.map((key, index) => [key, values[index] as T]));
  }

  private open(): Promise<IDBPDatabase<Schema>> {
    const forget = () => (this.database = undefined);
    this.database ??= openDB<Schema>('qorvane-values', 1, {
      upgrade: (database) => void database.createObjectStore('values'),
      // Phones close the connection of a suspended app; the next call opens a new one.
      terminated: forget,
    }).catch((error: unknown) => {
      forget();
      throw error;
    });
    return this.database;
  }
}
