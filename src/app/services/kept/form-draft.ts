import { DestroyRef, ElementRef, Injectable, afterEveryRender, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject, audit, merge, timer } from 'rxjs';
import { KeyValueStore } from '@app/platform/key-value-store';
import { PhoneService } from '@app/platform/phone';
import { ScreenStack } from '@app/services/screen-stack';
import { SignedInState } from '@app/services/session/signed-in-state';
import { holdWork } from '@app/services/unsaved-work';
import { Changes, KeptValue } from './kept-value';

/** Reads and restores the content of a form as a JSON value, photos included. */
export interface FormContent<T> {
  /** The current content; undefined if there is nothing worth storing. */
  read: () => T | undefined;
  /** Shows a stored draft in the form. */
  take: (value: T) => void;
  /** Returns what remains stored after the form was submitted or closed. */
  remainder?: () => T | undefined;
}

/**
 * The pause between two saves is this many times as long as reading the form took, so that long forms stay responsive.
 */
const pausePerReading = 10;

/** Prefix of the storage keys of a user's drafts. */
export const draftPrefix = (userId?: number): string => `begun/${userId}/`;

/** The open forms by the storage key of their draft, the topmost form last. */
@Injectable({ providedIn: 'root' })
export class OpenForms extends Map<string, FormDraft<unknown>[]> {}

/**
 * Stores a form's draft on the phone while the user fills it in, until the form is submitted or closed. If the app or the session
 * ends before, the next form with the same name, user, project and subject restores the draft:
 *
 *     private readonly work = new FormDraft('repair', { read: () => this.form, take: (form) => (this.form = form) });
 *
 *     ngOnInit() {
 *       void this.work.resume(this.orderId);
 *     }
 *
 * An NFC tag or a notification may open the same form a second time. Then the upper form continues the draft, and when it has been
 * submitted, going back skips the lower form.
 */
export class FormDraft<T> {
  private readonly store = inject(KeyValueStore);
  private readonly state = inject(SignedInState);
  private readonly session = this.state.session;
  private readonly userId = this.state.user.id;
  private readonly projectId = this.state.projectId;
  private kept?: KeptValue<T>;
  private readonly hold = holdWork(() => this.isActive && this.text !== this.initialText);
  private readonly destroyed = inject(DestroyRef);
  private readonly open = inject(OpenForms);
  private readonly screens = inject(ScreenStack);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private isActive = false;
  /** The initial content as JSON. There are unsaved changes if the form differs from it. */
  private initialText?: string;
  /** All open forms with the same draft, including this one. */
  private sameForms: FormDraft<unknown>[] = [];
  /** Forms below this one that became obsolete when this one was submitted. */
  private obsoleteForms: FormDraft<unknown>[] = [];
  private pause = 0;

  constructor(
    private readonly name: string,
    private readonly form: FormContent<T>,
  ) {
    const rendered = new Subject<void>();
    // Every change by the user causes a render.
    afterEveryRender({ read: () => rendered.next() });
    merge(rendered.pipe(audit(() => timer(this.pause))), inject(PhoneService).paused)
      .pipe(takeUntilDestroyed())
      .subscribe(() => void this.keep());
    this.destroyed.onDestroy(() => {
      if (this.isActive && !this.isCovered) void (this.isSameSession ? this.leave() : this.keep());
      this.close();
    });
  }

  /** Identifies the record that the form is about. */
  get key(): string | undefined {
    return this.kept?.key;
  }

  /** Whether the form still exists in the same session, without a newer form for the same draft above it. */
  get isOpen(): boolean {
    return !this.destroyed.destroyed && this.isSameSession && !this.isCovered;
  }

  /** Why the form can't be submitted now: a notification may have opened a screen of another project above it. */
  get projectProblem(): string | undefined {
    return this.projectId === this.state.projectId ? undefined : '项目已切换，内容尚未提交';
  }

  /** Throws if the form's session has ended. Then another user may be logged in. */
  assertSession(): void {
    this.state.assertSession(this.session);
  }

  /** Restores the stored draft, if there is one. The subject identifies the record that the form is about. */
  async resume(...subject: (string | number)[]): Promise<void> {
    const kept = this.useKey(this.keyOf(subject));
    // The initial content is not stored as a draft.
    kept.begin(this.form.read());
    this.initialText = this.text;
    const written = await kept.read().catch(() => undefined);
    if (this.destroyed.destroyed) return;
    if (written !== undefined) this.form.take(written);
    // If the same form is open below, it continues the draft, so closing this form unchanged loses nothing.
    if (this.below.length) this.initialText = this.text;
    this.hold(true);
    this.isActive = true;
  }

  /** Stores the draft under another subject, for example when a new record gets its id. */
  async moveTo(...subject: (string | number)[]): Promise<void> {
    const { kept } = this;
    const key = this.keyOf(subject);
    if (!kept || kept.key === key) return;
    this.useKey(key);
    await kept.write(undefined, (changes) => this.write(this.form.read(), changes)).catch(() => undefined);
  }

  /**
   * Stores the draft now. This also happens after each change; call it only before a step that depends on the stored
   * draft.
   */
  async keep(): Promise<void> {
    if (!this.isActive || this.isCovered) return;
    const start = performance.now();
    const written = this.write(this.form.read());
    this.pause = pausePerReading * (performance.now() - start);
    await written.catch((error: unknown) => console.warn('The draft could not be stored', error));
  }

  /**
   * Deletes the draft after the form was submitted. `others` are changes to store in the same transaction. With them,
   * the promise rejects if storing fails, and the form counts as unsaved until `end` is called again without them.
   */
  async end(others?: Changes): Promise<void> {
    this.isActive = false;
    this.obsoleteForms = this.below;
    for (const other of this.obsoleteForms) other.setObsolete(true);
    try {
      await this.write(this.form.remainder?.(), others);
    } catch (error) {
      if (others) {
        this.reactivate();
        throw error;
      }
    }
    if (!others) this.hold(false);
  }

  /** Stores the draft again after submitting has failed, together with other changes. */
  async undoEnd(others?: Changes): Promise<void> {
    this.reactivate();
    await this.write(this.form.read(), others);
  }

  private reactivate(): void {
    this.isActive = true;
    for (const other of this.obsoleteForms) other.setObsolete(false);
  }

  /** Marks the form as obsolete because its content was submitted elsewhere, or as active again. */
  setObsolete(isObsolete: boolean): void {
    this.isActive = !isObsolete;
    this.hold(!isObsolete);
    this.screens.setObsolete(this.element, isObsolete);
  }

  private get text(): string | undefined {
    return JSON.stringify(this.form.read());
  }

  private keyOf(subject: (string | number)[]): string {
    return draftPrefix(this.userId) + [this.projectId, this.name, ...subject].join('/');
  }

  private useKey(key: string): KeptValue<T> {
    this.close();
    this.sameForms = this.open.get(key) ?? [];
    // The user may have closed the form while its record was loading.
    if (!this.destroyed.destroyed) this.sameForms.push(this as FormDraft<unknown>);
    this.open.set(key, this.sameForms);
    return (this.kept = new KeptValue(this.store, key));
  }

  private get position(): number {
    return this.sameForms.indexOf(this as FormDraft<unknown>);
  }

  private get isCovered(): boolean {
    return this.position >= 0 && this.position < this.sameForms.length - 1;
  }

  /** Open forms below this one with the same draft. */
  private get below(): FormDraft<unknown>[] {
    return this.sameForms.slice(0, Math.max(0, this.position)).filter(({ isActive }) => isActive);
  }

  /** Deletes the draft. If the same form is open below, its content is stored instead. */
  private leave(): Promise<void> {
    const next = this.below.at(-1);
    if (!next) return this.end();
    this.close();
    next.kept = this.kept;
    return next.keep();
  }

  private close(): void {
    if (this.position >= 0) this.sameForms.splice(this.position, 1);
  }

  /** Before `resume` is called there is no draft, so only the other changes are stored. */
  private write(value?: T, others: Changes = {}): Promise<void> {
    const store = (changes: Changes = {}) => this.store.write({ ...changes, ...others });
    return this.kept?.write(value, store) ?? store();
  }

  private get isSameSession(): boolean {
    return this.session === this.state.session;
  }
}
