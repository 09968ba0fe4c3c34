/*
 * Runs `CopyingService` against fixed answers and checks which copies it deletes and in what order
 * it stores new ones. `copies` is what the phone already holds, and `copy()` supplies the
 * backend's answer and starts the work without awaiting it, so the tests poll with `vi.waitFor`.
 * The two mocks keep their calls from test to test, so later tests clear what they count or
 * search.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { FaultService } from '@app/services/fault.service';
import { SignedInState } from '@app/services/session/signed-in-state';
import { TaskService } from '@app/services/task.service';
import { CopyingService } from './copying.service';
import { FaultTypeCache } from './fault-type-cache';
import { StorageService } from './storage.service';

const updateAll = vi.fn((_store: string, _rows: object[]) => Promise.resolve());
const removeAll = vi.fn((_store: string, _ids: number[]) => Promise.resolve());
/**
 * Some rows lie outside the backend's answer, such as device 14 of check point 6, so that deleting
 * too much is noticed.
 */
const copies: Record<string, object[]> = {
  checkPoints: [
    { id: 1, projectId: 11, taskId: [7, 8] },
    { id: 2, projectId: 11, taskId: [8] },
    { id: 3, projectId: 12, taskId: [9] },
  ],
  checkItems: [
    { id: 21, deviceTypeId: 2 },
    { id: 22, deviceTypeId: 2 },
    { id: 31, deviceTypeId: 3 },
  ],
  devices: [
    { id: 12, checkPointId: 5 },
    { id: 13, checkPointId: 5 },
    { id: 14, checkPointId: 6 },
  ],
};

/**
 * Simulates a backend with one active work order, which has one check point with one device. `total` is greater if the
 * response does not contain all work orders.
 */
function copy(total = 2): void {
  // Copied check points are matched by `id` 1, but copied devices refer to `checkPointId` 5.
  const work = { task: { id: 7 }, taskCheckPointList: [{ id: 1, checkPointId: 5 }], deviceList: [{ id: 12 }] };
  const provide = (service: unknown, useValue: object) => ({ provide: service, useValue });
  TestBed.configureTestingModule({
    providers: [
      provide(SignedInState, { user: { id: 1 }, projectId: 11 }),
      provide(FaultTypeCache, { refresh: () => Promise.resolve() }),
      provide(FaultService, { findCheckItemList: () => of([{ id: 21, deviceTypeId: 2 }]) }),
      provide(TaskService, { getTaskList: () => of({ rows: [{ id: 7 }], total }), loadCheckPointList: () => of(work) }),
      provide(StorageService, { updateAll, removeAll, readAll: async (store: string) => copies[store] }),
    ],
  });
  TestBed.inject(CopyingService).getOfflineData();
}

it('deletes copies of devices and check items that no longer exist, and keeps those of other check points', async () => {
  copy();
  await vi.waitFor(() => expect(removeAll).toHaveBeenCalledTimes(2));
  expect(Object.fromEntries(removeAll.mock.calls)).toEqual({ checkItems: [22], devices: [13] });
});

it('deletes copies of ended work orders, also if their check points belong to an active one', async () => {
  [updateAll, removeAll].forEach((mock) => mock.mockClear());
  // One row of a total of one is a complete list, so work order 8 has ended. Check point 2
  // belonged only to 8 and goes; check point 1 belonged to 7 and 8 and stays with [7].
  copy(1);
  await vi.waitFor(() => expect(removeAll).toHaveBeenCalledTimes(4));
  expect(removeAll.mock.calls).toEqual(
    expect.arrayContaining([
      ['tasks', [8]],
      ['checkPoints', [2]],
    ]),
  );
  expect(updateAll).toHaveBeenCalledWith('checkPoints', expect.arrayContaining([{ id: 1, projectId: 11, taskId: [7] }]));
});

it('stores the devices of a check point before the check point', async () => {
  updateAll.mockClear();
  // Storing devices never finishes here, so check points can only be stored by code that does not
  // wait for it.
  updateAll.mockImplementation((store) => (store === 'devices' ? new Promise(() => undefined) : Promise.resolve()));
  copy();
  await vi.waitFor(() => expect(updateAll).toHaveBeenCalledWith('devices', expect.anything()));
  expect(updateAll.mock.calls.map(([store]) => store)).not.toContain('checkPoints');
});
