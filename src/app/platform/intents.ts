import { Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { concatMap, filter, map, merge, NEVER, Observable } from 'rxjs';
import { KitEvents, kitEvents, pluginEvents } from './phone-events';
import { phoneKit, standIns } from './stand-ins';

/** Tells the address on each tag that is held to the phone: event `tag` with its `url`. */
export type NfcKit = KitEvents;

/** Addresses that come from outside: links opened in other apps, and NFC tags. */
@Injectable({ providedIn: 'root' })
export class IntentService {
  readonly newAddresses: Observable<string> = merge(this.links(), kitEvents<{ url: string }>(phoneKit('nfc'), 'tag')).pipe(
    map(({ url }) => url),
  );

  /** The address that started the app, if one did. */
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
      // The phone announces the address that started the app a second time, as the first new one.
      concatMap(async (link, index) => (index === 0 && link.url === (await this.launchAddress()) ? undefined : link)),
      filter((link) => link !== undefined),
    );
  }
}
