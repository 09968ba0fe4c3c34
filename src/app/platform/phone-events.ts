import { inject, NgZone } from '@angular/core';
import { PluginListenerHandle } from '@capacitor/core';
import { NEVER, Observable, share } from 'rxjs';

type Listen<T> = (listener: (event: T) => void) => Promise<PluginListenerHandle>;

/** Events of a Capacitor plugin, emitted inside Angular's zone so that screens update. */
export function pluginEvents<T>(listen: Listen<T>): Observable<T> {
  const zone = inject(NgZone);
  return new Observable<T>((observer) => {
    const handle = listen((event) => zone.run(() => observer.next(event)));
    handle.catch((error: unknown) => console.warn(error));
    return () => void handle.then((listener) => listener.remove()).catch(() => undefined);
  }).pipe(share());
}

export interface KitEvents {
  addListener(event: string, listener: (event: never) => void): Promise<PluginListenerHandle>;
}

/** Events of a vendor's plugin. Never emits if the plugin is missing. */
export function kitEvents<T>(kit: Partial<KitEvents>, name: string): Observable<T> {
  return kit.addListener ? pluginEvents<T>((listener) => (kit as KitEvents).addListener(name, listener)) : NEVER;
}
