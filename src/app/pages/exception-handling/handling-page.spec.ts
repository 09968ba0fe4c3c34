import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { of } from 'rxjs';
import { HandlingKinds } from '@app/components/devices/exception-handling/handling-kinds';
import { HandlingQuery } from '@app/services/alarm-event';
import { BasePageService } from '@app/services/base-page.service';
import { SignedInState } from '@app/services/session/signed-in-state';
import { ExceptionHandlingPage } from './exception-handling/exception-handling.page';

it("checks the records of all events after a lost reply, and loads the events if they don't come from a list", async () => {
  const record = { createTime: '2026-06-17 10:00:00', deviceFaultTypeId: 3, description: '误报', createUserName: 'inspector' };
  // Event 1 already has a record with the text that the test submits.
  const handled = new Set([1]);
  const findRecords = ({ eventId }: HandlingQuery) => of({ rows: handled.has(eventId) ? [record] : [], total: 1 });
  const save = vi.fn((_handling: object) => of({}));
  const kind = {
    ownId: 'ownId',
    recordsOf: () => ({}),
    findRecords,
    save,
    findEvent: (id: number) => of({ rows: [{ id }], total: 1 }),
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: ActivatedRoute, useValue: { snapshot: { paramMap: convertToParamMap({ selected: '1,2' }) } } },
      { provide: BasePageService, useValue: { whileLoading: (loading: unknown) => loading } },
      { provide: HandlingKinds, useValue: { of: () => kind, deviceArr: [{ id: 7 }] } },
      { provide: SignedInState, useValue: { user: { userName: 'inspector' } } },
    ],
  });
  const page = TestBed.runInInjectionContext(() => new ExceptionHandlingPage());
  const arrived: unknown[] = [];
  const result = { id: 3, describe: '误报', imgArr: '' };
  const submit = async (_order: object, send: (sent: object) => unknown, hasArrived: (sent: object) => Promise<unknown>) => {
    send(result);
    arrived.push(await hasArrived(result));
  };
  Object.assign(page, { form: { submit } });
  await page.validException();
  handled.add(2);
  await page.validException();
  expect(arrived).toEqual([false, true]);
  expect(save).toHaveBeenCalledWith(expect.objectContaining({ eventIds: [1, 2] }));
});
