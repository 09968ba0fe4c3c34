/*
 * Checks what the people picker closes with after its loads succeed or fail. The replies are
 * queued as observables that emit at once, so a load is over when loadUserTree returns.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { OverlayService } from '@app/services/overlay.service';
import { TaskService } from '@app/services/task.service';
import { TaskSelectDepartmentComponent } from './task-select-department.component';

const people = { status: 200, listObj: [{ id: 11, parentId: 0, orgType: 3, orgName: '王' }] };

/** What the picker answers with when its loads went so, one after the other. */
function answerAfter(...replies: object[]) {
  const close = vi.fn();
  const loadUserTree = vi.fn();
  for (const reply of replies) loadUserTree.mockReturnValueOnce(of(reply));
  TestBed.resetTestingModule().configureTestingModule({
    providers: [
      { provide: TaskService, useValue: { loadUserTree } },
      { provide: OverlayService, useValue: { close } },
    ],
  });
  const picker = TestBed.runInInjectionContext(() => new TaskSelectDepartmentComponent());
  picker.data = [11];
  replies.forEach(() => picker.loadUserTree());
  picker.selectSubmit();
  return close.mock.calls[0][0] as { selected: { id: number }[] } | undefined;
}

it('keeps the people chosen before when a load fails', () => {
  // Without a successful load there is no tree, so the picker closes with undefined and not with
  // an empty selection.
  expect(answerAfter({})).toBeUndefined();
  // The failed second load sets only the failure text. The tree of the first load stays, with id
  // 11 ticked because of data.
  expect(answerAfter(people, { status: 500 })?.selected.map(({ id }) => id)).toEqual([11]);
});
