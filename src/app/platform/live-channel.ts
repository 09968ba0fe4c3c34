import { Injectable } from '@angular/core';

@Injectable({ providedIn: 'root' })
export class LiveChannelService {
  /** Nothing where there is no web socket client. */
  open(address: string): WebSocket | undefined {
    return typeof WebSocket === 'undefined' ? undefined : new WebSocket(address);
  }
}
