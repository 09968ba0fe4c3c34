import { Injectable, Injector, inject } from '@angular/core';
import { KeyValueStore } from '@app/platform/key-value-store';
import { NetworkService } from '@app/platform/network';
import { EventsService } from '@app/services/events.service';
import { StorageService } from '@app/services/offline/storage.service';
import { PhotoService, RefusedPhoto } from '@app/services/photo/photo.service';
import { RefreshService } from '@app/services/refresh.service';
import { askUntilExpired, mayBeInProgress } from '@app/services/request/http-options';
import { ReplyEnvelope, isSuccess } from '@app/services/request/reply-envelope';
import { SharedWork } from '@app/services/shared-work';
import { SignedInState } from '@app/services/session/signed-in-state';
import { BegunWork, begunBy } from './begun-work';
import { HandedIn, Kind, deliveries } from './deliveries';
import { Delivery } from './delivery';
import { formerQueue } from './former-queue';
import { KeptValue, StoreChanges, photosIn, withAddress } from './kept-value';

/** Milliseconds after which what got no answer is sent again. */
const shortestPause = 15_000;
const longestPause = 300_000;
/** The backend has it, or its user wants it no more. */
const settled: ReplyEnvelope = { status: 200 };

/** The form in which it was written. */
type HandingIn = Pick<BegunWork<unknown>, 'isOpen' | 'end' | 'goOn' | 'pass'>;

/** What its user has handed in and the backend may not have. */
export interface Waiting<T> {
  /** The later one is the greater. */
  id: number;
  kind: Kind;
  value: T;
  /** When it was sent, if no answer came: the backend may have it. */
  sentAt?: number;
  /** Why the backend did not take it. */
  refusal?: string;
}

/**
 * The one road of what must reach the backend once: it is stored on the phone first, its photos are uploaded, it is sent, and
 * removed when the backend has it. So it outlives a lost network, the end of the app and that of the session. A kind of it says
 * how it is sent, and how the backend is asked for it when no answer came.
 */
@Injectable({ providedIn: 'root' })
export class Outbox {
  private readonly state = inject(SignedInState);
  private readonly store = inject(KeyValueStore);
  private readonly network = inject(NetworkService);
  private readonly photoService = inject(PhotoService);
  private readonly eventsService = inject(EventsService);
  private readonly refreshService = inject(RefreshService);
  private readonly storageService = inject(StorageService);
  private readonly injector = inject(Injector);
  private readonly sending = new SharedWork<ReplyEnvelope>();
  private readonly runs = new SharedWork<void>();
  private readonly takingOver = new SharedWork<void>();
  private pause = shortestPause;
  private later?: ReturnType<typeof setTimeout>;
  private last = 0;
  /** What its user has deleted while it was under way. */
  private readonly deleted = new Set<string>();
  /** The forms in which refused ones are corrected, by their numbers. */
  private readonly corrections = new Map<number, HandingIn>();
  /** The newest state of items of which a full phone could not store it, by their keys. */
  private readonly unstored = new Map<string, Waiting<unknown>>();
  /** The number under which a form was sent from a full phone, for its next attempt. */
  private readonly attempts = new WeakMap<HandingIn, number>();

  /**
   * Hands a form in. Gives the backend's answer, or nothing when there was none and it waits on the phone. After a refusal the
   * form is its user's again, if he has not left it. Fails when the phone has no room for it and the backend gave no answer.
   * What corrects a refused one takes its place.
   */
  async submit<K extends Kind>(
    kind: K,
    value: HandedIn<K>,
    form: HandingIn,
    corrected?: number,
  ): Promise<ReplyEnvelope | undefined> {
    // In the order in which they were made, also within one millisecond.
    this.last = Math.max(Date.now(), this.last + 1);
    const item: Waiting<HandedIn<K>> = { id: corrected ?? this.attempts.get(form) ?? this.last, kind, value };
    const kept = this.keptAs<HandedIn<K>>(item.id);
    if (await this.hasArrived(item.id)) {
      await form.end();
      return settled;
    }
    this.deleted.delete(kept.key);
    if (corrected) await kept.read();
    const isStored = await kept
      .write(item, (changes) => form.end(changes))
      .then(
        () => true,
        () => false,
      );
    try {
      const reply = await this.sending.run(kept.key, () => this.deliver(item, false, isStored ? kept : undefined));
      if (isSuccess(reply)) {
        await form.end();
        // Without room for the correction the refused one is still there.
        if (corrected && !isStored) await this.remove(corrected);
        void this.sendAll().catch(() => undefined);
      } else if (form.isOpen) {
        // A full phone has no room for the form, which still shows what is written.
        if (corrected) await form.goOn().catch(() => undefined);
        else await this.forget(kept, (changes) => form.goOn(changes)).catch(() => this.forget(kept));
      } else if (isStored) {
        // It waits here with its reason, though its form may lie below another.
        form.pass(true);
      }
      return reply;
    } catch (failure) {
      if (!isStored) {
        // Its words have not left the form.
        this.attempts.set(form, item.id);
        throw failure;
      }
      await form.end();
      // It waits like any other now, though its form may still be open below another screen.
      this.corrections.delete(item.id);
      this.tell();
      this.tryLater();
      return undefined;
    }
  }

  /** What waits of a kind, the oldest first. Its photos are left out. */
  async list<K extends Kind>(kind: K): Promise<Waiting<HandedIn<K>>[]> {
    return (await this.all<HandedIn<K>>()).filter((item) => item.kind === kind);
  }

  /** How much waits, of all kinds. */
  async count(): Promise<number> {
    return (await this.all()).length;
  }

  /** One of them with its photos. */
  read<T>(id: number): Promise<Waiting<T> | undefined> {
    return this.readNewest(this.keptAs<T>(id));
  }

  async remove(id: number): Promise<void> {
    const kept = this.keptAs(id);
    const item = await this.readNewest(kept);
    const correction = item && (await this.findCorrection(item));
    await this.forget(kept);
    await correction?.read();
    await correction?.write();
    this.tell();
  }

  /**
   * Gives what was refused to a form that corrects it, and does not send it while that is open. Nothing when it got through
   * after all, or may have.
   */
  async correct<T>(id: number, form: HandingIn): Promise<T | undefined> {
    this.corrections.set(id, form);
    await this.sending.get(this.keptAs(id).key)?.catch(() => undefined);
    const item = await this.read<T>(id);
    if (item && item.sentAt === undefined) return item.value;
    this.corrections.delete(id);
    return undefined;
  }

  /** Sends what waits; what the backend did not take is still there afterwards. Fails with the last failure. */
  sendAll(): Promise<void> {
    return this.runs.run(this.prefix, () => this.sendWaiting());
  }

  /** As long as some get through, the others are tried again. */
  private async sendWaiting(): Promise<void> {
    const userId = this.state.user.id;
    if (!userId) return;
    let failure: unknown;
    let sent: number;
    do {
      [sent, failure] = [0, undefined];
      for (const { id } of await this.all()) {
        if (!this.network.connected) break;
        try {
          if (isSuccess(await this.resend(id))) sent++;
        } catch (error) {
          failure = error;
        }
        // What waits of whoever signed in meanwhile has a run of its own.
        if (this.state.user.id !== userId) return;
      }
    } while (sent);
    this.tell();
    this.pause = failure ? Math.min(this.pause * 2, longestPause) : shortestPause;
    if (!failure) return;
    this.tryLater();
    throw failure;
  }

  /** The network may be there, and the backend not. */
  private tryLater(): void {
    clearTimeout(this.later);
    this.later = setTimeout(() => void this.sendAll().catch(() => undefined), this.pause);
  }

  private async resend(id: number): Promise<ReplyEnvelope> {
    if (this.corrections.get(id)?.isOpen) return {};
    const kept = this.keptAs(id);
    return this.sending.run(kept.key, async () => {
      const item = await this.readNewest(kept);
      if (item?.refusal && (await this.findCorrection(item))) return {};
      return item ? this.deliver(item, true, kept) : settled;
    });
  }

  /** Without room on the phone it is sent all the same. */
  private async deliver<T>(item: Waiting<T>, hasWaited: boolean, kept?: KeptValue<Waiting<T>>): Promise<ReplyEnvelope> {
    const userId = this.state.user.id;
    const { key } = this.keptAs(item.id);
    const delivery = this.deliveryOf<T>(item);
    const note = async (news: Partial<Waiting<T>>) => {
      if (this.deleted.has(key) || this.state.user.id !== userId) throw new Error('It is not to be sent any more');
      Object.assign(item, news);
      this.unstored.set(key, item);
      const forget = () => this.unstored.delete(key);
      await kept?.write(item).then(forget, () => undefined);
    };
    const refused = async (reply: ReplyEnvelope) => {
      await note({ sentAt: undefined, refusal: reply.msg || '提交失败' });
      this.tell();
      return reply;
    };

    if (kept && !this.network.connected) throw new Error('No network');
    if (item.sentAt !== undefined) {
      const value = await delivery.findMissing(item.value);
      if (value === undefined) return this.arrived(item, kept);
      if (mayBeInProgress(item.sentAt)) throw new Error('The backend may still be at work on it');
      await note({ value, sentAt: undefined });
    }
    for (const photo of photosIn(item.value)) {
      try {
        const address = await this.photoService.storeImage(photo, delivery.folder(hasWaited));
        await note({ value: withAddress(item.value, photo, address) });
      } catch (failure) {
        if (!(failure instanceof RefusedPhoto)) throw failure;
        if (!delivery.takesPhotos) return refused({ status: 0, msg: failure.message });
      }
    }
    await note({ sentAt: Date.now() });
    const reply = await delivery.send(item.value, hasWaited).catch(async (failure: unknown) => {
      await note({ refusal: undefined });
      throw failure;
    });
    return isSuccess(reply) ? this.arrived(item, kept) : refused(reply);
  }

  private async arrived(item: Waiting<unknown>, kept = this.keptAs(item.id)): Promise<ReplyEnvelope> {
    await this.forget(kept);
    for (const page of this.deliveryOf(item).shownBy) this.refreshService.addPage(page);
    this.tell();
    return settled;
  }

  /** Whether the backend has what was sent from a full phone without an answer. Fails when it does not say. */
  private async hasArrived(id: number): Promise<boolean> {
    const { key } = this.keptAs(id);
    const item = this.unstored.get(key);
    if (item?.sentAt === undefined) return false;
    const ask = async () => (await this.deliveryOf(item).findMissing(item.value)) === undefined;
    if (!(await askUntilExpired(item.sentAt, ask))) {
      this.unstored.delete(key);
      return false;
    }
    await this.arrived(item);
    return true;
  }

  /** What waits is not what it was. */
  private tell(): void {
    this.eventsService.publish('offlineUploaded');
  }

  /** `store` writes the change, together with others. */
  private forget<T>(kept: KeptValue<T>, store?: StoreChanges): Promise<void> {
    this.deleted.add(kept.key);
    this.unstored.delete(kept.key);
    return kept.write(undefined, store);
  }

  /** What its user has written to correct it, when the app or the session ended before he was done. */
  private async findCorrection({ id, value, ...item }: Waiting<unknown>): Promise<KeptValue<unknown> | undefined> {
    const subject = this.deliveryOf(item).correctedIn(value, id);
    const begun = await this.store.find(begunBy(this.state.user.id));
    const key = [...begun.keys()].find((key) => key.endsWith(`/${subject.join('/')}`));
    return key === undefined ? undefined : new KeptValue(this.store, key);
  }

  private deliveryOf<T>({ kind }: Pick<Waiting<T>, 'kind'>): Delivery<T> {
    return this.injector.get<unknown>(deliveries[kind]) as Delivery<T>;
  }

  private get prefix(): string {
    return `outbox/${this.state.user.id}/`;
  }

  private keptAs<T>(id: number): KeptValue<Waiting<T>> {
    return new KeptValue<Waiting<T>>(this.store, this.prefix + id);
  }

  private async readNewest<T>(kept: KeptValue<Waiting<T>>): Promise<Waiting<T> | undefined> {
    const stored = await kept.read();
    return stored && this.newest(stored);
  }

  private newest<T>(stored: Waiting<T>): Waiting<T> {
    return (this.unstored.get(this.prefix + stored.id) as Waiting<T> | undefined) ?? stored;
  }

  private async all<T>(): Promise<Waiting<T>[]> {
    const { prefix } = this;
    const takeOver = () => formerQueue(this.storageService, this.store, prefix);
    await this.takingOver
      .run(prefix, takeOver)
      .catch((error: unknown) => console.warn('Records of an earlier version could not be taken over', error));
    const texts = [...(await this.store.find<string>(prefix)).values()];
    return texts.map((text) => this.newest(JSON.parse(text) as Waiting<T>)).sort((one, other) => one.id - other.id);
  }
}
