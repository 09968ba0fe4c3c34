import { DestroyRef, afterEveryRender, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject, audit, merge, timer } from 'rxjs';
import { KeyValueStore } from '@app/platform/key-value-store';
import { PhoneService } from '@app/platform/phone';
import { holdWork } from '@app/services/screen-stack';
import { SignedInState } from '@app/services/session/signed-in-state';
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
 */
export class BegunWork<T> {
  private readonly store = inject(KeyValueStore);
  private readonly state = inject(SignedInState);
  private readonly session = this.state.session;
  private readonly userId = this.state.user.id;
  private readonly projectId = this.state.projectId;
  private kept?: KeptValue<T>;
  private readonly hold = holdWork();
  private readonly destroyed = inject(DestroyRef);
  private isKept = false;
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
      if (this.isKept) void (this.isOurs ? this.end() : this.keep());
    });
  }

  /** Its user still has it before him, or below another screen. */
  get isOpen(): boolean {
    return !this.destroyed.destroyed && this.isOurs;
  }

  /** Takes up what was written earlier about the same subject, if anything was. */
  async resume(...subject: (string | number)[]): Promise<void> {
    this.kept = new KeptValue(this.store, begunBy(this.userId) + [this.projectId, this.name, ...subject].join('/'));
    // What is written from now on counts.
    this.kept.begin(this.form.read());
    const written = await this.kept.read().catch(() => undefined);
    if (this.destroyed.destroyed) return;
    if (written !== undefined) this.form.take(written);
    this.hold(true);
    this.isKept = true;
  }

  /**
   * Called when it is handed in: nothing is kept any more, from the moment on in which the other changes are stored. Fails only
   * where these can't be: what the backend has is done, whatever the phone still keeps of it.
   */
  async end(others?: Changes): Promise<void> {
    this.isKept = false;
    try {
      await this.write(undefined, others);
    } catch (error) {
      if (others) {
        this.isKept = true;
        throw error;
      }
    }
    this.hold(false);
  }

  /** Called when it could not be handed in: it is kept on, from the moment on in which the other changes are stored. */
  async goOn(others: Changes = {}): Promise<void> {
    this.hold(true);
    this.isKept = true;
    await this.write(this.form.read(), others);
  }

  /** Before it has begun there is nothing of it to change. */
  private write(value?: T, others: Changes = {}): Promise<void> {
    return this.kept?.write(value, others) ?? this.store.write(others);
  }

  private get isOurs(): boolean {
    return this.session === this.state.session;
  }

  private async keep(): Promise<void> {
    if (!this.isKept) return;
    const start = performance.now();
    const written = this.write(this.form.read());
    this.pause = pausePerReading * (performance.now() - start);
    await written.catch((error: unknown) => console.warn('What is written is not kept', error));
  }
}
