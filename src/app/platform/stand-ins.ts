import { Capacitor, registerPlugin } from '@capacitor/core';
import type { NfcKit } from './intents';
import type { PushKit } from './push';
import type { QqKit } from './qq';
import type { WeChatKit } from './we-chat';

/** Vendors' kits that a phone build brings in as plugins under these names. */
export interface PhoneKits {
  push: PushKit;
  weChat: WeChatKit;
  qq: QqKit;
  nfc: NfcKit;
}

/** What a browser test fills in, under `window.qorvanePhone`, before the app starts. */
export interface StandIns extends Partial<{ [K in keyof PhoneKits]: Partial<PhoneKits[K]> }> {
  kind?: 'android' | 'ios';
  /** The address that started the app. */
  launchAddress?: string;
  exit?: () => void;
  openSettings?: () => void;
  notificationsPermitted?: () => boolean;
  setBadge?: (count: number) => void;
}

declare global {
  interface Window {
    qorvanePhone?: StandIns;
  }
}

export function standIns(): StandIns {
  return (!Capacitor.isNativePlatform() && window.qorvanePhone) || {};
}

/** In a browser all operations that no test filled in are missing, as on a phone without the kit. */
export function phoneKit<K extends keyof PhoneKits>(name: K): Partial<PhoneKits[K]> {
  return Capacitor.isNativePlatform() ? registerPlugin<PhoneKits[K]>(name) : ((standIns()[name] ?? {}) as Partial<PhoneKits[K]>);
}
