/*
 * Tests the submission logic of the handling forms through the page for several events. `open`
 * builds the page with fake services and a fake form whose `submit` sends and then at once asks
 * whether the handling arrived, as after a lost reply. The tests steer it through the set of
 * handled events and the fields of the events.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { of } from 'rxjs';
import { HandlingKinds } from '@app/components/devices/exception-handling/handling-kinds';
import { HandlingQuery } from '@app/services/alarm-event';
import { BasePageService } from '@app/services/base-page.service';
import { SignedInState } from '@app/services/session/signed-in-state';
import { ExceptionHandlingPage } from './exception-handling/exception-handling.page';

/**
 * Has the same cause, text and user as the submitted result, so it counts as a match.
 */
const record = { createTime: '2026-06-17 10:00:00', deviceFaultTypeId: 3, description: '误报', createUserName: 'inspector' };

/** Opens the form for events 1 and 2, which don't come from a list. Event 1 already has a record with the text of the form. */
function open(event: object) {
  // Returned to the tests, which add ids to make further records appear.
  const handled = new Set([1]);
  const findRecords = ({ eventId }: HandlingQuery) => of({ rows: handled.has(eventId) ? [record] : [], total: 1 });
  const save = vi.fn((_handling: object) => of({}));
  const findEvent = (id: number) => of({ rows: [{ id, ...event }], total: 1 });
  const kind = { ownId: 'ownId', recordsOf: () => ({}), findRecords, save, findEvent };
  TestBed.configureTestingModule({
    providers: [
      { provide: ActivatedRoute, useValue: { snapshot: { paramMap: convertToParamMap({ selected: '1,2' }) } } },
      { provide: BasePageService, useValue: { whileLoading: (loading: unknown) => loading, toast: vi.fn() } },
      { provide: HandlingKinds, useValue: { of: () => kind, deviceArr: [{ id: 7 }] } },
      { provide: SignedInState, useValue: { user: { userName: 'inspector' } } },
    ],
  });
  // The injection context is needed because the fields of the page call `inject`. No template is
  // rendered.
  const page = TestBed.runInInjectionContext(() => new ExceptionHandlingPage());
  const arrived: unknown[] = [];
  const result = { id: 3, describe: '误报', imgArr: '' };
  const submit = async (_order: object, send: (sent: object) => unknown, hasArrived: (sent: object) => Promise<unknown>) => {
    // The reply is ignored on purpose, so only `hasArrived` tells whether the handling is stored.
    send(result);
    arrived.push(await hasArrived(result));
  };
  // Takes the place of the form that a rendered template would supply.
  Object.assign(page, { form: { submit } });
  return { page, save, handled, arrived };
}

it('checks the records of all events after a lost reply', async () => {
  const { page, save, handled, arrived } = open({ deviceId: 4, ownId: 5 });
  // Event 2 has no record yet, so the first check must fail although event 1 matches.
  await page.validException();
  // Now both events have a matching record, and the second check succeeds.
  handled.add(2);
  await page.validException();
  expect(arrived).toEqual([false, true]);
  // The device appears once per event, hence 4 twice.
  expect(save.mock.lastCall?.[0]).toMatchObject({ eventIds: [1, 2], deviceIds: [4, 4] });
});

it('asks for all causes if the type of the event is unknown', () => {
  expect(open({}).page.faultEventType).toBeUndefined();
});

it('does not handle events without a sensor, because the backend would store the handling without it', async () => {
  // The event lacks `ownId`, the field that the fake kind names as required.
  const { page, save } = open({ deviceId: 4 });
  await page.validException();
  expect(save).not.toHaveBeenCalled();
});
