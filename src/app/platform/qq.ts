import { Injectable } from '@angular/core';
import { phoneKit } from './stand-ins';
import type { SharedLink } from './we-chat';

export interface QqKit {
  isInstalled(): Promise<{ installed: boolean }>;
  shareLink(options: SharedLink): Promise<void>;
}

@Injectable({ providedIn: 'root' })
export class QqService {
  private readonly kit = phoneKit('qq');

  async isInstalled(): Promise<boolean> {
    try {
      return (await this.kit.isInstalled?.())?.installed ?? false;
    } catch {
      return false;
    }
  }

  /** Opens QQ, where the user selects a chat. */
  async shareLink(link: SharedLink): Promise<void> {
    // Resolves without sharing if the operation is missing, but plugin errors reach the caller.
    await this.kit.shareLink?.(link);
  }
}
