import { Injectable, inject } from '@angular/core';
import { KeyValueStore } from '@app/platform/key-value-store';
import { NetworkService } from '@app/platform/network';
import { EventsService } from '@app/services/events.service';
import { StorageService } from '@app/services/offline/storage.service';
import { PhotoService, RefusedPhoto } from '@app/services/photo/photo.service';
import { RefreshService } from '@app/services/refresh.service';
import { orderExpired } from '@app/services/request/http-options';
import { ReplyEnvelope, isSuccess } from '@app/services/request/reply-envelope';
import { SharedWork } from '@app/services/shared-work';
import { SignedInState } from '@app/services/session/signed-in-state';
import { BegunWork, begunBy } from './begun-work';
import { CheckRecordDelivery } from './check-record-delivery';
import { Delivery } from './delivery';
import { FaultReportDelivery } from './fault-report-delivery';
import { formerQueue } from './former-queue';
import { Changes, KeptValue, photosIn, withAddress } from './kept-value';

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
  kind: string;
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
  private readonly deliveries = [inject(CheckRecordDelivery), inject(FaultReportDelivery)] as Delivery<unknown>[];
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

  /**
   * Hands a form in. Gives the backend's answer, or nothing when there was none and it waits on the phone. After a refusal the
   * form is its user's again, if he has not left it. Fails when the phone has no room for it and the backend gave no answer.
   * What corrects a refused one takes its place.
   */
  async submit<T>(kind: string, value: T, form: HandingIn, corrected?: number): Promise<ReplyEnvelope | undefined> {
    // In the order in which they were made, also within one millisecond.
    this.last = Math.max(Date.now(), this.last + 1);
    const item: Waiting<T> = { id: corrected ?? this.last, kind, value };
    const kept = this.keptAs<T>(item.id);
    if (corrected) await kept.read();
    const isStored = await form.end(kept.changes(item)).then(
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
        const others = corrected ? {} : this.takeOut(kept);
        // A full phone has no room for the form, which still shows what is written.
        await form.goOn(others).catch(() => this.store.write(others));
      } else if (isStored) {
        // It waits here with its reason, though its form may lie below another.
        form.pass(true);
      }
      return reply;
    } catch (failure) {
      // What found no room has not left its form.
      if (!isStored) throw failure;
      await form.end();
      // It waits like any other now, though its form may still be open below another screen.
      this.corrections.delete(item.id);
      this.tell();
      this.tryLater();
      return undefined;
    }
  }

  /** What waits of a kind, the oldest first. Its photos are left out. */
  async list<T>(kind: string): Promise<Waiting<T>[]> {
    return (await this.all<T>()).filter((item) => item.kind === kind);
  }

  /** One of them with its photos. */
  read<T>(id: number): Promise<Waiting<T> | undefined> {
    return this.keptAs<T>(id).read();
  }

  async remove(id: number): Promise<void> {
    const kept = this.keptAs(id);
    const correction = await this.findCorrection(id);
    await Promise.all([kept.read(), correction?.read()]);
    await this.store.write({ ...correction?.changes(), ...this.takeOut(kept) });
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
    return item?.sentAt === undefined ? item?.value : undefined;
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
      const waiting = await this.all();
      // Nothing waits for the time that others need which were sent already.
      for (const { id } of waiting.sort((one, other) => (one.sentAt ?? 0) - (other.sentAt ?? 0))) {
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
      const item = await kept.read();
      if (item?.refusal && (await this.findCorrection(id))) return {};
      return item ? this.deliver(item, true, kept) : settled;
    });
  }

  /** Without room on the phone nothing is noted, and it is sent all the same. */
  private async deliver<T>(item: Waiting<T>, hasWaited: boolean, kept?: KeptValue<Waiting<T>>): Promise<ReplyEnvelope> {
    const userId = this.state.user.id;
    const { key } = this.keptAs(item.id);
    const delivery = this.deliveries.find(({ kind }) => kind === item.kind) as Delivery<T>;
    const checkWanted = () => {
      if (this.deleted.has(key) || this.state.user.id !== userId) throw new Error('It is not to be sent any more');
    };
    const note = async (news: Partial<Waiting<T>>) => {
      checkWanted();
      Object.assign(item, news);
      await kept?.write(item).catch(() => undefined);
    };

    if (kept && !this.network.connected) throw new Error('No network');
    if (item.sentAt !== undefined) {
      await orderExpired(item.sentAt);
      checkWanted();
      const value = await delivery.findMissing(item.value);
      if (value === undefined) return this.arrived(delivery, kept);
      await note({ value, sentAt: undefined });
    }
    for (const photo of photosIn(item.value)) {
      const address = await this.upload(photo, delivery.folder(hasWaited));
      if (address) await note({ value: withAddress(item.value, photo, address) });
    }
    await note({ sentAt: Date.now(), refusal: undefined });
    const reply = await delivery.send(item.value, hasWaited);
    if (isSuccess(reply)) return this.arrived(delivery, kept);
    await note({ sentAt: undefined, refusal: reply.msg || '提交失败' });
    this.tell();
    return reply;
  }

  private async arrived<T>({ shownBy }: Delivery<T>, kept?: KeptValue<Waiting<T>>): Promise<ReplyEnvelope> {
    await kept?.write();
    for (const page of shownBy) this.refreshService.addPage(page);
    this.tell();
    return settled;
  }

  /** Nothing when the file store refuses the photo for good: it then stays in what is sent. */
  private async upload(photo: string, folder: string): Promise<string | undefined> {
    try {
      return await this.photoService.storeImage(photo, folder);
    } catch (failure) {
      if (failure instanceof RefusedPhoto) return undefined;
      throw failure;
    }
  }

  /** What waits is not what it was. */
  private tell(): void {
    this.eventsService.publish('offlineUploaded');
  }

  private takeOut(kept: Pick<KeptValue<unknown>, 'key' | 'changes'>): Changes {
    this.deleted.add(kept.key);
    return kept.changes();
  }

  /**
   * What its user has written to correct it, when the app or the session ended before he was done. No other subject ends like its
   * number, which is a time in milliseconds.
   */
  private async findCorrection(id: number): Promise<KeptValue<unknown> | undefined> {
    const begun = await this.store.find(begunBy(this.state.user.id));
    const key = [...begun.keys()].find((key) => key.endsWith(`/${id}`));
    return key === undefined ? undefined : new KeptValue(this.store, key);
  }

  private get prefix(): string {
    return `outbox/${this.state.user.id}/`;
  }

  private keptAs<T>(id: number): KeptValue<Waiting<T>> {
    return new KeptValue<Waiting<T>>(this.store, this.prefix + id);
  }

  private async all<T>(): Promise<Waiting<T>[]> {
    const { prefix } = this;
    const takeOver = () => formerQueue(this.storageService, this.store, prefix);
    await this.takingOver
      .run(prefix, takeOver)
      .catch((error: unknown) => console.warn('Records of an earlier version could not be taken over', error));
    const texts = [...(await this.store.find<string>(prefix)).values()];
    return texts.map((text) => JSON.parse(text) as Waiting<T>).sort((one, other) => one.id - other.id);
  }
}
