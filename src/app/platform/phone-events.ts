import { inject, NgZone } from '@angular/core';
import { Capacitor, PluginListenerHandle } from '@capacitor/core';
import { fromEvent, map, Observable, share } from 'rxjs';

type Listen<T> = (listener: (event: T) => void) => Promise<PluginListenerHandle>;

/** Plugins call back outside Angular's zone, where screens would not follow. */
export function pluginEvents<T>(listen: Listen<T>): Observable<T> {
  const zone = inject(NgZone);
  return new Observable<T>((observer) => {
    const handle = listen((event) => zone.run(() => observer.next(event)));
    handle.catch((error: unknown) => console.warn(error));
    return () => void handle.then((listener) => listener.remove()).catch(() => undefined);
  }).pipe(share());
}

/** Events of a vendor's kit. A browser test fires them at the window: `new CustomEvent('phone:' + name, { detail })`. */
export function kitEvents<T>(name: string, listen: Listen<T>): Observable<T> {
  return Capacitor.isNativePlatform()
    ? pluginEvents(listen)
    : fromEvent<CustomEvent<T>>(window, `phone:${name}`).pipe(map((event) => event.detail));
}
