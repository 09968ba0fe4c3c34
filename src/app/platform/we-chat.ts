import { Injectable } from '@angular/core';
import { phoneKit } from './stand-ins';

/** A link preview in a chat. */
export interface SharedLink {
  title: string;
  description: string;
  /** URL of the preview picture. */
  thumbnail: string;
  url: string;
}

export enum WeChatScene {
  Session = 0,
  Timeline = 1,
}

export interface WeChatKit {
  isInstalled(): Promise<{ installed: boolean }>;
  authorise(options: { scope: string; state: string }): Promise<{ code: string }>;
  shareLink(options: SharedLink & { scene: WeChatScene }): Promise<void>;
}

@Injectable({ providedIn: 'root' })
export class WeChatService {
  private readonly kit = phoneKit('weChat');

  async isInstalled(): Promise<boolean> {
    try {
      return (await this.kit.isInstalled?.())?.installed ?? false;
    } catch {
      return false;
    }
  }

  /** Returns the code with which the backend signs the user in. Rejects with the plugin's error message. */
  async authorise(scope: string, state: string): Promise<string> {
    if (!this.kit.authorise) {
      throw new Error('未安装微信');
    }
    return (await this.kit.authorise({ scope, state })).code;
  }

  async shareLink(link: SharedLink, scene: WeChatScene): Promise<void> {
    await this.kit.shareLink?.({ ...link, scene });
  }
}
