/*
 * Tests how SkinChoice behaves while a save is pending and after one has failed. The user service
 * and the page service are replaced by stubs, whereas the theme, the common service and the orders
 * are real, so the tests cover their interplay.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { EMPTY, Subject, of } from 'rxjs';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { ReplyEnvelope } from '@app/services/request/reply-envelope';
import { SignedInState } from '@app/services/session/signed-in-state';
import { ThemeService } from '@app/services/theme.service';
import { UserService } from '@app/services/user.service';
import { SkinChoice } from './skin-choice';

const profile = { id: 5, loginName: 'manager', themeImgUrl: 'qorv1' };

it('keeps a skin while it is being saved, and restores the previous one if the backend rejects it', async () => {
  // Keeps the save pending until the test emits a reply.
  const reply = new Subject<ReplyEnvelope>();
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      { provide: UserService, useValue: { modifyUser: () => reply, getUser: () => of(profile) } },
      { provide: BasePageService, useValue: { accepted: () => false } },
    ],
  });
  TestBed.inject(SignedInState).set('user', '{"id":5}');
  const theme = TestBed.inject(ThemeService);
  const commonService = TestBed.inject(CommonService);
  vi.spyOn(commonService, 'loadDefaultTheme').mockResolvedValue('');
  const saved = TestBed.inject(SkinChoice).apply('qorv2');
  // Loads a profile that still names qorv1 while qorv2 is being saved; the pending choice must
  // win.
  await commonService.setUser(profile);
  expect(theme.activeName).toBe('qorv2');
  // A Subject does not replay, so the save must have subscribed by now. It starts in a microtask,
  // for which the wait above leaves time.
  reply.next({ status: 500 });
  await saved;
  expect(theme.activeName).toBe('qorv1');
});

it('saves a skin although the session had ended while an earlier one was being saved', async () => {
  // The first request completes without any reply; later ones get status 500.
  const modifyUser = vi.fn(() => of({ status: 500 })).mockReturnValueOnce(EMPTY);
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      { provide: UserService, useValue: { modifyUser, getUser: () => of(undefined) } },
      { provide: BasePageService, useValue: { accepted: () => false } },
    ],
  });
  const choice = TestBed.inject(SkinChoice);
  await choice.apply('qorv1').catch(() => undefined);
  await choice.apply('qorv2').catch(() => undefined);
  // The second call proves that the queue goes on after a save that ended without a reply.
  expect(modifyUser).toHaveBeenCalledTimes(2);
});
