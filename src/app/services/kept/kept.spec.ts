/*
 * Tests drafts, record forms and the outbox together, with a key-value store in memory and a
 * simulated backend and file server. A test opens forms in injectors of their own, changes them
 * and submits them through the `Outbox` or a `RecordForm`; destroying the injector closes the
 * form. Shared variables decide how the phone, the network and the backend behave, and
 * `beforeEach` resets them, so a test sets just what differs. The results are read from `stored`,
 * which is what the phone holds, and `arrived`, which is what the backend has received.
 */
import { ElementRef, EnvironmentInjector, Type, createEnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { Observable, Subject, firstValueFrom, from, of, throwError } from 'rxjs';
import { KeyValueStore } from '@app/platform/key-value-store';
import { NetworkService } from '@app/platform/network';
import { PhoneService } from '@app/platform/phone';
import { BasePageService } from '@app/services/base-page.service';
import { StorageService } from '@app/services/offline/storage.service';
import { Orders } from '@app/services/orders';
import { PhotoService, RefusedPhoto } from '@app/services/photo/photo.service';
import { orderTimeout } from '@app/services/request/http-options';
import { Missing, Unanswered } from '@app/services/request/readers';
import { ReplyEnvelope } from '@app/services/request/reply-envelope';
import { UnsavedWork } from '@app/services/unsaved-work';
import { SignedInState } from '@app/services/session/signed-in-state';
import { FormDraft } from './form-draft';
import { CheckRecordDelivery, SubmittedRecord } from './check-record-delivery';
import { Outbox } from './outbox';
import { RecordForm } from './record-form';

interface Report {
  text: string;
  photos: string[];
}

/**
 * Begins with "data:image/", by which `KeptValue` recognizes photos, so it is stored under a key
 * of its own.
 */
const photo = 'data:image/jpeg;base64,AA';

describe('drafts and the outbox', () => {
  const stored = new Map<string, unknown>();
  let isFull = false;
  const store = {
    get: async (key: string) => stored.get(key),
    find: async (beginning: string) => new Map([...stored].filter(([key]) => key.startsWith(beginning)).sort()),
    write: async (changes: Record<string, unknown>) => {
      // A full phone still accepts deletions; a write that contains a value fails. The check comes
      // before the first entry is applied, so a failed write changes nothing, as in a transaction.
      if (isFull && Object.values(changes).some((value) => value !== undefined)) throw new DOMException('', 'QuotaExceededError');
      for (const [key, value] of Object.entries(changes)) {
        if (value === undefined) stored.delete(key);
        else stored.set(key, value);
      }
    },
  };
  // Tests change this object in place, because the injected service is this same object.
  const network = { connected: true };
  // Makes the active forms store their drafts at once, without a render and the pause that follows
  // it.
  const paused = new Subject<void>();
  let state: SignedInState;
  /** The items that the backend has received, and how it responds to the next one. */
  let arrived: Report[];
  // 'taken' records the item and confirms it, 'refused' responds with an error and records
  // nothing, 'lost' records the item but gives no response, and 'none' does neither.
  let answer: 'taken' | 'refused' | 'lost' | 'none';
  let refusesPhotos: boolean;

  const signIn = (id = 5) =>
    Object.entries({ token: 'T', user: `{"id":${id}}`, projectId: '11' }).forEach(([key, value]) =>
      state.set(key as 'user', value),
    );
  // The cast is possible because the delivery for 'checkRecord' is replaced below by one that
  // works with a `Report`.
  const submit = (value: Report, form: FormDraft<Report>, corrected?: number) =>
    TestBed.inject(Outbox).submit('checkRecord', value as unknown as SubmittedRecord, form, corrected);
  const signOut = () => (['token', 'user', 'projectId'] as const).forEach((key) => state.clear(key));

  // The forms in the order of their creation, so that a test can reach a form while `open` is
  // still waiting for it.
  const forms: { value: Report }[] = [];

  // Gives a form its own `ElementRef` and `DestroyRef`, as a component would. Other services come
  // from the `TestBed` and are shared by all forms, except those passed as `providers`, of which
  // the new injector creates its own instances.
  function createInjector(...providers: Type<unknown>[]) {
    const host = { provide: ElementRef, useValue: new ElementRef(document.createElement('div')) };
    return createEnvironmentInjector([host, ...providers], TestBed.inject(EnvironmentInjector));
  }

  // Without this, code that waits for a message or a loading indicator would depend on the user
  // interface. The replaced `whileLoading` just passes on the first value of its argument.
  function hideDialogs() {
    const basePageService = TestBed.inject(BasePageService);
    vi.spyOn(basePageService, 'toast').mockResolvedValue();
    vi.spyOn(basePageService, 'whileLoading').mockImplementation((result) => firstValueFrom(from(result)));
  }

  // Creates a form without loading its draft. Until `resume` is called the form is not active, so
  // it stores nothing, and closing it deletes nothing.
  function create(value: Report = { text: '', photos: [] }) {
    const form = { value };
    forms.push(form);
    const injector = createInjector();
    const work = injector.runInContext(
      () => new FormDraft<Report>('report', { read: () => form.value, take: (value) => (form.value = value) }),
    );
    return { form, work, leave: () => injector.destroy() };
  }

  // Calling this twice with the same subject puts a second form above the first, as long as the
  // first is not closed with `leave`.
  async function open(subject = 'pump', value?: Report) {
    const opened = create(value);
    await opened.work.resume(subject);
    return opened;
  }

  /** Changes the form and waits until the draft is stored. */
  async function write(form: { value: Report }, text: string, photos = [photo]) {
    form.value = { text, photos };
    paused.next();
    // The timeout ends after the pending promises of the simulated store, so the draft is stored
    // by then. It needs real timers; with fake ones it would wait until a test advances them.
    await new Promise((done) => setTimeout(done));
  }

  beforeEach(() => {
    stored.clear();
    [isFull, network.connected, arrived, answer, refusesPhotos] = [false, true, [], 'taken', false];
    const delivery = {
      takesPhotos: true,
      folder: () => '',
      shownBy: [],
      // 'report' is also the name that `create` gives its drafts. A form opened with the id of an
      // item as its subject therefore has the draft in which this item is corrected.
      correctionDraft: (_value: Report, id: number) => ['report', id],
      send: async (value: Report): Promise<ReplyEnvelope> => {
        if (answer === 'none') throw new Error();
        if (answer === 'refused') return { status: 500, msg: '任务已结束' };
        arrived.push(value);
        // Ends a test with an error if the outbox keeps sending in a loop.
        if (arrived.length > 9) throw new Error('Sent over and over');
        if (answer === 'lost') throw new Error();
        return { status: 200 };
      },
      findMissing: async (value: Report) => {
        // Without responses the backend can't be asked for an item either. Tests set `answer` to
        // 'taken' to make it reachable again.
        if (answer === 'lost' || answer === 'none') throw new Error();
        // Compares the text alone, because the photos of an item that arrived may have been
        // replaced by URLs.
        return arrived.some(({ text }) => text === value.text) ? undefined : value;
      },
    };
    TestBed.configureTestingModule({
      providers: [
        { provide: KeyValueStore, useValue: store },
        { provide: NetworkService, useValue: network },
        { provide: PhoneService, useValue: { paused } },
        { provide: StorageService, useValue: { readAll: async () => [] } },
        {
          provide: PhotoService,
          useValue: {
            storeImage: async () => {
              if (refusesPhotos) throw new RefusedPhoto();
              return 'http://files/1';
            },
          },
        },
        { provide: CheckRecordDelivery, useValue: delivery },
      ],
    });
    // Has to be fetched for each test, because the `TestBed` creates new services. Signing in must
    // come before the first form, since a `FormDraft` reads the user and the project when it is
    // created.
    state = TestBed.inject(SignedInState);
    signIn();
  });

  afterEach(() => {
    // `write` waits for a real timeout, so fake timers must not remain for the next test.
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  it('restore a draft with its photos only for the same user, project and subject', async () => {
    const { form } = await open();
    await write(form, '压力不足');
    // The first draft has the key begun/5/11/report/pump. The three forms after this one differ
    // from it in one part each: the subject valve, the project 12 and the user 6.
    expect((await open()).form.value).toEqual({ text: '压力不足', photos: [photo] });
    expect((await open('valve')).form.value.text).toBe('');
    state.set('projectId', '12');
    expect((await open()).form.value.text).toBe('');
    signIn(6);
    expect((await open()).form.value.text).toBe('');
  });

  it('keep a draft when the session ends, and delete it when the user closes the form', async () => {
    const first = await open();
    // Changes the form without storing it. The draft is written when `leave` finds that the
    // session has ended; in the same session `leave` would delete it.
    first.form.value = { text: '压力不足', photos: [photo] };
    signOut();
    first.leave();
    signIn();
    const second = await open();
    expect(second.form.value.text).toBe('压力不足');
    second.leave();
    // `leave` does not return the promise of the deletion, so the test has to poll.
    await vi.waitFor(() => expect(stored.size).toBe(0));
  });

  it('leave no unsaved work after submitting, even if the phone fails to delete the draft', async () => {
    const { form, work } = await open();
    await write(form, 'a');
    // Fails just the next write, which is the deletion in `end`. As no other changes are passed,
    // `end` ignores the error and releases its hold.
    vi.spyOn(store, 'write').mockRejectedValueOnce(new DOMException('', 'UnknownError'));
    await work.end();
    expect(TestBed.inject(UnsavedWork).exists).toBe(false);
  });

  it('protect a submitted form again when it resumes with another subject', async () => {
    const { work } = await open();
    await work.end();
    expect(TestBed.inject(UnsavedWork).exists).toBe(false);
    await work.resume('valve');
    // The content is still the initial one here. What counts is that `resume` holds the work again
    // after `end` has released it.
    expect(TestBed.inject(UnsavedWork).exists).toBe(true);
  });

  it('store the content of the upper of two equal forms, and of the lower one after the upper is closed', async () => {
    const below = await open();
    await write(below.form, 'a');
    const above = await open();
    await write(above.form, 'b');
    // `KeptValue` writes the photos of a value before its JSON, so the last entry in the store is
    // the JSON of the draft.
    const kept = () => (JSON.parse(String([...stored.values()].at(-1))) as Report).text;
    expect(kept()).toBe('b');
    // The lower form has stored nothing since it was covered. Closing the upper one hands over its
    // `KeptValue` and stores the lower content 'a' in place of 'b'.
    above.leave();
    await vi.waitFor(() => expect(kept()).toBe('a'));
    below.leave();
    await vi.waitFor(() => expect(stored.size).toBe(0));
  });

  it('keep storing the content of an open form after an equal form was closed before it could load', async () => {
    const closed = create();
    closed.leave();
    const { form } = await open();
    // The destroyed form must not join the list of open forms. As the last one in the list it
    // would cover `form`, which would then store nothing.
    await closed.work.resume('pump');
    await write(form, 'a');
    expect((await open()).form.value.text).toBe('a');
  });

  it('keep changes made while the stored draft is loading', async () => {
    vi.spyOn(store, 'get').mockImplementationOnce(async () => {
      // Runs after `resume` has recorded the initial content, so the new text counts as a change.
      // As no draft is found, `take` does not overwrite it.
      forms.at(-1)!.value = { text: '压力不足', photos: [] };
      return undefined;
    });
    await open();
    paused.next();
    expect((await open()).form.value.text).toBe('压力不足');
  });

  it('store nothing while the form shows its initial content', async () => {
    const { form } = await open('pump', { text: 'a', photos: [photo] });
    await write(form, 'a');
    // The JSON equals the one recorded by `begin`, so nothing is written, not even the photo. The
    // change to 'b' then stores both, which is why the next form gets the photo too.
    expect(stored.size).toBe(0);
    await write(form, 'b');
    expect((await open()).form.value).toEqual({ text: 'b', photos: [photo] });
  });

  it('store each photo once', async () => {
    const written = vi.spyOn(store, 'write');
    const { form } = await open();
    await write(form, 'a');
    await write(form, 'b');
    await write(form, 'b');
    // The three writes pass on the photo with the JSON, then the JSON alone, then nothing. Without
    // the empty one, two changes remain, and the photo occurs in one of them.
    const changes = written.mock.calls.map(([values]) => Object.values(values)).filter(({ length }) => length);
    expect([changes.flat().filter((value) => value === photo).length, changes.length]).toEqual([1, 2]);
    // A photo that is no longer part of the value is deleted with the next change.
    await write(form, 'b', []);
    expect([...stored.values()]).not.toContain(photo);
  });

  it('do not remember a form as sent if its order could not be sent', async () => {
    const save = vi.fn(() => throwError(() => new Error('No connection')));
    const form = createInjector().runInContext(() => new RecordForm('point', { empty: { text: '' }, save }));
    // Replaces the real `send` by one that runs the request at once, so that the test can look at
    // what the form passes to it.
    const send = vi.spyOn(TestBed.inject(Orders), 'send').mockImplementation(async (request) => {
      await (request as () => Promise<unknown>)();
      return false;
    });
    await form.open();
    form.value.text = 'a';
    await expect(form.submit({})).rejects.toThrow('No connection');
    await expect(form.submit({})).rejects.toThrow('No connection');
    // `previous` describes an earlier submission that may have arrived. A request that failed with
    // an error leaves none.
    expect(send.mock.lastCall![1]!.previous).toBeUndefined();
  });

  it('remember what was submitted without a response although the next attempt was rejected', async () => {
    const save = vi.fn((_value: object, _stored: object, _previous?: object) => of<ReplyEnvelope>({ status: 500 }));
    // The first attempt gets no response, and the later ones are rejected with status 500.
    save.mockReturnValueOnce(of(new Unanswered(0)));
    const form = createInjector().runInContext(() => new RecordForm('binding', { empty: { text: '' }, save }));
    vi.spyOn(TestBed.inject(Orders), 'send').mockImplementation(async (request) => {
      await (request as () => Promise<unknown>)();
      return false;
    });
    await form.open();
    form.value.text = 'a';
    for (let attempt = 0; attempt < 3; attempt++) await form.submit({});
    // The third argument of the third call still holds the content of the first attempt, because
    // the rejection of the second does not tell whether the first has arrived.
    expect(save.mock.lastCall![2]).toEqual({ text: 'a' });
  });

  it('remember what was submitted without a response when the app starts again', async () => {
    const arrived = vi.fn(() => of(true));
    const create = async () => {
      const save = () => of(new Unanswered(0));
      const form = createInjector().runInContext(() => new RecordForm('handling', { empty: { text: '' }, save }));
      await form.open();
      return form;
    };
    const send = vi.spyOn(TestBed.inject(Orders), 'send').mockImplementation(async (request) => {
      await (request as () => Promise<unknown>)();
      return false;
    });
    const form = await create();
    form.value.text = 'a';
    await form.submit({ arrived });
    signIn();
    // A new form with the same name. It knows nothing of the first submission except what was kept
    // outside the first form.
    const restored = await create();
    restored.value.text = 'b';
    await restored.submit({ arrived });
    const { content, previous } = send.mock.lastCall![1]!;
    expect([content, previous!.content]).toEqual([
      [[{ text: 'b' }, []], true],
      [[{ text: 'a' }, []], true],
    ]);
    // The content of the earlier submission is restored, while the function comes from the current
    // call of `submit`. It must receive the earlier content 'a', not 'b'.
    previous!.arrived!();
    expect(arrived).toHaveBeenCalledExactlyOnceWith({ text: 'a' });
  });

  it('do not take a selection that the form has made itself for a change by the user', async () => {
    const save = () => of({ status: 200 });
    const injector = createInjector();
    const form = injector.runInContext(() => new RecordForm('binding', { empty: { type: '', text: '' }, save }));
    await form.open();
    form.preselect(() => (form.value.type = 'a'));
    expect(form.isChanged).toBe(false);
    form.value.text = 'b';
    // The user has changed the text by now, so another preselection must not make the form count
    // as unchanged.
    form.preselect(() => (form.value.type = 'c'));
    expect(form.isChanged).toBe(true);
    injector.destroy();
  });

  // In the first case both forms share one `Orders`, in the second each form gets a new one, which
  // has nothing in memory from the submission before.
  it.each([
    ['its URL has changed', []],
    ['the app was restarted', [Orders]],
  ])('send a record only after an older version of it can not arrive any more, even if %s', async (_, renewed) => {
    vi.useFakeTimers();
    hideDialogs();
    const url = vi.spyOn(TestBed.inject(Router), 'url', 'get');
    const save = vi.fn((_record: object) => of(new Unanswered(Date.now())));
    const submit = async (text: string) => {
      // The URL differs between the submissions, so it can't serve to recognize that both concern
      // the same record.
      url.mockReturnValue(`/edit?then=${text}`);
      const injector = createInjector(...renewed);
      // The backend keeps returning the old record, so nothing confirms that 'a' has arrived.
      const read = () => of({ text: '' });
      const form = injector.runInContext(() => new RecordForm('alarm', { empty: { text: '' }, read, save }));
      await form.open(7);
      form.value.text = text;
      await form.submit({});
      injector.destroy();
    };
    await submit('a');
    // Not awaited, because this submission waits until the fake clock is advanced.
    void submit('b');
    await vi.advanceTimersByTimeAsync(orderTimeout - 5000);
    expect(save).toHaveBeenCalledOnce();
    // The clock is now 5 seconds past `orderTimeout`, counted from the submission of 'a'. At the
    // check before, it was 5 seconds short of it.
    await vi.advanceTimersByTimeAsync(10_000);
    expect(save.mock.lastCall![0]).toEqual({ text: 'b' });
  });

  it('send a record after a new login only when no copy of an older version can arrive any more', async () => {
    vi.useFakeTimers();
    hideDialogs();
    // The record on the backend. It hides the outer `stored`, which is the storage of the phone.
    let stored = { text: '' };
    const save = vi.fn((_record: object) => of(new Unanswered(Date.now())));
    const open = async (text: string) => {
      const plan = { empty: { text: '' }, read: () => of(stored), save };
      const form = createInjector().runInContext(() => new RecordForm('alarm', plan));
      await form.open();
      form.value.text = text;
      return form;
    };
    const form = await open('a');
    await form.submit({});
    // Sends a second copy of the same content, which can still arrive after the first one.
    await form.submit({});
    signOut();
    signIn();
    // Shows that one copy of 'a' has arrived. The other could still overwrite 'b', so 'b' has to
    // wait all the same.
    stored = { text: 'a' };
    void (await open('b')).submit({});
    await vi.advanceTimersByTimeAsync(orderTimeout - 5000);
    expect(save).toHaveBeenCalledTimes(2);
    await vi.advanceTimersByTimeAsync(10_000);
    expect(save.mock.lastCall![0]).toEqual({ text: 'b' });
  });

  it('save a field that was set back to its first value after a submission without a response', async () => {
    let stored = { text: 'old' };
    const save = (value: typeof stored) => {
      stored = value;
      return of(new Unanswered(0));
    };
    const read = () => of(stored);
    const form = createInjector().runInContext(() => new RecordForm('levels', { empty: { text: '' }, read, save }));
    vi.spyOn(TestBed.inject(Orders), 'send').mockImplementation(async (request) => {
      await (request as () => Promise<unknown>)();
      return false;
    });
    await form.open();
    // 'old' equals the content loaded at the start, but the backend has 'new' since the first
    // round. Comparing with the loaded content alone would skip the second save.
    for (const text of ['new', 'old']) {
      form.value.text = text;
      await form.submit({});
    }
    expect(stored).toEqual({ text: 'old' });
  });

  it('do not take an unchanged record for saved, nor an empty text for a value that has a default', async () => {
    hideDialogs();
    const save = vi.fn((_value: object) => of(new Unanswered(0)));
    const plan = { empty: { method: '维修', count: 1 }, read: () => of({ method: '', count: 0 }), save };
    const form = createInjector().runInContext(() => new RecordForm('repair', plan));
    await form.open();
    const leave = vi.fn();
    await form.submit({}, { leave });
    // The empty text is replaced by the default '维修', whereas the number 0 is a value of its own
    // and does not become 1.
    expect(save.mock.lastCall![0]).toEqual({ method: '维修', count: 0 });
    expect(leave).not.toHaveBeenCalled();
  });

  it('take a record for saved if the backend has it, even if the responses to two submissions got lost', async () => {
    hideDialogs();
    let stored = { text: '' };
    const read = vi.fn<() => Observable<typeof stored | Missing>>(() => of(stored));
    const save = (value: typeof stored) => {
      stored = value;
      return of(new Unanswered(0));
    };
    const form = createInjector().runInContext(() => new RecordForm('levels', { empty: { text: '' }, read, save }));
    await form.open();
    form.value.text = 'a';
    const leave = vi.fn();
    // `of(stored)` is evaluated here, before anything is saved, so it returns the old record.
    // Neither of the two prepared reads confirms 'a'; later reads return what `save` has stored.
    read.mockReturnValueOnce(of(stored)).mockReturnValueOnce(of(new Missing()));
    await form.submit({}, { leave });
    expect(leave).not.toHaveBeenCalled();
    await form.submit({}, { leave });
    expect(leave).toHaveBeenCalledOnce();
  });

  it('do not save a record in another project, which a notification has opened meanwhile', async () => {
    hideDialogs();
    const save = vi.fn(() => of({ status: 200 }));
    const read = vi.fn(() => of({ text: '' }));
    const form = createInjector().runInContext(() => new RecordForm('levels', { empty: { text: '' }, read, save }));
    await form.open();
    form.value.text = 'a';
    // Switches the project during a read within `submit`. A check of the project at the start of
    // `submit` alone would come too early to notice it.
    read.mockImplementationOnce(() => {
      state.set('projectId', '12');
      return of({ text: '' });
    });
    await form.submit({});
    expect(save).not.toHaveBeenCalled();
    state.set('projectId', '11');
    await form.submit({});
    expect(save).toHaveBeenCalledOnce();
  });

  it('send an item once, even if the response gets lost', async () => {
    const outbox = TestBed.inject(Outbox);
    const { form, work } = await open();
    await write(form, 'a');
    answer = 'lost';
    // The item stays in the outbox, so the form is done with it and its draft is deleted, although
    // no response came.
    expect(await submit(form.value, work)).toBeUndefined();
    expect((await open()).form.value.text).toBe('');
    // The backend may have the item, so it can't be corrected any more.
    const [{ id }] = await outbox.list('checkRecord');
    const correction = await open(`${id}`);
    expect(await outbox.correct(id, correction.work)).toBeUndefined();
    correction.leave();
    // The backend does not respond to the request for the item.
    await expect(outbox.sendAll()).rejects.toThrow();
    answer = 'taken';
    const all = arrived;
    // With an empty list, `findMissing` reports the item as missing. The outbox must not send it
    // again yet, because too little time has passed since the first request.
    arrived = [];
    // The backend may still be processing the first request.
    await expect(outbox.sendAll()).rejects.toThrow();
    expect([arrived, await outbox.list('checkRecord')]).toMatchObject([[], [{ id }]]);
    arrived = all;
    // Two runs at the same time must not handle the item twice. The backend has it, so it is
    // deleted without being sent.
    await Promise.all([outbox.sendAll(), outbox.sendAll()]);
    expect(arrived).toEqual([{ text: 'a', photos: ['http://files/1'] }]);
    expect(stored.size).toBe(0);
  });

  it('send an item again if its request timed out and the backend does not have it', async () => {
    const outbox = TestBed.inject(Outbox);
    const { work } = await open();
    answer = 'none';
    await submit({ text: 'a', photos: [] }, work);
    answer = 'taken';
    // Moves the clock on by the time in which the first request could still have arrived. From
    // then on, a missing item may be sent again.
    vi.spyOn(Date, 'now').mockReturnValue(Date.now() + orderTimeout);
    await outbox.sendAll();
    expect(arrived).toEqual([{ text: 'a', photos: [] }]);
  });

  it('send several items with the same subject in their order', async () => {
    const outbox = TestBed.inject(Outbox);
    network.connected = false;
    for (const text of ['a', 'b', 'c']) {
      const { form, work } = await open();
      await write(form, text);
      await submit(form.value, work);
    }
    // The items belong to user 5. User 6 must not see them, and they have to be there again when
    // user 5 returns.
    signIn(6);
    expect(await outbox.list('checkRecord')).toEqual([]);
    signIn();
    network.connected = true;
    await outbox.sendAll();
    expect(arrived.map(({ text }) => text)).toEqual(['a', 'b', 'c']);
  });

  it('restore the draft after a rejection, or keep the item with the reason if the user has left', async () => {
    const outbox = TestBed.inject(Outbox);
    answer = 'refused';
    const first = await open();
    await write(first.form, 'a');
    expect(await submit(first.form.value, first.work)).toMatchObject({ msg: '任务已结束' });
    expect(await outbox.list('checkRecord')).toEqual([]);
    expect((await open()).form.value.text).toBe('a');

    const sending = submit(first.form.value, first.work);
    // Closes the form while the request is running. The draft can't go back to the form, so the
    // item remains in the outbox with the reason for its rejection.
    first.leave();
    await sending;
    expect(await outbox.list('checkRecord')).toMatchObject([{ refusal: '任务已结束' }]);
    expect((await open()).form.value.text).toBe('');
  });

  it('send no item while the user corrects it, and then the correction instead', async () => {
    const outbox = TestBed.inject(Outbox);
    network.connected = false;
    const first = await open();
    await write(first.form, 'a');
    await submit(first.form.value, first.work);
    network.connected = true;
    const [{ id }] = await outbox.list('checkRecord');
    const second = await open(`${id}`);
    expect(await outbox.correct(id, second.work)).toEqual({ text: 'a', photos: [photo] });
    // The network is connected, so the open correction alone keeps the item from being sent.
    await outbox.sendAll();
    expect(arrived).toEqual([]);
    answer = 'refused';
    await submit({ text: 'b', photos: [] }, second.work, id);
    second.leave();
    // The correction takes over the id of the original and replaces its value, so one item is
    // left. Its form is closed, so the next `sendAll` sends it although it was rejected.
    expect(await outbox.list('checkRecord')).toMatchObject([{ id, value: { text: 'b' }, refusal: '任务已结束' }]);
    answer = 'taken';
    await outbox.sendAll();
    expect(arrived).toEqual([{ text: 'b', photos: [] }]);
    await vi.waitFor(() => expect(stored.size).toBe(0));
  });

  it.each([
    ['the form is still open below another screen', false],
    ['the user has deleted the original', true],
  ])('send a corrected item even if %s', async (_case, isDeleted) => {
    const outbox = TestBed.inject(Outbox);
    network.connected = false;
    const first = await open();
    await submit({ text: 'a', photos: [] }, first.work);
    const [{ id }] = await outbox.list('checkRecord');
    const second = await open(`${id}`);
    await outbox.correct(id, second.work);
    // Without the original there is no item to replace, but the correction must still be sent as
    // an item with its own content.
    if (isDeleted) await outbox.remove(id);
    await submit({ text: 'b', photos: [] }, second.work, id);
    network.connected = true;
    await outbox.sendAll();
    expect(arrived).toEqual([{ text: 'b', photos: [] }]);
  });

  it('do not send a rejected item again if the app closes during its correction', async () => {
    const outbox = TestBed.inject(Outbox);
    answer = 'refused';
    const first = await open();
    await write(first.form, 'a');
    const sending = submit(first.form.value, first.work);
    first.leave();
    await sending;
    const [{ id }] = await outbox.list('checkRecord');
    // The form is not closed, so its draft remains in the store, as it does when the app ends.
    // This draft marks the item as being corrected.
    await write((await open(`${id}`)).form, 'b');
    answer = 'taken';
    await outbox.sendAll();
    expect(arrived).toEqual([]);
    // Deletes the draft of the correction together with the item; otherwise the store would not be
    // empty.
    await outbox.remove(id);
    expect(stored.size).toBe(0);
  });

  it('send an item from a full phone, and with a photo that the file server rejects', async () => {
    const { form, work } = await open();
    form.value = { text: 'a', photos: [photo] };
    // The item can't be stored first, so it has to be sent directly from the form. As
    // `takesPhotos` is true, the rejected photo travels inside the item instead of as a URL.
    [isFull, refusesPhotos, answer] = [true, true, 'refused'];
    expect(await submit(form.value, work)).toMatchObject({ msg: '任务已结束' });
    answer = 'taken';
    await submit(form.value, work);
    expect(arrived).toEqual([{ text: 'a', photos: [photo] }]);
  });

  it('send a stored item once if the phone is full and the response gets lost, and then delete it', async () => {
    const outbox = TestBed.inject(Outbox);
    const { work } = await open();
    network.connected = false;
    await submit({ text: 'a', photos: [photo] }, work);
    // The item is already stored, but from here on nothing new can be written, such as its
    // progress. The outbox must still ask the backend before it sends the item again, and deleting
    // it still works.
    [isFull, network.connected, answer] = [true, true, 'lost'];
    await expect(outbox.sendAll()).rejects.toThrow();
    answer = 'taken';
    await outbox.sendAll();
    expect([arrived.length, stored.size]).toEqual([1, 0]);
  });

  it('replace a rejected item by its correction on a full phone', async () => {
    const outbox = TestBed.inject(Outbox);
    answer = 'refused';
    const first = await open();
    const sending = submit({ text: 'a', photos: [] }, first.work);
    first.leave();
    await sending;
    const [{ id }] = await outbox.list('checkRecord');
    const second = await open(`${id}`);
    await outbox.correct(id, second.work);
    [isFull, answer] = [true, 'taken'];
    await submit({ text: 'b', photos: [] }, second.work, id);
    second.leave();
    // Would also send the original if the replacement had not worked, so `arrived` would have more
    // than one entry.
    await outbox.sendAll();
    expect(arrived).toEqual([{ text: 'b', photos: [] }]);
  });

  it('delete a rejected item if its correction was sent from a full phone and only the response got lost', async () => {
    const outbox = TestBed.inject(Outbox);
    answer = 'refused';
    const first = await open();
    const sending = submit({ text: 'a', photos: [] }, first.work);
    first.leave();
    await sending;
    const [{ id }] = await outbox.list('checkRecord');
    const second = await open(`${id}`);
    await outbox.correct(id, second.work);
    [isFull, answer] = [true, 'lost'];
    // A full phone can't keep the item for later, so `submit` rejects and the content stays in the
    // form. With enough space it would resolve to undefined.
    await expect(submit({ text: 'b', photos: [] }, second.work, id)).rejects.toThrow();
    answer = 'taken';
    // The backend already has 'b', so this attempt sends nothing and reports success. The rejected
    // original has to go as well, which leaves no item in the outbox.
    expect(await submit({ text: 'b', photos: [] }, second.work, id)).toMatchObject({ status: 200 });
    expect([arrived.length, await outbox.count()]).toEqual([1, 0]);
  });

  it('send an item once from a full phone if the response gets lost and the user tries again', async () => {
    const { form, work } = await open();
    form.value = { text: 'a', photos: [photo] };
    [isFull, answer] = [true, 'lost'];
    await expect(submit(form.value, work)).rejects.toThrow();
    answer = 'taken';
    expect(await submit(form.value, work)).toMatchObject({ status: 200 });
    expect(arrived).toHaveLength(1);
    // The form is still open here, so this checks that its content no longer counts as unsaved.
    expect(work.isOpen && TestBed.inject(UnsavedWork).exists).toBe(false);
  });

  it('send nothing after another user has logged in', async () => {
    hideDialogs();
    vi.spyOn(console, 'warn').mockReturnValue();
    vi.useFakeTimers();
    const save = vi.fn(() => of(new Unanswered(Date.now())));
    const read = vi.fn(() => of({ text: '' }));
    const form = createInjector().runInContext(() => new RecordForm('alarm', { empty: { text: '' }, read, save }));
    await form.open();
    const { work } = await open();
    const submitBoth = (text: string) => {
      form.value.text = text;
      // `allSettled`, because one submission may reject without stopping the other.
      return Promise.allSettled([form.submit({}), submit({ text, photos: [] }, work)]);
    };
    [isFull, answer] = [true, 'none'];
    await submitBoth('a');
    answer = 'taken';
    // Both submissions wait, because the version 'a' without a response could still arrive after
    // 'b'.
    const waiting = submitBoth('b');
    await vi.advanceTimersByTimeAsync(5000);
    signOut();
    signIn(6);
    // Counts the reads from the new login on. A waiting submission must not even ask the backend
    // on behalf of user 6.
    read.mockClear();
    await vi.advanceTimersByTimeAsync(orderTimeout);
    await waiting;
    // The one save is that of 'a'. Both submissions of 'b' ended without a request when their wait
    // was over.
    expect([save.mock.calls.length, read.mock.calls.length, arrived]).toEqual([1, 0, []]);
    // The session may also end while the photos of a form are processed, before it is submitted.
    await expect(submit({ text: 'c', photos: [] }, work)).rejects.toThrow();
    expect([...stored.keys()].filter((key) => key.startsWith('outbox/6/'))).toEqual([]);
  });
});
