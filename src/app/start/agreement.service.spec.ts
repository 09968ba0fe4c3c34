import { TestBed } from '@angular/core/testing';
import { EventsService } from '@app/services/events.service';
import { OverlayService } from '@app/services/overlay.service';
import { AgreementService } from './agreement.service';

it('asks for consent at the start and after the agreement was read, until it is given', async () => {
  const modal = vi.fn();
  TestBed.configureTestingModule({ providers: [{ provide: OverlayService, useValue: { modal } }] });
  const events = TestBed.inject(EventsService);
  const isAgreed = TestBed.inject(AgreementService).needAgreement();
  await vi.waitFor(() => expect(modal).toHaveBeenCalledTimes(1));
  events.publish('needAgree');
  await vi.waitFor(() => expect(modal).toHaveBeenCalledTimes(2));
  localStorage.setItem('agree', 'true');
  events.publish('needAgree');
  await isAgreed;
  await TestBed.inject(AgreementService).needAgreement();
  expect(modal).toHaveBeenCalledTimes(2);
});
