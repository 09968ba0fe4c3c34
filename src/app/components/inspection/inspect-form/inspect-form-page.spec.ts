/*
 * Tests that unfinished input on an inspection form is kept for the user and project it was
 * entered for. Each test opens a minimal form, changes its device, switches or ends the session,
 * and opens the form again. The map behind the store outlives the forms, as storage on the phone
 * would.
 */
import { EnvironmentInjector, createEnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { Subject } from 'rxjs';
import { KeyValueStore } from '@app/platform/key-value-store';
import { PhoneService } from '@app/platform/phone';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { SignedInState } from '@app/services/session/signed-in-state';
import { DeviceCheckRecord, TaskCheckPoint } from '@app/services/task';
import { InspectFormPage } from './inspect-form-page';

class Sheet extends InspectFormPage {
  readonly executors = '';
  readonly isLoading = false;
  /**
   * The fields of the base class are ready at this point, so `show` can run here. `open` waits for
   * it, because earlier input is restored asynchronously.
   */
  readonly loaded = this.show({} as TaskCheckPoint, undefined, [{ deviceName: '灭火器' } as DeviceCheckRecord]);
  loadData = () => undefined;
  doRefresh = () => undefined;
  protected incomplete = () => '';
  protected save = () => Promise.resolve(undefined);
}

describe('an open sheet', () => {
  const paused = new Subject<void>();
  const stored = new Map<string, unknown>();
  const store = {
    get: (key: string) => Promise.resolve(stored.get(key)),
    // Stores a copy, so that later changes to the live device can't appear as saved input.
    set: (key: string, value: unknown) => Promise.resolve(void stored.set(key, structuredClone(value))),
    remove: (key: string) => Promise.resolve(void stored.delete(key)),
  };
  let state: SignedInState;

  const signIn = () =>
    Object.entries({ token: 'T', user: '{"id":5}', projectId: '11' }).forEach(([key, value]) => state.set(key as 'user', value));

  async function open() {
    // Each form gets its own injector. Destroying it runs the cleanup registered there, while the
    // services of the test bed live on for the next form.
    const injector = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
    const sheet = injector.runInContext(() => new Sheet());
    await sheet.loaded;
    return { device: sheet.sheet.devices[0], leave: () => injector.destroy() };
  }

  beforeEach(() => {
    stored.clear();
    const snapshot = { paramMap: convertToParamMap({ taskId: '1', checkPointId: '2' }) };
    TestBed.configureTestingModule({
      providers: [
        { provide: ActivatedRoute, useValue: { snapshot } },
        { provide: BasePageService, useValue: {} },
        { provide: CommonService, useValue: {} },
        { provide: KeyValueStore, useValue: store },
        { provide: PhoneService, useValue: { paused } },
      ],
    });
    state = TestBed.inject(SignedInState);
    signIn();
  });

  it('is found again where it was opened, when the phone ended the app over another project', async () => {
    const { device, leave } = await open();
    device.faultDescription = '压力不足';
    // The project changes before the pause, so the input must be saved under project 11, where the
    // form was opened, and not under 12.
    state.set('projectId', '12');
    paused.next();
    state.set('projectId', '11');
    const reopened = await open();
    expect(reopened.device.faultDescription).toBe('压力不足');
    reopened.leave();
    leave();
    // Leaving while signed in is expected to discard the input, unlike in the next test.
    expect(stored.size).toBe(0);
  });

  it('outlives a session that ends under it, for its user alone', async () => {
    const { device, leave } = await open();
    device.faultDescription = '压力不足';
    // The session has to end before the form is left, since leaving in a running session would
    // discard the input.
    (['token', 'user', 'projectId'] as const).forEach((key) => state.clear(key));
    leave();
    signIn();
    // Only the user differs here; token and project are the same as for user 5.
    state.set('user', '{"id":6}');
    expect((await open()).device.faultDescription).toBeUndefined();
    signIn();
    expect((await open()).device.faultDescription).toBe('压力不足');
  });
});
