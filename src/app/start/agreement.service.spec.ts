/*
 * Runs the loop of AgreementService with a mocked dialog, but with real events and local storage.
 */
import { TestBed } from '@angular/core/testing';
import { EventsService } from '@app/services/events.service';
import { OverlayService } from '@app/services/overlay.service';
import { AgreementService, reading } from './agreement.service';

it('opens the dialog again after a logout and after reading the agreement, until the user accepts', async () => {
  // The first result, undefined, is that of a dialog closed by a logout, so the second opens
  // without an event. From then on the result is `reading`, and each further round needs
  // 'needAgree'.
  const modal = vi.fn().mockResolvedValueOnce(undefined).mockResolvedValue(reading);
  TestBed.configureTestingModule({ providers: [{ provide: OverlayService, useValue: { modal } }] });
  const events = TestBed.inject(EventsService);
  const isAgreed = TestBed.inject(AgreementService).needAgreement();
  await vi.waitFor(() => expect(modal).toHaveBeenCalledTimes(2));
  events.publish('needAgree');
  await vi.waitFor(() => expect(modal).toHaveBeenCalledTimes(3));
  localStorage.setItem('agree', 'true');
  events.publish('needAgree');
  await isAgreed;
  await TestBed.inject(AgreementService).needAgreement();
  expect(modal).toHaveBeenCalledTimes(3);
});
