import { inject } from '@angular/core';
import { EmptyError, Observable, ObservableInput, firstValueFrom, from, of } from 'rxjs';
import { BasePageService } from '@app/services/base-page.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { Order, Orders } from '@app/services/orders';
import { PhotoImage, missingPhotos } from '@app/services/photo/photo.service';
import { mayBeInProgress } from '@app/services/request/http-options';
import { Missing, Unanswered, isMissing, missingBy } from '@app/services/request/readers';
import { ReplyEnvelope, isSuccess } from '@app/services/request/reply-envelope';
import { deepCopy, formatDate } from '@app/services/utilities';
import { FormDraft } from './form-draft';
import { isEqual, mergeChanges } from './merge-changes';

/** The part of a form's photo component that is used here. */
interface PhotoBox {
  /** Resolves when a photo that was just taken has been added. */
  settled?(): Promise<void>;
  startUpload(): Promise<string[]>;
}

/** Configuration of a `RecordForm`. `T` contains the fields that the form shows and saves. */
export interface RecordPlan<T extends object> {
  /**
   * Default values for a new record, and for fields that are missing or empty texts in a stored record. By default, the
   * initial values of the form.
   */
  empty?: T;
  /** Reads and sets the fields, if the page stores them in its own properties. */
  fields?: { read: () => T; show: (value: T) => void };
  /**
   * Loads the stored record, which may have more fields. Emits undefined if there is none. Omit it in forms that only
   * add records.
   */
  read?: () => Observable<Partial<T> | undefined | Missing>;
  /** Returns an error message if the value can't be saved. */
  findProblem?: (value: T) => string | undefined;
  /**
   * Sends the value, which is the latest stored record with the user's changes. `previous` is the value that was sent before, if
   * it got no response.
   */
  save: (value: T, stored: T, previous?: T) => ObservableInput<ReplyEnvelope>;
  /** The photo component, and the field for the URLs of its photos. */
  photos?: { box: () => PhotoBox | undefined; field: keyof T };
  /**
   * Finds the rows of the form that were saved after it was loaded, sets their ids, and adds them to `before` as they
   * were sent.
   */
  recognise?: (value: T, stored: T, before: T) => void;
  /**
   * Name of a record that belongs to the day of saving. A message with this name warns the user if the draft is from an
   * earlier day.
   */
  daily?: string;
}

/** An order whose `arrived` gets the submitted value, because the user may have changed the form since. */
export type FormOrder<T> = Omit<Order, 'arrived'> & { arrived?: (sent: T) => ReturnType<NonNullable<Order['arrived']>> };

/** The content of the form, and the record as it was before the user changed it. */
interface Version<T> {
  before: T;
  value: T;
}

interface Draft<T> extends Version<T> {
  images: PhotoImage[];
  day: string;
  sent?: Submission<T>;
}

/** What is left of a draft after the form was submitted or closed, while a submission may still arrive. */
interface Remainder<T> {
  sent: Submission<T>;
}

/** The fields and the names of the photos, to compare a submission with the next one. */
const contentOf = ({ value, images }: { value: unknown; images: PhotoImage[] }) =>
  deepCopy([value, images.map(({ name }) => name)]);

/** A submission, until it gets a response. */
interface Submission<T> extends Version<T> {
  content: unknown;
  /** Whether it was sent by the `save` function of the plan. */
  isRegular: boolean;
  sentAt: number;
  isResent?: boolean;
  /**
   * Whether it changes the stored record, or repeats a submission that has changed it. Otherwise, loading the record does
   * not show whether it has arrived.
   */
  hasEffect?: boolean;
}

const isUnderWay = <T>(sent?: Submission<T>): sent is Submission<T> => !!sent && mayBeInProgress(sent.sentAt);

/**
 * A form that loads a record, lets the user edit it, and saves it. Unsaved changes are stored on the phone as a draft. Saving applies
 * only the user's changes to the latest stored record, so that it does not overwrite changes by other users.
 *
 *     readonly form = new RecordForm('repair', { empty, read: () => this.find(), save: (repair) => this.service.save(repair) });
 *
 *     ngOnInit() {
 *       void this.form.open(this.orderId);
 *     }
 */
export class RecordForm<T extends object> {
  /** New photos that are not saved yet. */
  readonly images: PhotoImage[] = [];
  /** Whether the record has been loaded. */
  isOpen = false;
  /** Why the record could not be loaded. */
  missing?: Missing;
  readonly saving = new OneAtATime();
  private own = {} as T;
  private defaults = {} as T;
  private before = {} as T;
  private subject: (string | number)[] = [];
  private sent?: Submission<T>;
  private readonly orders = inject(Orders);
  private readonly basePageService = inject(BasePageService);
  private readonly work: FormDraft<Draft<T> | Remainder<T>>;

  constructor(
    name: string,
    private readonly plan: RecordPlan<T>,
  ) {
    if (plan.empty && !plan.fields) this.show(plan.empty);
    this.work = new FormDraft<Draft<T> | Remainder<T>>(name, {
      read: () => (this.isChanged ? this.draft : undefined),
      take: (draft) => {
        if ('before' in draft) this.resume(draft);
        else if (isUnderWay(draft.sent)) this.sent = draft.sent;
      },
      remainder: () => (isUnderWay(this.sent) ? { sent: this.sent } : undefined),
    });
  }

  get isLeft(): boolean {
    return !this.work.isOpen;
  }

  /** Whether the buttons that save are enabled. */
  get canSave(): boolean {
    return this.isOpen && !this.saving.busy;
  }

  /** The fields, for binding in the template. */
  get value(): T {
    return this.plan.fields?.read() ?? this.own;
  }

  set value(value: T) {
    if (this.plan.fields) this.plan.fields.show(value);
    else this.own = value;
  }

  get isChanged(): boolean {
    return this.isOpen && (this.images.length > 0 || !isEqual(this.before, this.value));
  }

  /** Loads the record and restores the user's draft. The subject, for example an id, identifies the record. */
  async open(...subject: (string | number)[]): Promise<void> {
    this.subject = subject;
    this.isOpen = false;
    this.missing = undefined;
    this.sent = undefined;
    this.images.length = 0;
    this.defaults = deepCopy(this.plan.empty ?? this.value);
    const stored = await this.read();
    if (isMissing(stored)) {
      this.missing = stored;
      return;
    }
    this.show(stored);
    await this.work.resume(...subject);
    this.isOpen = true;
    if (this.sent && !this.isChanged && this.contains(stored, this.sent))
      void this.basePageService.toast({ message: '上次提交已经成功', duration: 2000 });
  }

  retry(): void {
    void this.open(...this.subject);
  }

  /** Call this after saving a part of the record. The draft of the rest is stored under the new subject. */
  async savedAs(stored: T, ...subject: (string | number)[]): Promise<void> {
    const { before, value } = this;
    this.value = this.merge({ before, value }, deepCopy(stored));
    this.before = deepCopy(stored);
    this.images.push(...this.withoutStored(this.images.splice(0)));
    this.subject = subject;
    await this.work.moveTo(...subject);
  }

  revert(): void {
    this.images.length = 0;
    this.value = deepCopy(this.before);
  }

  /** Starts a new record after the last one was saved. */
  async reset(): Promise<void> {
    this.images.length = 0;
    this.defaults = deepCopy(this.plan.empty ?? this.value);
    this.show(this.defaults);
    await this.work.resume(...this.subject);
  }

  /** Makes a selection for the user. If the form was unchanged, it still counts as unchanged. */
  preselect(select: () => void): void {
    const { isChanged } = this;
    select();
    if (!isChanged) this.before = deepCopy(this.value);
  }

  /** Saves the value, then calls `leave`, which goes back by default. */
  submit(order: FormOrder<T>, options: { leave?: () => void; save?: RecordPlan<T>['save'] } = {}): Promise<void> {
    const { leave = this.basePageService.wayBack(), save = this.plan.save } = options;
    return this.saving.run(async () => {
      await this.plan.photos?.box()?.settled?.();
      const problem = this.plan.findProblem?.(this.value);
      if (problem) return this.basePageService.incomplete(problem);
      const { before, value, sent } = this;
      const isRegular = save === this.plan.save;
      const submission = deepCopy({ before, value, content: contentOf(this), isRegular, sentAt: 0 });
      const previous = sent && { ...this.orderFor(sent, order), sentAt: sent.sentAt, isResent: sent.isResent };
      const whole = { ...this.orderFor(submission, order), previous };
      if (!(await this.orders.send(() => this.save(submission, save), whole))) return;
      // If it was sent twice, the other request may still arrive.
      if (!this.sent?.isResent) this.sent = undefined;
      await this.work.end();
      leave();
    });
  }

  private get draft(): Draft<T> {
    const { before, value, images, sent } = this;
    return { before, value, images, day: formatDate(new Date()), sent };
  }

  private orderFor(submission: Submission<T>, order: FormOrder<T>): Order {
    const { read, recognise } = this.plan;
    const { arrived } = order;
    const isUpdate = !!read && !arrived;
    return {
      isUpdate,
      // Saving the same fields again does no harm, but new rows would be added twice.
      isRepeatable: isUpdate && !recognise,
      content: [submission.content, submission.isRegular],
      // Not the URL, because it may contain data that change with the record.
      record: this.work.key,
      ...order,
      arrived: arrived ? () => arrived(submission.value) : read && (() => this.isStored(submission)),
    };
  }

  private async save(submission: Submission<T>, save: RecordPlan<T>['save']): Promise<ReplyEnvelope> {
    const uploadProblem = await this.uploadPhotos(submission);
    if (uploadProblem) return { msg: uploadProblem };
    const stored = await this.read();
    if (isMissing(stored)) return { msg: stored.why };
    const { sent } = this;
    const hasArrived = !!this.plan.read && !!sent && this.contains(stored, sent);
    // Otherwise, a field that the user has set back to its first value would seem unchanged.
    if (hasArrived) this.before = submission.before = deepCopy(sent.value);
    const merged = this.merge(submission, stored);
    const problem = this.work.projectProblem ?? this.plan.findProblem?.(merged);
    if (problem) return { msg: problem };
    submission.hasEffect = hasArrived || !isEqual(merged, stored);
    const isResent = !!this.plan.read && isEqual(sent?.content, submission.content);
    await this.noteSent({ ...submission, sentAt: Date.now(), isResent });
    this.work.assertSession();
    const reply = await firstValueFrom(from(save(merged, stored, sent?.value))).catch(async (failure: unknown) => {
      // A request before the order has failed. But if the session has ended, the backend may have executed the order.
      if (!(failure instanceof EmptyError)) await this.noteSent(sent);
      throw failure;
    });
    // After a rejection, an earlier submission may still have succeeded.
    if (!isSuccess(reply) && !(reply instanceof Unanswered)) await this.noteSent(sent);
    return reply;
  }

  /** Stores the submission, in case the app closes before there is a response. */
  private noteSent(sent?: Submission<T>): Promise<void> {
    this.sent = sent;
    return this.work.keep();
  }

  /** Resolves to an error message if the upload failed. */
  private async uploadPhotos({ value }: Version<T>): Promise<string | undefined> {
    const { photos } = this.plan;
    try {
      const urls = (await photos?.box()?.startUpload()) ?? [];
      if (photos) value[photos.field] = [...new Set([...urls, ...(value[photos.field] as string[])])] as T[keyof T];
      return undefined;
    } catch (failure) {
      return missingPhotos(failure).why;
    }
  }

  private async isStored(sent: Submission<T>): Promise<boolean | Missing> {
    const stored = await this.read();
    return isMissing(stored) ? stored : this.contains(stored, sent);
  }

  /** Whether the stored record contains the changes of a submission. */
  private contains(stored: T, sent: Submission<T>): boolean {
    return !!sent.hasEffect && isEqual(this.merge(sent, stored), stored);
  }

  private merge({ before, value }: Version<T>, stored: T): T {
    this.plan.recognise?.(value, stored, before);
    return mergeChanges(before, value, stored);
  }

  private async read(): Promise<T | Missing> {
    const stored = await firstValueFrom(this.plan.read?.() ?? of(undefined)).catch(missingBy);
    if (isMissing(stored)) return stored;
    const isGiven = (value: unknown) => value !== undefined && value !== '';
    const given = Object.entries(stored ?? {}).filter(([field, value]) => field in this.defaults && isGiven(value));
    return { ...this.defaults, ...Object.fromEntries(given) };
  }

  private withoutStored(images: PhotoImage[]): PhotoImage[] {
    const { photos } = this.plan;
    const stored = photos ? (this.before[photos.field] as string[]) : [];
    return images.filter(({ address = '' }) => !stored.includes(address));
  }

  private show(record: T): void {
    this.before = deepCopy(record);
    this.value = deepCopy(record);
  }

  private resume({ before, value, images, day, sent }: Draft<T>): void {
    const isResent = isEqual(sent?.content, contentOf({ value, images }));
    const { daily } = this.plan;
    this.value = this.merge({ before, value }, this.value);
    this.images.push(...this.withoutStored(images));
    // The stored record may have changed since the submission, but the user has not changed the form.
    this.sent = sent && isResent ? { ...sent, content: contentOf(this) } : sent;
    if (daily && day !== formatDate(new Date())) {
      void this.basePageService.alert({ message: `${day}已过，内容已填入今日${daily}。` });
    }
  }
}
