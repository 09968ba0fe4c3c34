import { Injectable } from '@angular/core';

@Injectable({ providedIn: 'root' })
export class LiveChannelService {
  /** Returns undefined if the browser doesn't support web sockets. */
  open(address: string): WebSocket | undefined {
    return typeof WebSocket === 'undefined' ? undefined : new WebSocket(address);
  }
}
