import { Injectable } from '@angular/core';
import { DBSchema, IDBPDatabase, openDB } from 'idb';

interface Schema extends DBSchema {
  values: { key: string; value: unknown };
}

/** JSON values of any size, kept on the phone. */
@Injectable({ providedIn: 'root' })
export class KeyValueStore {
  private database?: Promise<IDBPDatabase<Schema>>;

  async get<T>(key: string): Promise<T | undefined> {
    return (await this.open()).get('values', key) as Promise<T | undefined>;
  }

  /** Done once the value is on the disk; fails when there is no room, and the former value stays. */
  set(key: string, value: unknown): Promise<void> {
    return this.write({ [key]: value });
  }

  remove(key: string): Promise<void> {
    return this.write({ [key]: undefined });
  }

  /** Changes several values together, or none when one fails; a key whose value is undefined goes. */
  async write(values: Record<string, unknown>): Promise<void> {
    if (!Object.keys(values).length) return;
    const transaction = (await this.open()).transaction('values', 'readwrite', { durability: 'strict' });
    const changes = Object.entries(values).map(([key, value]) =>
      value === undefined ? transaction.store.delete(key) : transaction.store.put(value, key),
    );
    // An app that is being closed would not come to that by itself.
    transaction.commit();
    await Promise.all([...changes, transaction.done]);
  }

  /** All values whose keys begin so, in the order of their keys. */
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
      // Phones end the connection of an app that slept: the next call opens it anew.
      terminated: forget,
    }).catch((error: unknown) => {
      forget();
      throw error;
    });
    return this.database;
  }
}
