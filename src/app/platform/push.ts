import { Injectable } from '@angular/core';
import { KitEvents, kitEvents } from './phone-events';
import { phoneKit } from './stand-ins';

/** Daily period without notifications. */
export interface QuietHours {
  /** "HH:mm". An `end` before `start` is on the next day. */
  start: string;
  end: string;
}

/** The vendor's push plugin. The backend addresses phones by alias. */
export interface PushKit extends KitEvents {
  init(): Promise<void>;
  stop(): Promise<void>;
  resume(): Promise<void>;
  setAlias(options: { sequence: number; alias: string }): Promise<void>;
  deleteAlias(options: { sequence: number }): Promise<void>;
  clearAllNotifications(): Promise<void>;
  /**
   * Repeats daily, even while the app is closed. Without `hours`, ends the quiet hours. Some phones don't support this.
   */
  setQuietHours(options: { hours?: QuietHours }): Promise<void>;
}

@Injectable({ providedIn: 'root' })
export class PushService {
  private readonly kit = phoneKit('push');

  /** Emits when this phone is registered with the push service. */
  readonly registered = kitEvents<{ registrationId: string }>(this.kit, 'registered');
  /** Emits when the user taps a notification. */
  readonly opened = kitEvents<unknown>(this.kit, 'opened');

  async init(): Promise<void> {
    await this.kit.init?.();
  }

  async stop(): Promise<void> {
    await this.kit.stop?.();
  }

  async resume(): Promise<void> {
    await this.kit.resume?.();
  }

  /** Sets or ends the daily quiet hours. Returns whether the phone supports that. */
  async setQuietHours(hours?: QuietHours): Promise<boolean> {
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
