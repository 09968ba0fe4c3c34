import { DestroyRef, ElementRef, Injectable, afterEveryRender, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject, audit, merge, timer } from 'rxjs';
import { KeyValueStore } from '@app/platform/key-value-store';
import { PhoneService } from '@app/platform/phone';
import { ScreenStack } from '@app/services/screen-stack';
import { SignedInState } from '@app/services/session/signed-in-state';
import { holdWork } from '@app/services/unsaved-work';
import { Changes, KeptValue } from './kept-value';

/** A form as a value: all that its user has written and chosen, photos included. */
export interface Written<T> {
  /** Nothing while there is nothing that its user would miss. */
  read: () => T | undefined;
  /** Shows what was written earlier. */
  take: (value: T) => void;
}

/** What is written is kept at once. But to read a long form takes time: the pause after it is so many times as long. */
const pausePerReading = 10;

/** So begin the keys of all that a user has begun; they end with what it is about. */
export const begunBy = (userId?: number): string => `begun/${userId}/`;

/** The forms that are open about each subject, the latest last. */
@Injectable({ providedIn: 'root' })
export class OpenForms extends Map<string, BegunWork<unknown>[]> {}

/**
 * What a user writes in a form is kept on the phone as he writes it, for him, his project and what the form is about, until he
 * leaves the form or hands it in. When the phone ends the app, or the session ends, it is there again in the next form of this
 * kind. A form says so among its fields, and calls `resume` once it shows what it begins with:
 *
 *     private readonly work = new BegunWork('repair', { read: () => this.form, take: (form) => (this.form = form) });
 *
 *     ngOnInit() {
 *       void this.work.resume(this.orderId);
 *     }
 *
 * A tag or a notice may lead to the same subject again, above the form. The later form goes on with the words then; once it has
 * handed them in, its user passes the form below on his way back.
 */
export class BegunWork<T> {
  private readonly store = inject(KeyValueStore);
  private readonly state = inject(SignedInState);
  private readonly session = this.state.session;
  private readonly userId = this.state.user.id;
  private readonly projectId = this.state.projectId;
  private kept?: KeptValue<T>;
  private readonly hold = holdWork(() => this.isKept && this.text !== this.begun);
  private readonly destroyed = inject(DestroyRef);
  private readonly open = inject(OpenForms);
  private readonly screens = inject(ScreenStack);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private isKept = false;
  /** The value at the start as JSON. The user has changes to lose when the form differs from it. */
  private begun?: string;
  /** Those about the same subject, this one included. */
  private same: BegunWork<unknown>[] = [];
  /** Those below whose words were handed in from here. */
  private passed: BegunWork<unknown>[] = [];
  private pause = 0;

  constructor(
    private readonly name: string,
    private readonly form: Written<T>,
  ) {
    const rendered = new Subject<void>();
    // Whatever the user does shows.
    afterEveryRender({ read: () => rendered.next() });
    merge(rendered.pipe(audit(() => timer(this.pause))), inject(PhoneService).paused)
      .pipe(takeUntilDestroyed())
      .subscribe(() => void this.keep());
    this.destroyed.onDestroy(() => {
      if (this.isKept && !this.isCovered) void (this.isOurs ? this.leave() : this.keep());
      this.close();
    });
  }

  /** Its user still has it before him, or below another screen. */
  get isOpen(): boolean {
    return !this.destroyed.destroyed && this.isOurs && !this.isCovered;
  }

  /** Takes up what was written earlier about the same subject, if anything was. */
  async resume(...subject: (string | number)[]): Promise<void> {
    const kept = this.keepUnder(this.keyOf(subject));
    // What is written from now on counts.
    kept.begin(this.form.read());
    this.begun = this.text;
    const written = await kept.read().catch(() => undefined);
    if (this.destroyed.destroyed) return;
    if (written !== undefined) this.form.take(written);
    // A form below still holds the value that was taken up here.
    if (this.below.length) this.begun = this.text;
    this.hold(true);
    this.isKept = true;
  }

  /** Called when it turns out to be about something else: there it will be found again. */
  async moveTo(...subject: (string | number)[]): Promise<void> {
    const { kept } = this;
    const key = this.keyOf(subject);
    if (!kept || kept.key === key) return;
    this.keepUnder(key);
    await kept.write(undefined, (changes) => this.write(this.form.read(), changes)).catch(() => undefined);
  }

  /** Happens by itself, a moment after each change; called before a step that must not be forgotten, whatever ends the app. */
  async keep(): Promise<void> {
    if (!this.isKept || this.isCovered) return;
    const start = performance.now();
    const written = this.write(this.form.read());
    this.pause = pausePerReading * (performance.now() - start);
    await written.catch((error: unknown) => console.warn('What is written is not kept', error));
  }

  /**
   * Called when it is handed in: nothing is kept any more, from the moment on in which the other changes are stored. Fails only
   * where these can't be: what the backend has is done, whatever the phone still keeps of it. With other changes it is only on its
   * way, and its screen is guarded until this is called without any.
   */
  async end(others?: Changes): Promise<void> {
    this.isKept = false;
    this.passed = this.below;
    for (const other of this.passed) other.pass(true);
    try {
      await this.write(undefined, others);
    } catch (error) {
      if (others) {
        this.takeBack();
        throw error;
      }
    }
    if (!others) this.hold(false);
  }

  /** Called when it could not be handed in: it is kept on, from the moment on in which the other changes are stored. */
  async goOn(others?: Changes): Promise<void> {
    this.takeBack();
    await this.write(this.form.read(), others);
  }

  private takeBack(): void {
    this.isKept = true;
    for (const other of this.passed) other.pass(false);
  }

  /** Whether what is written here is handed in elsewhere: there is nothing left to do in the form then. */
  pass(isOver: boolean): void {
    this.isKept = !isOver;
    this.hold(!isOver);
    this.screens.pass(this.element, isOver);
  }

  private get text(): string | undefined {
    return JSON.stringify(this.form.read());
  }

  private keyOf(subject: (string | number)[]): string {
    return begunBy(this.userId) + [this.projectId, this.name, ...subject].join('/');
  }

  private keepUnder(key: string): KeptValue<T> {
    this.close();
    this.same = this.open.get(key) ?? [];
    this.same.push(this as BegunWork<unknown>);
    this.open.set(key, this.same);
    return (this.kept = new KeptValue(this.store, key));
  }

  private get place(): number {
    return this.same.indexOf(this as BegunWork<unknown>);
  }

  private get isCovered(): boolean {
    return this.place >= 0 && this.place < this.same.length - 1;
  }

  /** Those whose words would be handed in twice. */
  private get below(): BegunWork<unknown>[] {
    return this.same.slice(0, Math.max(0, this.place)).filter(({ isKept }) => isKept);
  }

  /** A form below goes on as it was. */
  private leave(): Promise<void> {
    const next = this.below.at(-1);
    if (!next) return this.end();
    this.close();
    next.kept = this.kept;
    return next.keep();
  }

  private close(): void {
    if (this.place >= 0) this.same.splice(this.place, 1);
  }

  /** Before it has begun there is nothing of it to change. */
  private write(value?: T, others: Changes = {}): Promise<void> {
    const store = (changes: Changes = {}) => this.store.write({ ...changes, ...others });
    return this.kept?.write(value, store) ?? store();
  }

  private get isOurs(): boolean {
    return this.session === this.state.session;
  }
}
