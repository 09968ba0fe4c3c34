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

  /** `isIos` and `isAndroid` are also true in the phone's browser, unlike `isNative`. */
  readonly isIos = this.kind ? this.kind === 'ios' : this.platform.is('ios');
  readonly isAndroid = this.kind ? this.kind === 'android' : this.platform.is('android');
  readonly isNative = !!this.kind || Capacitor.isNativePlatform();

  /** Emits when the app returns to the foreground. */
  readonly resumed: Observable<void> = Capacitor.isNativePlatform()
    ? pluginEvents<void>((listener) => import('@capacitor/app').then(({ App }) => App.addListener('resume', listener)))
    : fromEvent(document, 'visibilitychange').pipe(
        filter(() => document.visibilityState === 'visible'),
        map(() => undefined),
      );

  /** Emits when the app goes to the background, where the phone may end it without notice. */
  readonly paused: Observable<unknown> = fromEvent(document, 'visibilitychange').pipe(
    filter(() => document.visibilityState === 'hidden'),
  );

  async ready(): Promise<void> {
    await this.platform.ready();
  }

  /** iOS doesn't allow apps to close themselves. */
  async exit(): Promise<void> {
    if (Capacitor.getPlatform() === 'android') {
      const { App } = await import('@capacitor/app');
      await App.exitApp();
    } else {
      standIns().exit?.();
    }
  }

  /** Free storage in bytes; undefined if the phone does not report it. */
  async freeStorage(): Promise<number | undefined> {
    const { quota, usage } = (await navigator.storage?.estimate().catch(() => undefined)) ?? {};
    return quota === undefined ? undefined : Math.max(0, quota - (usage ?? 0));
  }

  /** Asks the phone not to delete the app's stored data when its storage is full. */
  async keepStorage(): Promise<void> {
    await navigator.storage?.persist?.().catch(() => false);
  }

  /** Opens the phone's settings for this app: notifications on iOS, app details on Android. */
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
