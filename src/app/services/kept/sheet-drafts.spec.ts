/*
 * Runs the clean-up for user 5 against an in-memory store holding four sheet drafts and one repair
 * draft, each with a photo entry, and then looks at which photo entries survive.
 */
import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { KeyValueStore } from '@app/platform/key-value-store';
import { SignedInState } from '@app/services/session/signed-in-state';
import { TaskService } from '@app/services/task.service';
import { SheetDrafts } from './sheet-drafts';

it('deletes the drafts of sheets with their photos if the check point or work order is done', async () => {
  const answers = [
    of({ checkPoint: { taskCheckPointStatus: 0 }, task: { taskStatus: 1 } }),
    of({ checkPoint: { taskCheckPointStatus: 2 }, task: { taskStatus: 1 } }),
    of({ checkPoint: { taskCheckPointStatus: 0 }, task: { taskStatus: 3 } }),
    throwError(() => new Error('No answer')),
  ];
  // The index is the last part of the key, which comes back as the check point id, so sheet 2 gets
  // the answer whose task status is 3.
  const sheets = answers.map((_answer, index) => `begun/5/11/sheet/9/${index}`);
  const values = new Map(
    [...sheets, 'begun/5/11/repair/9/1'].flatMap((key) => [key, `photo/${key}/1`]).map((key) => [key, '{}']),
  );
  const store = {
    get: async (key: string) => values.get(key),
    find: async (prefix: string) => new Map([...values].filter(([key]) => key.startsWith(prefix))),
    write: async (changes: object) => Object.keys(changes).forEach((key) => values.delete(key)),
  };
  const loadInspectData = ({ checkPointId }: { checkPointId: number }) => answers[checkPointId];
  TestBed.configureTestingModule({
    providers: [
      { provide: KeyValueStore, useValue: store },
      { provide: TaskService, useValue: { loadInspectData } },
    ],
  });
  TestBed.inject(SignedInState).set('user', '{"id":5}');
  await TestBed.inject(SheetDrafts).removeDone();
  // Sheets 1 and 2 are done. Sheet 0 is still open, the failed request of sheet 3 counts as not
  // done, and the repair draft is skipped by its name.
  expect([...values.keys()].filter((key) => key.startsWith('photo'))).toEqual([
    `photo/${sheets[0]}/1`,
    `photo/${sheets[3]}/1`,
    'photo/begun/5/11/repair/9/1/1',
  ]);
});
