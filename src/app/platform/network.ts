import { Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import type { ConnectionStatus } from '@capacitor/network';
import { filter, fromEvent, map, merge, Observable, share, tap } from 'rxjs';
import { pluginEvents } from './phone-events';

type ConnectionType = ConnectionStatus['connectionType'];

@Injectable({ providedIn: 'root' })
export class NetworkService {
  type: ConnectionType = browserType();

  /** Emits each change of the connection type, including `none`. */
  readonly changes: Observable<ConnectionType> = (Capacitor.isNativePlatform() ? phoneTypes() : browserTypes()).pipe(
    filter((type) => type !== this.type),
    tap((type) => (this.type = type)),
    share(),
  );

  /** Emits when a connection is back or replaced by another, so that failed requests can be repeated. */
  readonly restored: Observable<void> = this.changes.pipe(
    filter((type) => type !== 'none'),
    map(() => undefined),
  );

  constructor() {
    // Keeps `type` up to date even if nothing else subscribes.
    this.changes.subscribe();
    if (Capacitor.isNativePlatform()) {
      void import('@capacitor/network')
        .then(({ Network }) => Network.getStatus())
        .then((status) => (this.type = status.connectionType));
    }
  }

  get connected(): boolean {
    return this.type !== 'none';
  }
}

function phoneTypes(): Observable<ConnectionType> {
  return pluginEvents<ConnectionStatus>((listener) =>
    import('@capacitor/network').then(({ Network }) => Network.addListener('networkStatusChange', listener)),
  ).pipe(map((status) => status.connectionType));
}

function browserTypes(): Observable<ConnectionType> {
  return merge(fromEvent(window, 'online'), fromEvent(window, 'offline')).pipe(map(browserType));
}

/** Browsers only know whether there is a connection, not its type. */
function browserType(): ConnectionType {
  return navigator.onLine ? 'unknown' : 'none';
}
