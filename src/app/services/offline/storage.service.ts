import { Injectable, NgZone, inject } from '@angular/core';
import { DBSchema, IDBPDatabase, IDBPObjectStore, IndexNames, StoreNames, openDB } from 'idb';
import { SignedInState } from '@app/services/session/signed-in-state';
import { CheckItemTemplate, QueuedRecord, Task, TaskCheckPoint, TaskDevice } from '@app/services/task';

/** `taskId` lists every work order that the point was loaded for. */
export type StoredCheckPoint = TaskCheckPoint & { taskId: number[] };
export type StoredDevice = TaskDevice & { deviceCount: number; deviceId: number };

/** A work order and one of its check points. */
export type QueueKey = [taskId: number, checkPointId: number];

export const queueKey = ({ taskId, checkPointId }: QueuedRecord): QueueKey => [taskId, checkPointId];

interface Records extends DBSchema {
  tasks: { key: number; value: Task };
  checkPoints: { key: number; value: StoredCheckPoint; indexes: { qrNo: string; taskId: number; checkPointId: number } };
  devices: { key: number; value: StoredDevice; indexes: { checkPointId: number } };
  checkItems: { key: number; value: CheckItemTemplate; indexes: { deviceTypeId: number } };
  prepareSubmissions: { key: QueueKey; value: QueuedRecord; indexes: { qrNo: string; taskId: number; checkPointId: number } };
}

type Store = StoreNames<Records>;
type Value<S extends Store> = Records[S]['value'];
type Key<S extends Store> = Records[S]['key'];
type Database = IDBPDatabase<Records>;
type Target<S extends Store> = IDBPObjectStore<Records, [S], S, 'readwrite'>;
type Join<S extends Store> = (record: Value<S>, stored: Value<S>) => Value<S>;

/** So few that writing them is not felt on the screen. */
const batchSize = 20;

const version = 2;

const indexes: Record<Store, string[]> = {
  tasks: [],
  checkPoints: ['qrNo', 'taskId', 'checkPointId'],
  devices: ['checkPointId'],
  checkItems: ['deviceTypeId'],
  prepareSubmissions: ['qrNo', 'taskId', 'checkPointId'],
};

/**
 * The signed-in user's own database on the phone: a copy of his work orders for when a request fails, and the check
 * records that wait to be sent (`prepareSubmissions`, one a work order and check point).
 */
@Injectable({ providedIn: 'root' })
export class StorageService {
  private readonly state = inject(SignedInState);
  private readonly zone = inject(NgZone);
  /** By user. They stay open, as work may still go on for the one who has signed out. */
  private readonly databases = new Map<number, Promise<Database>>();

  /** Fails when the record's key is taken. */
  add<S extends Store>(store: S, record: Value<S>): Promise<void> {
    return this.write(store, (records) => records.add(record));
  }

  update<S extends Store>(store: S, record: Value<S>): Promise<void> {
    return this.write(store, (records) => records.put(record));
  }

  /**
   * Writes many records, a batch at a time and without a look at the screens after each. `join` makes a record of the
   * new one and the one that it replaces.
   */
  async updateAll<S extends Exclude<Store, 'prepareSubmissions'>>(store: S, records: Value<S>[], join?: Join<S>): Promise<void> {
    const userId = this.state.user.id;
    for (let start = 0; start < records.length; start += batchSize) {
      const batch = records.slice(start, start + batchSize);
      const putBatch = (target: Target<S>) => Promise.all(batch.map((record) => put(target, record, join)));
      await this.zone.runOutsideAngular(() => this.write(store, putBatch, userId));
    }
  }

  remove<S extends Store>(store: S, key: Key<S>): Promise<void> {
    return this.write(store, (records) => records.delete(key));
  }

  deleteAll(store: Store): Promise<void> {
    return this.write(store, (records) => records.clear());
  }

  async read<S extends Store>(store: S, key: Key<S>): Promise<Value<S>> {
    const record = await (await this.open()).get(store, key);
    if (!record) throw new Error('未获得数据记录');
    return record;
  }

  async readByIndex<S extends Store>(store: S, value: number | string, indexName: IndexNames<Records, S>): Promise<Value<S>[]> {
    return (await this.open()).getAllFromIndex(store, indexName, IDBKeyRange.only(value));
  }

  async readAll<S extends Store>(store: S): Promise<Value<S>[]> {
    return (await this.open()).getAll(store);
  }

  /** The record that follows another in the queue, or the first one. */
  async readNextQueued(record?: QueuedRecord): Promise<QueuedRecord | undefined> {
    const after = record ? queueKey(record) : [-Infinity];
    return (await this.open()).get('prepareSubmissions', IDBKeyRange.lowerBound(after, true));
  }

  /**
   * Puts a record of a user's queue in the place of its former self, or takes it out when there is no next one. Tells
   * whether it was there: the user may have deleted it meanwhile, or inspected the point anew.
   */
  async replaceQueued(former: QueuedRecord, next: QueuedRecord | undefined, userId: number): Promise<boolean> {
    let found = false;
    const replace = async (records: Target<'prepareSubmissions'>) => {
      const stored = await records.get(queueKey(former));
      found = stored?.date === former.date && stored.delivery?.id === former.delivery?.id;
      if (found) await (next ? records.put(next) : records.delete(queueKey(former)));
    };
    await this.write('prepareSubmissions', replace, userId);
    return found;
  }

  private async write<S extends Store>(
    store: S,
    change: (records: Target<S>) => Promise<unknown>,
    userId?: number,
  ): Promise<void> {
    const database = await this.open(userId);
    // What waits to be sent exists nowhere else: it has to be on the disk, whatever happens to the phone.
    const durability = store === 'prepareSubmissions' ? 'strict' : 'relaxed';
    const transaction = database.transaction(store, 'readwrite', { durability });
    await Promise.all([change(transaction.store), transaction.done]);
  }

  private async open(userId = this.state.user.id): Promise<Database> {
    if (!userId) throw new Error('Nobody is signed in');
    const opened = this.databases.get(userId);
    if (opened) return opened;
    const forget = () => this.databases.delete(userId);
    // Phones end the connection of an app that slept: the next call opens it anew.
    const database = openDB<Records>(`task${userId}`, version, { upgrade, terminated: forget });
    this.databases.set(userId, database);
    database.catch(forget);
    return database;
  }
}

async function put<S extends Exclude<Store, 'prepareSubmissions'>>(
  target: Target<S>,
  record: Value<S>,
  join?: Join<S>,
): Promise<void> {
  const stored = join && (await target.get(record.id));
  await target.put(stored ? join(record, stored) : record);
}

type Upgrade = NonNullable<NonNullable<Parameters<typeof openDB<Records>>[2]>['upgrade']>;

/** The first version had one waiting record a check point, whichever work order it belonged to. */
const upgrade: Upgrade = async (database, formerVersion, _version, transaction) => {
  const waiting = formerVersion ? await transaction.objectStore('prepareSubmissions').getAll() : [];
  if (formerVersion) database.deleteObjectStore('prepareSubmissions');
  for (const name of Object.keys(indexes) as Store[]) {
    if (!database.objectStoreNames.contains(name)) createStore(database, name);
  }
  for (const record of waiting) {
    await transaction.objectStore('prepareSubmissions').put({ ...record, taskId: Number(record.taskId) || 0 });
  }
};

function createStore(database: Database, name: Store): void {
  const keyPath = name === 'prepareSubmissions' ? ['taskId', 'checkPointId'] : 'id';
  const store = (database as unknown as IDBPDatabase).createObjectStore(name, { keyPath });
  for (const field of indexes[name]) store.createIndex(field, field);
}
