import { Injectable, NgZone, inject } from '@angular/core';
import { DBSchema, IDBPDatabase, IDBPObjectStore, IndexNames, StoreNames, openDB } from 'idb';
import { SignedInState } from '@app/services/session/signed-in-state';
import { CheckItemTemplate, CheckPointRecord, Task, TaskCheckPoint, TaskDevice } from '@app/services/task';

/** `taskId` contains the ids of all work orders with this check point. */
export type StoredCheckPoint = TaskCheckPoint & { taskId: number[] };
export type StoredDevice = TaskDevice & { deviceCount: number; deviceId: number };

interface Records extends DBSchema {
  tasks: { key: number; value: Task };
  checkPoints: { key: number; value: StoredCheckPoint; indexes: { qrNo: string; taskId: number; checkPointId: number } };
  devices: { key: number; value: StoredDevice; indexes: { checkPointId: number } };
  checkItems: { key: number; value: CheckItemTemplate; indexes: { deviceTypeId: number } };
  /** Earlier versions stored unsent check records here. */
  prepareSubmissions: { key: number; value: CheckPointRecord; indexes: { qrNo: string; taskId: number; checkPointId: number } };
}

type Store = StoreNames<Records>;
export type Copy<S extends Store> = Records[S]['value'];
type Key<S extends Store> = Records[S]['key'];
type Database = IDBPDatabase<Records>;
type Target<S extends Store> = IDBPObjectStore<Records, [S], S, 'readwrite'>;
type Join<S extends Store> = (record: Copy<S>, stored: Copy<S>) => Copy<S>;

/** So small that writing a batch does not block the screen. */
const batchSize = 20;

const indexes: Record<Store, string[]> = {
  tasks: [],
  checkPoints: ['qrNo', 'taskId', 'checkPointId'],
  devices: ['checkPointId'],
  checkItems: ['deviceTypeId'],
  prepareSubmissions: ['qrNo', 'taskId', 'checkPointId'],
};

/**
 * Copies of the current user's work orders, which the app makes automatically for offline use. Work orders that the
 * user has downloaded are in the `DownloadStore`.
 */
@Injectable({ providedIn: 'root' })
export class StorageService {
  private readonly state = inject(SignedInState);
  private readonly zone = inject(NgZone);
  /** The databases by user id. They stay open, because the app may still be writing when a user logs out. */
  private readonly databases = new Map<number, Promise<Database>>();

  /**
   * Writes many records in batches, without triggering change detection. `join` merges a new record with the stored
   * one.
   */
  updateAll<S extends Store>(store: S, records: Copy<S>[], join?: Join<S>): Promise<void> {
    return this.writeAll(store, records, (target, record) => put(target, record, join));
  }

  removeAll<S extends Store>(store: S, keys: Key<S>[]): Promise<void> {
    return this.writeAll(store, keys, (target, key) => target.delete(key));
  }

  deleteAll(store: Store): Promise<void> {
    return this.write(store, (records) => records.clear());
  }

  async read<S extends Store>(store: S, key: Key<S>): Promise<Copy<S>> {
    const record = await (await this.open()).get(store, key);
    if (!record) throw new Error('未获得数据记录');
    return record;
  }

  async readByIndex<S extends Store>(store: S, value: number | string, indexName: IndexNames<Records, S>): Promise<Copy<S>[]> {
    return (await this.open()).getAllFromIndex(store, indexName, IDBKeyRange.only(value));
  }

  async readAll<S extends Store>(store: S): Promise<Copy<S>[]> {
    return (await this.open()).getAll(store);
  }

  private async writeAll<S extends Store, T>(store: S, items: T[], change: (records: Target<S>, item: T) => Promise<unknown>) {
    const userId = this.state.user.id;
    for (let start = 0; start < items.length; start += batchSize) {
      const batch = items.slice(start, start + batchSize);
      const changeBatch = (records: Target<S>) => Promise.all(batch.map((item) => change(records, item)));
      await this.zone.runOutsideAngular(() => this.write(store, changeBatch, userId));
    }
  }

  private async write<S extends Store>(
    store: S,
    change: (records: Target<S>) => Promise<unknown>,
    userId?: number,
  ): Promise<void> {
    const transaction = (await this.open(userId)).transaction(store, 'readwrite', { durability: 'relaxed' });
    await Promise.all([change(transaction.store), transaction.done]);
  }

  private async open(userId = this.state.user.id): Promise<Database> {
    if (!userId) throw new Error('Nobody is signed in');
    const opened = this.databases.get(userId);
    if (opened) return opened;
    const forget = () => this.databases.delete(userId);
    // If the phone closes the connection during sleep, the next call opens it again. Without a version number, an
    // existing database is not changed.
    const database = openDB<Records>(`task${userId}`, undefined, { upgrade: createStores, terminated: forget });
    this.databases.set(userId, database);
    database.catch(forget);
    return database;
  }
}

async function put<S extends Store>(target: Target<S>, record: Copy<S>, join?: Join<S>): Promise<void> {
  const stored = join && (await target.get(record.id));
  await target.put(stored ? join(record, stored) : record);
}

function createStores(database: Database): void {
  for (const [name, fields] of Object.entries(indexes)) {
    const store = (database as unknown as IDBPDatabase).createObjectStore(name, { keyPath: 'id' });
    for (const field of fields) store.createIndex(field, field);
  }
}
