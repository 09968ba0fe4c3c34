import { Injectable } from '@angular/core';
import { KitEvents, kitEvents } from './phone-events';
import { phoneKit } from './stand-ins';

/** When the phone shall not tell of anything. */
export interface QuietHours {
  /** "HH:mm"; an end before the start is one of the next day. */
  start: string;
  end: string;
}

/** A push service that finds its phones by alias. */
export interface PushKit extends KitEvents {
  init(): Promise<void>;
  isStopped(): Promise<{ stopped: boolean }>;
  stop(): Promise<void>;
  resume(): Promise<void>;
  setAlias(options: { sequence: number; alias: string }): Promise<void>;
  deleteAlias(options: { sequence: number }): Promise<void>;
  clearAllNotifications(): Promise<void>;
  /** Every day, whether the app runs or not; without `hours` no more. Not every phone can. */
  setQuietHours(options: { hours?: QuietHours }): Promise<void>;
}

export interface PushNotification {
  title?: string;
  content?: string;
}

@Injectable({ providedIn: 'root' })
export class PushService {
  private readonly kit = phoneKit('push');

  /** The push service knows this phone. */
  readonly registered = kitEvents<{ registrationId: string }>(this.kit, 'registered');
  /** The user tapped a notification. */
  readonly opened = kitEvents<PushNotification>(this.kit, 'opened');
  /** A notification came in while the app runs. */
  readonly received = kitEvents<PushNotification>(this.kit, 'received');

  async init(): Promise<void> {
    await this.kit.init?.();
  }

  async isStopped(): Promise<boolean> {
    return (await this.kit.isStopped?.())?.stopped ?? true;
  }

  async stop(): Promise<void> {
    await this.kit.stop?.();
  }

  async resume(): Promise<void> {
    await this.kit.resume?.();
  }

  /** Tells whether the phone keeps these hours without notices, or none, by itself. */
  async keepQuiet(hours?: QuietHours): Promise<boolean> {
    const keeping = this.kit.setQuietHours?.({ hours }).then(() => true);
    return (await keeping?.catch(() => false)) ?? false;
  }

  async setAlias(sequence: number, alias: string): Promise<void> {
    await this.kit.setAlias?.({ sequence, alias });
  }

  async deleteAlias(sequence: number): Promise<void> {
    await this.kit.deleteAlias?.({ sequence });
  }

  async clearAllNotifications(): Promise<void> {
    await this.kit.clearAllNotifications?.();
  }
}
