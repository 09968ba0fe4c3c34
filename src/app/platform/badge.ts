import { Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { standIns } from './stand-ins';

/** The number on the app's icon. Errors are only logged, because some phones don't support it. */
@Injectable({ providedIn: 'root' })
export class BadgeService {
  async set(count: number): Promise<void> {
    if (!Capacitor.isNativePlatform()) {
      standIns().setBadge?.(count);
      return;
    }
    try {
      const { Badge } = await import('@capawesome/capacitor-badge');
      await Badge.set({ count });
    } catch (error) {
      console.warn('The badge could not be set', error);
    }
  }

  clear(): Promise<void> {
    return this.set(0);
  }
}
