import { inject } from '@angular/core';
import { Observable, ObservableInput, firstValueFrom, from, of } from 'rxjs';
import { BasePageService } from '@app/services/base-page.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { Order, Orders } from '@app/services/orders';
import { PhotoImage, missingPhotos } from '@app/services/photo/photo.service';
import { Missing, isMissing, missingBy } from '@app/services/request/readers';
import { ReplyEnvelope } from '@app/services/request/reply-envelope';
import { deepCopy, formatDate } from '@app/services/utilities';
import { BegunWork } from './begun-work';
import { isEqual, mergeChanges } from './merge-changes';

/** The photo box of a form, as far as the form uses it. */
interface PhotoBox {
  /** Resolves once a photo that was just taken is in the box. */
  settled?(): Promise<void>;
  startUpload(): Promise<string[]>;
}

/** What is special about a form. `T` holds the fields that it shows and saves. */
export interface RecordPlan<T extends object> {
  /** The value of a record that is not stored yet, and of each field that a stored record lacks. Without it, what `fields` holds at first. */
  empty?: T;
  /** Reads and shows the value where the fields of the form are kept in objects of their own. */
  fields?: { read: () => T; show: (value: T) => void };
  /** Reads the stored record, which may have more fields; emits undefined when there is none. A form that only adds records has no `read`. */
  read?: () => Observable<Partial<T> | undefined | Missing>;
  /** Why the value can't be saved, as a message for the user. */
  findProblem?: (value: T) => string | undefined;
  /** Sends the value: the newest stored record with the user's changes. */
  save: (value: T, stored: T) => ObservableInput<ReplyEnvelope>;
  /** The photo box, and the field that gets the URLs of its photos. */
  photos?: { box: () => PhotoBox | undefined; field: keyof T };
  /** Recognises rows that were added here and are stored meanwhile: gives them their ids, and adds them to `before` as they were sent. */
  recognise?: (value: T, stored: T, before: T) => void;
  /** The record belongs to the day on which it is saved; a user who began it earlier is told so, with its name. */
  daily?: string;
}

interface Begun<T> {
  before: T;
  value: T;
  images: PhotoImage[];
  day: string;
  sentAt?: number;
}

/**
 * A form about a stored record, from reading to saving. It is shown once the record is known, keeps on the phone what its user
 * changes, and saves only his changes on top of the newest record, so that no change of a colleague is undone.
 *
 *     readonly form = new RecordForm('repair', { empty, read: () => this.find(), save: (repair) => this.service.save(repair) });
 *
 *     ngOnInit() {
 *       void this.form.open(this.orderId);
 *     }
 */
export class RecordForm<T extends object> {
  /** Photos that are not uploaded yet, or not saved. */
  readonly images: PhotoImage[] = [];
  /** Whether the record is known: before, there is nothing to show. */
  isOpen = false;
  /** Why the record could not be read. */
  missing?: Missing;
  readonly saving = new OneAtATime();
  private own = {} as T;
  private before = {} as T;
  private subject: (string | number)[] = [];
  /** When the value was last sent, if the reply is not known. */
  private sentAt?: number;
  private readonly orders = inject(Orders);
  private readonly basePageService = inject(BasePageService);
  private readonly work: BegunWork<Begun<T>>;

  constructor(
    name: string,
    private readonly plan: RecordPlan<T>,
  ) {
    if (plan.empty && !plan.fields) this.show(plan.empty);
    this.work = new BegunWork<Begun<T>>(name, {
      read: () => (this.isChanged ? this.begun : undefined),
      // Earlier versions of the app have kept forms in other ways.
      take: (begun) => begun.before && this.resume(begun),
    });
  }

  /** Whether the user has left the form, or the session has ended. */
  get isLeft(): boolean {
    return !this.work.isOpen;
  }

  /** What the template shows and changes. */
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

  /** Reads the record, and takes up what its user has begun to change. The subject tells the record apart from others of its kind. */
  async open(...subject: (string | number)[]): Promise<void> {
    this.subject = subject;
    this.isOpen = false;
    this.missing = undefined;
    this.images.length = 0;
    const stored = await this.read();
    if (isMissing(stored)) {
      this.missing = stored;
      return;
    }
    this.show(stored);
    await this.work.resume(...subject);
    this.isOpen = true;
  }

  /** Reads the record again after a failure. */
  retry(): void {
    void this.open(...this.subject);
  }

  /** Called when a part of the record was saved, under which subject the rest is kept. */
  async savedAs(stored: T, ...subject: (string | number)[]): Promise<void> {
    this.before = deepCopy(stored);
    this.subject = subject;
    await this.work.moveTo(...subject);
  }

  /** Takes back what the user has changed. */
  revert(): void {
    this.images.length = 0;
    this.value = deepCopy(this.before);
  }

  /** Begins another record after the last one was saved. */
  async reset(): Promise<void> {
    this.images.length = 0;
    this.show(this.plan.empty ?? this.value);
    await this.work.resume(...this.subject);
  }

  /** Saves the value and then leaves the screen, unless `leave` says otherwise. */
  submit(order: Order, options: { leave?: () => void; save?: RecordPlan<T>['save'] } = {}): Promise<void> {
    const { leave = this.basePageService.wayBack(), save = this.plan.save } = options;
    return this.saving.run(async () => {
      await this.plan.photos?.box()?.settled?.();
      const problem = this.plan.findProblem?.(this.value);
      if (problem) return this.basePageService.incomplete(problem);
      const written = deepCopy(this.begun);
      const arrived = this.plan.read && (() => this.isStored(written));
      // To save the same fields again does no harm; new rows would be there twice.
      const isRepeatable = !!this.plan.read && !this.plan.recognise && !order.arrived;
      const noteSentAt = (sentAt?: number) => {
        this.sentAt = sentAt;
        return this.work.keep();
      };
      const content = [this.value, this.images.map(({ name }) => name)];
      if (
        !(await this.orders.send(() => this.save(written, save), {
          arrived,
          isRepeatable,
          content,
          sentAt: this.sentAt,
          noteSentAt,
          ...order,
        }))
      )
        return;
      await this.work.end();
      leave();
    });
  }

  private get begun(): Begun<T> {
    const { before, value, images, sentAt } = this;
    return { before, value, images, day: formatDate(new Date()), sentAt };
  }

  private async save(written: Begun<T>, save: RecordPlan<T>['save']): Promise<ReplyEnvelope> {
    const uploadProblem = await this.uploadPhotos(written);
    if (uploadProblem) return { msg: uploadProblem };
    const stored = await this.read();
    if (isMissing(stored)) return { msg: stored.why };
    const merged = this.merge(written, stored);
    const problem = this.plan.findProblem?.(merged);
    return problem ? { msg: problem } : firstValueFrom(from(save(merged, stored)));
  }

  /** Resolves to a message for the user when it failed. */
  private async uploadPhotos({ value }: Begun<T>): Promise<string | undefined> {
    const { photos } = this.plan;
    try {
      const urls = (await photos?.box()?.startUpload()) ?? [];
      if (photos) value[photos.field] = [...new Set([...urls, ...(value[photos.field] as string[])])] as T[keyof T];
      return undefined;
    } catch (failure) {
      return missingPhotos(failure).why;
    }
  }

  /** Whether nothing is left to change in the stored record. */
  private async isStored(written: Begun<T>): Promise<boolean | Missing> {
    const stored = await this.read();
    return isMissing(stored) ? stored : isEqual(this.merge(written, stored), stored);
  }

  private merge({ before, value }: Pick<Begun<T>, 'before' | 'value'>, stored: T): T {
    this.plan.recognise?.(value, stored, before);
    return mergeChanges(before, value, stored);
  }

  private async read(): Promise<T | Missing> {
    const { read, empty = this.value } = this.plan;
    const stored = await firstValueFrom(read?.() ?? of(undefined)).catch(missingBy);
    if (isMissing(stored)) return stored;
    const fields = Object.entries(empty).map(([field, value]) => [field, stored?.[field as keyof T] ?? (value as unknown)]);
    return Object.fromEntries(fields) as T;
  }

  private show(record: T): void {
    this.before = deepCopy(record);
    this.value = deepCopy(record);
  }

  private resume({ before, value, images, day, sentAt }: Begun<T>): void {
    this.sentAt = sentAt;
    const { daily, photos } = this.plan;
    const stored = photos ? (this.value[photos.field] as string[]) : [];
    this.value = this.merge({ before, value }, this.value);
    this.images.push(...images.filter(({ address = '' }) => !stored.includes(address)));
    if (daily && day !== formatDate(new Date())) {
      void this.basePageService.alert({ message: `${day}已过，内容已填入今日${daily}。` });
    }
  }
}
