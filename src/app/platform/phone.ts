import { inject, Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { Platform } from '@ionic/angular/platform';
import { filter, fromEvent, map, Observable } from 'rxjs';
import { pluginEvents } from './phone-events';
import { standIns } from './stand-ins';

@Injectable({ providedIn: 'root' })
export class PhoneService {
  private readonly platform = inject(Platform);
  private readonly kind = standIns().kind;

  /** Also in a browser on such a phone. */
  readonly isIos = this.kind ? this.kind === 'ios' : this.platform.is('ios');
  readonly isAndroid = this.kind ? this.kind === 'android' : this.platform.is('android');
  readonly isNative = !!this.kind || Capacitor.isNativePlatform();

  /** The app is back in the foreground. */
  readonly resumed: Observable<void> = Capacitor.isNativePlatform()
    ? pluginEvents<void>((listener) => import('@capacitor/app').then(({ App }) => App.addListener('resume', listener)))
    : fromEvent(document, 'visibilitychange').pipe(
        filter(() => document.visibilityState === 'visible'),
        map(() => undefined),
      );

  /** The app goes to the background, where the phone may end it without a further word. */
  readonly paused: Observable<unknown> = fromEvent(document, 'visibilitychange').pipe(
    filter(() => document.visibilityState === 'hidden'),
  );

  async ready(): Promise<void> {
    await this.platform.ready();
  }

  /** Only Android lets an app end itself. */
  async exit(): Promise<void> {
    if (Capacitor.getPlatform() === 'android') {
      const { App } = await import('@capacitor/app');
      await App.exitApp();
    } else {
      standIns().exit?.();
    }
  }

  /** Bytes that the app may still store, where the phone tells. */
  async freeStorage(): Promise<number | undefined> {
    const { quota, usage } = (await navigator.storage?.estimate().catch(() => undefined)) ?? {};
    return quota === undefined ? undefined : Math.max(0, quota - (usage ?? 0));
  }

  /** Asks the phone not to clear away what waits here to be sent when it runs short of room. */
  async keepStorage(): Promise<void> {
    await navigator.storage?.persist?.().catch(() => false);
  }

  /** The phone's own settings of this app: its notifications on iOS, its details on Android. */
  async openSettings(): Promise<void> {
    if (Capacitor.isNativePlatform()) {
      const { AndroidSettings, IOSSettings, NativeSettings } = await import('capacitor-native-settings');
      await NativeSettings.open({
        optionAndroid: AndroidSettings.ApplicationDetails,
        optionIOS: IOSSettings.AppNotification,
      });
    } else {
      standIns().openSettings?.();
    }
  }
}
