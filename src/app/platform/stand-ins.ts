import { Capacitor, registerPlugin } from '@capacitor/core';
import type { NfcKit } from './intents';
import type { PushKit } from './push';
import type { QqKit } from './qq';
import type { WeChatKit } from './we-chat';

/** Capacitor plugins of vendors, under the names with which they are registered. */
interface PhoneKits {
  push: PushKit;
  weChat: WeChatKit;
  qq: QqKit;
  nfc: NfcKit;
}

/** Replacements for phone features. Browser tests set them in `window.qorvanePhone` before the app starts. */
interface StandIns extends Partial<{ [K in keyof PhoneKits]: Partial<PhoneKits[K]> }> {
  kind?: 'android' | 'ios';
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

/** The plugin, or in a browser its replacement. Missing operations are undefined, as on a phone without the plugin. */
export function phoneKit<K extends keyof PhoneKits>(name: K): Partial<PhoneKits[K]> {
  return Capacitor.isNativePlatform() ? registerPlugin<PhoneKits[K]>(name) : ((standIns()[name] ?? {}) as Partial<PhoneKits[K]>);
}
