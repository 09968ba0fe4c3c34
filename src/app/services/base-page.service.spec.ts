/*
 * Tests how `BasePageService` treats repeated messages, with fake controllers in place of Ionic's.
 * One test counts the dialogs created, the other follows a toast on a fake clock.
 */
import { TestBed } from '@angular/core/testing';
import { AlertController } from '@ionic/angular/alert-controller';
import { ToastController } from '@ionic/angular/toast-controller';
import { BasePageService } from './base-page.service';

// Restores the clock even if a test fails halfway.
afterEach(() => vi.useRealTimers());

it('opens one dialog for a double tap, and another one for a later tap', async () => {
  const create = vi.fn(() => Promise.resolve({ present: () => Promise.resolve() }));
  TestBed.configureTestingModule({ providers: [{ provide: AlertController, useValue: { create } }] });
  const basePageService = TestBed.inject(BasePageService);
  const ask = () => basePageService.alertCancel({ message: '确定解绑吗？' }, vi.fn());
  // Both calls start before either dialog is presented, so the second finds its question still
  // open and returns.
  await Promise.all([ask(), ask()]);
  expect(create).toHaveBeenCalledTimes(1);
  await ask();
  expect(create).toHaveBeenCalledTimes(2);
});

it('shows one toast for the same text, and restarts its time', async () => {
  vi.useFakeTimers();
  const fading = 300;
  const visible = vi.fn();
  const create = vi.fn(() => {
    const dismiss = () => new Promise((resolve) => setTimeout(resolve, fading)).then(() => visible(false));
    return Promise.resolve({ addEventListener: vi.fn(), present: async () => visible(true), dismiss });
  });
  TestBed.configureTestingModule({ providers: [{ provide: ToastController, useValue: { create } }] });
  const say = () => void TestBed.inject(BasePageService).toast({ message: '没有修改的权限', duration: 2000 });
  say();
  await vi.advanceTimersByTimeAsync(1900);
  // At 1900 ms, this moves the end from 2000 to 3900, so the toast is still visible at 3800.
  say();
  await vi.advanceTimersByTimeAsync(1900);
  expect(visible.mock.calls).toEqual([[true]]);
  // The toast is already fading out.
  await vi.advanceTimersByTimeAsync(200);
  // At 4000 ms, the fade lasts until 4200. Only then does a new toast open, for another 2000 ms.
  say();
  await vi.advanceTimersByTimeAsync(1900);
  expect(visible.mock.calls).toEqual([[true], [false], [true]]);
  await vi.advanceTimersByTimeAsync(1000);
  expect(visible.mock.calls).toEqual([[true], [false], [true], [false]]);
});
