import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { FaultService } from '@app/services/fault.service';
import { SignedInState } from '@app/services/session/signed-in-state';
import { TaskService } from '@app/services/task.service';
import { CopyingService } from './copying.service';
import { FaultTypeCache } from './fault-type-cache';
import { StorageService } from './storage.service';

it('copies no check point before its devices', async () => {
  const updateAll = vi.fn((store: string) => (store === 'devices' ? new Promise(() => undefined) : Promise.resolve()));
  const work = { task: { id: 7 }, taskCheckPointList: [{ id: 1 }], deviceList: [{ id: 12 }] };
  const provide = (service: unknown, useValue: object) => ({ provide: service, useValue });
  TestBed.configureTestingModule({
    providers: [
      provide(SignedInState, { user: { id: 1 }, projectId: 11 }),
      provide(FaultTypeCache, { refresh: () => Promise.resolve() }),
      provide(FaultService, { findCheckItemList: () => of([]) }),
      provide(TaskService, { getTaskList: () => of({ rows: [{ id: 7 }], total: 2 }), loadCheckPointList: () => of(work) }),
      provide(StorageService, { updateAll }),
    ],
  });
  TestBed.inject(CopyingService).getOfflineData();
  await vi.waitFor(() => expect(updateAll).toHaveBeenCalledWith('devices', expect.anything()));
  expect(updateAll.mock.calls.map(([store]) => store)).not.toContain('checkPoints');
});
