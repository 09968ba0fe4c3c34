/*
 * Tests the downloaded work orders through `DownloadStore`, with a map in place of the phone's
 * storage. `storeOf` signs a user in and returns that user's work orders, which read and write the
 * map through the fake store. Setting `full` makes every write fail. The map and the flag are
 * renewed before each test.
 */
import { TestBed } from '@angular/core/testing';
import { KeyValueStore } from '@app/platform/key-value-store';
import { SignedInState } from '@app/services/session/signed-in-state';
import { OfflineCheckPoint, Task } from '@app/services/task';
import { DownloadStore } from './download-store';

const order = (id: number) => ({ id, taskName: `工单${id}`, taskType: 0, taskStatus: 1 }) as Task;
/**
 * `id` and `checkPointId` differ, so that code using the wrong one fails. `checkRecords` is left
 * out of list rows, so it shows whether a whole check point was read.
 */
const point = (checkPointId: number, taskCheckPointStatus = 0) =>
  ({ id: checkPointId + 100, checkPointId, taskCheckPointStatus, checkRecords: [{}] }) as OfflineCheckPoint;

describe('DownloadStore', () => {
  let values: Map<string, unknown>;
  let full: boolean;

  // `current()` reads the state when called, so a store obtained earlier keeps its owner after the
  // next call signs in someone else.
  const storeOf = (projectId: number, id: number) => {
    const state = TestBed.inject(SignedInState);
    state.set('projectId', String(projectId));
    state.set('user', JSON.stringify({ id }));
    return TestBed.inject(DownloadStore).current();
  };

  beforeEach(() => {
    values = new Map();
    full = false;
    // Waiting before the change lets unqueued calls overlap. The check for `full` comes before the
    // loop, so a failed write changes nothing, and an undefined value deletes its key.
    const write = async (changes: Record<string, unknown>) => {
      await Promise.resolve();
      if (full) throw new DOMException('full', 'QuotaExceededError');
      for (const [key, value] of Object.entries(changes)) {
        if (value === undefined) values.delete(key);
        else values.set(key, structuredClone(value));
      }
    };
    const store = {
      get: async (key: string) => structuredClone(values.get(key)),
      set: (key: string, value: unknown) => write({ [key]: value }),
      write,
    };
    TestBed.configureTestingModule({ providers: [{ provide: KeyValueStore, useValue: store }] });
  });

  it('applies simultaneous changes, and lists the newest download first', async () => {
    const store = storeOf(7, 25);
    await store.add(order(1), { task: order(1), tcpList: [] });
    const changes = [
      store.add(order(2), { task: order(2), tcpList: [] }),
      store.update(1, { faultCount: 3 }),
      store.add(order(3), { task: order(3), tcpList: [] }),
    ];
    // Requested before the changes have finished, the list still contains them, because reads wait
    // in the same queue. Unqueued, both `add` calls could start from [1] and one would overwrite
    // the other.
    const seen = store.list();
    await Promise.all(changes);
    expect((await seen).map(({ id }) => id)).toEqual([3, 2, 1]);
    expect((await seen)[2].faultCount).toBe(3);
  });

  it('keeps the results of a work order that is downloaded a second time', async () => {
    const store = storeOf(7, 25);
    const download = { task: order(9), tcpList: [point(1, 2), point(2), point(3)] };
    await store.add(order(9), download);
    await store.save(9, { ...point(3), taskCheckPointStatus: 1, imgLists: ['data:3'] });
    await store.save(9, { ...point(2), taskCheckPointStatus: 2 });
    await store.add(order(9), download);

    expect(await store.list()).toHaveLength(1);
    const rows = (await store.package(9))?.tcpList ?? [];
    // Point 1 arrived with status 2 and is therefore `checked`. Points 2 and 3 get their status
    // from the waiting records, which do not set `checked`.
    expect(rows.map(({ taskCheckPointStatus, checked }) => [taskCheckPointStatus, !!checked])).toEqual([
      [2, true],
      [2, false],
      [1, false],
    ]);
    expect(await store.point(9, 3)).toMatchObject({ taskCheckPointStatus: 1, imgLists: ['data:3'], checkRecords: [{}] });
    const records = await store.records(9);
    expect(records.map(({ checkPointId }) => checkPointId)).toEqual([3, 2]);

    await store.removeRecords(9, [3]);
    expect(await store.records(9)).toEqual([records[1]]);
    expect((await store.point(9, 3))?.imgLists).toBeUndefined();
    // The status outlives its record because `removeRecords` writes it into the stored package.
    expect((await store.package(9))?.tcpList[2].taskCheckPointStatus).toBe(1);
  });

  it('separates users and projects with similar ids, and deletes work orders completely', async () => {
    // Without a separator, both owners would become "725" and share their keys.
    const [mine, other] = [storeOf(7, 25), storeOf(72, 5)];
    await mine.add(order(9), { task: order(9), tcpList: [point(1)] });
    await mine.save(9, { ...point(1, 2), imgLists: ['data:1'] });
    await other.add(order(9), { task: order(9), tcpList: [point(2)] });
    await other.remove([9]);
    expect(await mine.point(9, 1)).toMatchObject({ imgLists: ['data:1'] });
    await mine.removeUploaded([9]);
    expect(await mine.records(9)).toHaveLength(1);
    await mine.removeRecords(9, [1]);
    await mine.removeUploaded([9]);
    // Only the two emptied lists remain, one for each owner.
    expect([...values.values()]).toEqual([[], []]);
  });

  it('continues after a change that failed because the phone is full', async () => {
    const store = storeOf(7, 25);
    await store.add(order(9), { task: order(9), tcpList: [point(1)] });
    full = true;
    await expect(store.save(9, { ...point(1), taskCheckPointStatus: 2 })).rejects.toThrow();
    full = false;
    // The failed save left no record, and its rejection does not block the queue for later calls.
    expect(await store.records(9)).toEqual([]);
    await store.remove([9]);
    expect(await store.list()).toEqual([]);
  });
});
