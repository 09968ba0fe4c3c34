import { Injectable, Injector, inject } from '@angular/core';
import { EmptyError } from 'rxjs';
import { KeyValueStore } from '@app/platform/key-value-store';
import { NetworkService } from '@app/platform/network';
import { EventsService } from '@app/services/events.service';
import { StorageService } from '@app/services/offline/storage.service';
import { PhotoService, RefusedPhoto } from '@app/services/photo/photo.service';
import { RefreshService } from '@app/services/refresh.service';
import { pollUntilExpired, mayBeInProgress } from '@app/services/request/http-options';
import { ReplyEnvelope, isSuccess } from '@app/services/request/reply-envelope';
import { SharedWork } from '@app/services/shared-work';
import { SignedInState } from '@app/services/session/signed-in-state';
import { FormDraft, draftPrefix } from './form-draft';
import { Submitted, Kind, deliveries } from './deliveries';
import { Delivery } from './delivery';
import { migrateFormerQueue } from './former-queue';
import { KeptValue, StoreChanges, photosIn, withPhotoUrl } from './kept-value';

/** Pause in ms before unsent items are tried again. */
const shortestPause = 15_000;
const longestPause = 300_000;
/** The result if nothing is left to send, because the backend has the item or the user has deleted it. */
const settled: ReplyEnvelope = { status: 200 };

type SubmittingForm = Pick<FormDraft<unknown>, 'isOpen' | 'assertSession' | 'end' | 'undoEnd' | 'setObsolete'>;

/** An item that the user has submitted, until the backend has it. */
export interface WaitingItem<T> {
  /** Based on the time of submission, so that sorting by id gives the order. */
  id: number;
  kind: Kind;
  value: T;
  /** Time of sending, if there was no response: the backend may have the item. */
  sentAt?: number;
  /** The backend's reason for rejecting the item. */
  refusal?: string;
}

/**
 * Sends items, for example check records, to the backend exactly once, even if the network fails or the app closes. An
 * item is first stored on the phone and deleted there when the backend has it. The `Delivery` of its kind sends it. If
 * the response gets lost, the `Delivery` checks whether the backend has the item.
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
  /** Keys of items that must not be sent any more. */
  private readonly deleted = new Set<string>();
  /** The open forms in which rejected items are corrected, by item id. */
  private readonly corrections = new Map<number, SubmittingForm>();
  /** Items whose latest state could not be stored because the phone is full, by their keys. */
  private readonly unstored = new Map<string, WaitingItem<unknown>>();
  /**
   * Ids of items that were neither stored nor confirmed. If the form submits its content again, the item keeps its id.
   */
  private readonly attempts = new WeakMap<SubmittingForm, number>();

  /**
   * Submits the content of a form. Resolves to the response, or to undefined if there was none and the item is stored
   * for later. Rejects if there was no response and the phone has no room for the item. `corrected` is the id of a
   * rejected item that this one replaces.
   */
  async submit<K extends Kind>(
    kind: K,
    value: Submitted<K>,
    form: SubmittingForm,
    corrected?: number,
  ): Promise<ReplyEnvelope | undefined> {
    form.assertSession();
    // Items submitted in the same millisecond need different ids.
    this.last = Math.max(Date.now(), this.last + 1);
    const item: WaitingItem<Submitted<K>> = { id: corrected ?? this.attempts.get(form) ?? this.last, kind, value };
    const kept = this.keptAs<Submitted<K>>(item.id);
    if (await this.hasArrived(kept)) {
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
      const reply = await this.sending.run(kept.key, () => this.deliver(item, false, kept, isStored));
      if (isSuccess(reply)) {
        await form.end();
        void this.sendAll().catch(() => undefined);
      } else if (form.isOpen) {
        // On a full phone, the draft is not stored, but the form still shows its content.
        if (corrected) await form.undoEnd().catch(() => undefined);
        else await this.forget(kept, (changes) => form.undoEnd(changes)).catch(() => this.forget(kept));
      } else if (isStored) {
        // The user has left the form, so the rejected item waits in the outbox.
        form.setObsolete(true);
      }
      return reply;
    } catch (failure) {
      if (!isStored) {
        // The form still has the content and can submit it again.
        this.attempts.set(form, item.id);
        throw failure;
      }
      await form.end();
      // The correction is complete: send the item even if its form is still open below another screen.
      this.corrections.delete(item.id);
      this.notifyScreens();
      this.tryLater();
      return undefined;
    }
  }

  /** Returns the waiting items of a kind without their photos, oldest first. */
  async list<K extends Kind>(kind: K): Promise<WaitingItem<Submitted<K>>[]> {
    return (await this.all<Submitted<K>>()).filter((item) => item.kind === kind);
  }

  async count(): Promise<number> {
    return (await this.all()).length;
  }

  /** Returns a waiting item with its photos. */
  read<T>(id: number): Promise<WaitingItem<T> | undefined> {
    return this.readNewest(this.keptAs<T>(id));
  }

  async remove(id: number): Promise<void> {
    const kept = this.keptAs(id);
    const item = await this.readNewest(kept);
    const correction = item && (await this.findCorrection(item));
    await this.forget(kept);
    await correction?.read();
    await correction?.write();
    this.notifyScreens();
  }

  /**
   * Resolves to the content of a rejected item, and does not send the item while `form` is open. Resolves to undefined
   * if the backend may have the item.
   */
  async correct<T>(id: number, form: SubmittingForm): Promise<T | undefined> {
    this.corrections.set(id, form);
    await this.sending.get(this.keptAs(id).key)?.catch(() => undefined);
    const item = await this.read<T>(id);
    if (item && item.sentAt === undefined) return item.value;
    this.corrections.delete(id);
    return undefined;
  }

  /**
   * Sends all waiting items. The promise rejects with the last network error. Items that the backend rejects stay in
   * the outbox.
   */
  sendAll(): Promise<void> {
    return this.runs.run(this.prefix, () => this.sendWaiting());
  }

  /** Sends all items, and repeats this as long as at least one of them succeeds. */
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
        // Another user has logged in, whose items are sent by a separate call.
        if (this.state.user.id !== userId) return;
      }
    } while (sent);
    this.notifyScreens();
    this.pause = failure ? Math.min(this.pause * 2, longestPause) : shortestPause;
    if (!failure) return;
    this.tryLater();
    throw failure;
  }

  /** Tries again after a pause, because no event reports that the backend is reachable again. */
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

  /** Sends an item. Its state is not stored if the phone is full. */
  private async deliver<T>(
    item: WaitingItem<T>,
    hasWaited: boolean,
    kept: KeptValue<WaitingItem<T>>,
    isStored = true,
  ): Promise<ReplyEnvelope> {
    const { key } = kept;
    const delivery = this.deliveryOf<T>(item);
    const note = async (news: Partial<WaitingItem<T>>) => {
      this.assertOwner(kept);
      if (this.deleted.has(key)) throw new Error('The item was deleted');
      Object.assign(item, news);
      this.unstored.set(key, item);
      const forget = () => this.unstored.delete(key);
      if (isStored) await kept.write(item).then(forget, () => undefined);
    };
    const refused = async (reply: ReplyEnvelope) => {
      await note({ sentAt: undefined, refusal: reply.msg || '提交失败' });
      this.notifyScreens();
      return reply;
    };

    this.assertOwner(kept);
    if (isStored && !this.network.connected) throw new Error('No network');
    if (item.sentAt !== undefined) {
      const value = await delivery.findMissing(item.value);
      if (value === undefined) return this.arrived(item, kept);
      if (mayBeInProgress(item.sentAt)) throw new Error('The backend may still be saving the item');
      await note({ value, sentAt: undefined });
    }
    for (const photo of photosIn(item.value)) {
      try {
        const address = await this.photoService.storeImage(photo, delivery.folder(hasWaited));
        await note({ value: withPhotoUrl(item.value, photo, address) });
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

  private async arrived(item: WaitingItem<unknown>, kept: KeptValue<unknown>): Promise<ReplyEnvelope> {
    // If the phone had no room for a correction, the rejected item is still stored.
    await kept.read();
    await this.forget(kept);
    for (const page of this.deliveryOf(item).shownBy) this.refreshService.addPage(page);
    this.notifyScreens();
    return settled;
  }

  /**
   * Whether the backend has an item that was sent from a full phone and got no response. Rejects if the backend is
   * unreachable.
   */
  private async hasArrived(kept: KeptValue<unknown>): Promise<boolean> {
    const item = this.unstored.get(kept.key);
    if (item?.sentAt === undefined) return false;
    const ask = async () => {
      this.assertOwner(kept);
      return (await this.deliveryOf(item).findMissing(item.value)) === undefined;
    };
    if (!(await pollUntilExpired(item.sentAt, ask))) {
      this.unstored.delete(kept.key);
      return false;
    }
    await this.arrived(item, kept);
    return true;
  }

  /** Throws if the user who has submitted the item is not logged in any more, so that nothing is sent in another name. */
  private assertOwner({ key }: KeptValue<unknown>): void {
    if (!key.startsWith(this.prefix)) throw new EmptyError();
  }

  /** Makes the screens reload the waiting items. */
  private notifyScreens(): void {
    this.eventsService.publish('offlineUploaded');
  }

  /** Deletes an item; `store` can write other changes in the same transaction. */
  private forget<T>(kept: KeptValue<T>, store?: StoreChanges): Promise<void> {
    this.deleted.add(kept.key);
    this.unstored.delete(kept.key);
    return kept.write(undefined, store);
  }

  /** Finds the stored draft of a correction that the user has not submitted yet. */
  private async findCorrection(item: WaitingItem<unknown>): Promise<KeptValue<unknown> | undefined> {
    const subject = this.deliveryOf(item).correctionDraft(item.value, item.id);
    const begun = await this.store.find(draftPrefix(this.state.user.id));
    const key = [...begun.keys()].find((key) => key.endsWith(`/${subject.join('/')}`));
    return key === undefined ? undefined : new KeptValue(this.store, key);
  }

  private deliveryOf<T>({ kind }: Pick<WaitingItem<T>, 'kind'>): Delivery<T> {
    return this.injector.get<unknown>(deliveries[kind]) as Delivery<T>;
  }

  private get prefix(): string {
    return `outbox/${this.state.user.id}/`;
  }

  private keptAs<T>(id: number): KeptValue<WaitingItem<T>> {
    return new KeptValue<WaitingItem<T>>(this.store, this.prefix + id);
  }

  private async readNewest<T>(kept: KeptValue<WaitingItem<T>>): Promise<WaitingItem<T> | undefined> {
    const stored = await kept.read();
    return stored && this.newest(stored);
  }

  private newest<T>(stored: WaitingItem<T>): WaitingItem<T> {
    return (this.unstored.get(this.prefix + stored.id) as WaitingItem<T> | undefined) ?? stored;
  }

  private async all<T>(): Promise<WaitingItem<T>[]> {
    const { prefix } = this;
    const takeOver = () => migrateFormerQueue(this.storageService, this.store, prefix);
    await this.takingOver
      .run(prefix, takeOver)
      .catch((error: unknown) => console.warn('Records of an earlier version could not be taken over', error));
    const texts = [...(await this.store.find<string>(prefix)).values()];
    return texts.map((text) => this.newest(JSON.parse(text) as WaitingItem<T>)).sort((one, other) => one.id - other.id);
  }
}
