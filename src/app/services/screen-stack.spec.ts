/*
 * Drives a `ScreenStack` through a fake outlet, whose two subjects stand for the start and the end
 * of a screen transition. `enter` plays a navigation: it sets what the fake router reports, then
 * announces the entering view. An element that enters a second time stands for a return to that
 * screen, while a new element with the same URL is another screen.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import type { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { Subject } from 'rxjs';
import { HiddenDialogs } from './hidden-dialogs';
import { ScreenStack } from './screen-stack';
import { UnsavedWork } from './unsaved-work';

describe('ScreenStack', () => {
  const changes = new Subject<object>();
  const rests = new Subject<void>();
  const router = { currentNavigation: () => navigation };
  let navigation: object;
  let stack: ScreenStack;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [{ provide: Router, useValue: router }] });
    stack = TestBed.inject(ScreenStack);
    const nativeEl = document.createElement('div');
    stack.watch({ nativeEl, stackWillChange: changes, stackDidChange: rests } as unknown as IonRouterOutlet);
  });

  const enter = (element: HTMLElement, by: object) => {
    // Must come before `next`, because a Subject calls its subscribers synchronously.
    navigation = by;
    changes.next({ enteringView: { url: '/screen', element, ref: { onDestroy: vi.fn() } } });
  };

  it.each([
    ['back', { trigger: 'popstate' }],
    ['forward', { trigger: 'imperative' }],
  ])('shows the dialogs above unsaved work again when the user goes %s to it', async (_way, by) => {
    const [form, messages, dialog] = ['div', 'div', 'ion-popover'].map((name) => document.createElement(name));
    document.body.append(dialog);
    enter(form, {});
    TestBed.inject(UnsavedWork).hold(form, () => false);
    await TestBed.inject(HiddenDialogs).closeOrHide();
    enter(messages, {});
    expect(dialog.classList).toContain('overlay-hidden');
    // In the "forward" row the trigger is imperative, so the known element has to be enough to
    // show the dialog again.
    enter(form, by);
    expect(dialog.classList).not.toContain('overlay-hidden');
    dialog.remove();
  });

  it('opens a new form if the open one with the same URL was submitted from above', () => {
    const [form, later] = ['div', 'div'].map((name) => document.createElement(name));
    enter(form, {});
    enter(later, {});
    expect(stack.urlKeepingWork('/screen')).toBe('/screen');
    // Both screens have the URL "/screen", so only this mark on the lower one changes the result.
    stack.setObsolete(form, true);
    expect(stack.urlKeepingWork('/screen')).not.toBe('/screen');
  });

  it('runs the callback of a screen when the user is back, not when a transition to a later screen ends', () => {
    const [form, scanner] = ['div', 'div'].map((name) => document.createElement(name));
    const act = vi.fn();
    enter(form, {});
    const later = stack.forThisScreen();
    enter(scanner, {});
    // The callback is handed over while the scanner is on top, so the end of that transition must
    // not run it.
    later(act);
    rests.next();
    expect(act).not.toHaveBeenCalled();
    enter(form, { trigger: 'popstate' });
    rests.next();
    expect(act).toHaveBeenCalledOnce();
  });
});
