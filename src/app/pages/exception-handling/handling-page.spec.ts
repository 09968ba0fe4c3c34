import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { of } from 'rxjs';
import { HandlingKinds } from '@app/components/devices/exception-handling/handling-kinds';
import { HandlingQuery } from '@app/services/alarm-event';
import { BasePageService } from '@app/services/base-page.service';
import { Orders } from '@app/services/orders';
import { ReplyEnvelope, isSuccess } from '@app/services/request/reply-envelope';
import { SignedInState } from '@app/services/session/signed-in-state';
import { ExceptionHandlingPage } from './exception-handling/exception-handling.page';

it('sends a handling again whose answer was lost, unless all of its events have it', async () => {
  const record = { deviceFaultTypeId: 3, description: '误报', createUserName: 'inspector' };
  // The first was handled in the same words before.
  const handled = new Set([1]);
  const findRecords = ({ eventId }: HandlingQuery) => of({ rows: handled.has(eventId) ? [record] : [], total: 1 });
  const save = vi.fn(() => of<ReplyEnvelope>({}));
  const back = vi.fn();
  const kind = { ownId: 'ownId', recordsOf: () => ({}), findRecords, save };
  const send = async (request: () => Promise<ReplyEnvelope>) => isSuccess(await request());
  const paramMap = convertToParamMap({ selected: '1,2' });
  TestBed.configureTestingModule({
    providers: [
      { provide: ActivatedRoute, useValue: { snapshot: { paramMap } } },
      { provide: BasePageService, useValue: { wayBack: () => back } },
      { provide: Orders, useValue: { send } },
      { provide: HandlingKinds, useValue: { of: () => kind, deviceArr: [{ id: 1 }, { id: 2 }] } },
      { provide: SignedInState, useValue: { user: { userName: 'inspector' } } },
    ],
  });
  const page = TestBed.runInInjectionContext(() => new ExceptionHandlingPage());
  const result = { id: 3, describe: '误报', imgArr: '' };
  Object.assign(page, { form: { valid: () => true, submit: async () => result, work: { keep: vi.fn(), end: vi.fn() } } });
  await page.validException();
  await page.validException();
  expect([save.mock.calls.length, back.mock.calls.length]).toEqual([2, 0]);
  handled.add(2);
  await page.validException();
  expect([save.mock.calls.length, back.mock.calls.length]).toEqual([2, 1]);
});
