/*
 * Reads the current permission without asking the user; any state other than `granted`, such as
 * `prompt`, counts as not permitted.
 */
import { Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { standIns } from './stand-ins';

/** Whether the phone's settings allow this app to show notifications. */
@Injectable({ providedIn: 'root' })
export class NotificationsService {
  async permitted(): Promise<boolean> {
    if (!Capacitor.isNativePlatform()) return standIns().notificationsPermitted?.() ?? true;
    const { LocalNotifications } = await import('@capacitor/local-notifications');
    return (await LocalNotifications.checkPermissions()).display === 'granted';
  }
}
