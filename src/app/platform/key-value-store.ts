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
  async set(key: string, value: unknown): Promise<void> {
    const transaction = (await this.open()).transaction('values', 'readwrite');
    await Promise.all([transaction.store.put(value, key), transaction.done]);
  }

  async remove(key: string): Promise<void> {
    await (await this.open()).delete('values', key);
  }

  async keys(): Promise<string[]> {
    return (await this.open()).getAllKeys('values');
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
