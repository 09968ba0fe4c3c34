import { Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { concatMap, filter, map, merge, NEVER, Observable } from 'rxjs';
import { KitEvents, kitEvents, pluginEvents } from './phone-events';
import { phoneKit, standIns } from './stand-ins';

/** Emits the event `tag` with its `url` when the phone reads an NFC tag. */
export type NfcKit = KitEvents;

/** URLs that other apps or NFC tags open in this app. */
@Injectable({ providedIn: 'root' })
export class IntentService {
  readonly newAddresses: Observable<string> = merge(this.links(), kitEvents<{ url: string }>(phoneKit('nfc'), 'tag')).pipe(
    map(({ url }) => url),
  );

  /** The URL that launched the app, if there was one. */
  async launchAddress(): Promise<string | undefined> {
    if (!Capacitor.isNativePlatform()) {
      return standIns().launchAddress;
    }
    const { App } = await import('@capacitor/app');
    return (await App.getLaunchUrl())?.url;
  }

  private links(): Observable<{ url: string }> {
    if (!Capacitor.isNativePlatform()) {
      return NEVER;
    }
    return pluginEvents<{ url: string }>((listener) =>
      import('@capacitor/app').then(({ App }) => App.addListener('appUrlOpen', listener)),
    ).pipe(
      // Phones also emit the URL that launched the app as the first `appUrlOpen` event.
      concatMap(async (link, index) => (index === 0 && link.url === (await this.launchAddress()) ? undefined : link)),
      filter((link) => link !== undefined),
    );
  }
}
