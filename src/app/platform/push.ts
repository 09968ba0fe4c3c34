import { Injectable } from '@angular/core';
import { KitEvents, kitEvents } from './phone-events';
import { phoneKit } from './stand-ins';

/** A push service that finds its phones by alias. */
export interface PushKit extends KitEvents {
  init(): Promise<void>;
  isStopped(): Promise<{ stopped: boolean }>;
  stop(): Promise<void>;
  resume(): Promise<void>;
  setAlias(options: { sequence: number; alias: string }): Promise<void>;
  deleteAlias(options: { sequence: number }): Promise<void>;
  clearAllNotifications(): Promise<void>;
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
