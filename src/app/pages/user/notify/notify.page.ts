/*
 * Shows whether notifications are permitted, and edits the "do not disturb" hours. The permission
 * is read on init and again each time the phone reports that the app has resumed. Stored hours are
 * loaded into the fields on init; later changes go from the fields into one record, which is
 * stored and then applied to push notifications.
 */
import { Component, OnInit, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActionSheetController } from '@ionic/angular';
import { KeyValueStore } from '@app/platform/key-value-store';
import { NotificationsService } from '@app/platform/notifications';
import { PhoneService } from '@app/platform/phone';
import { CommonService } from '@app/services/common.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { JpushService, doNotDisturbKey } from '@app/services/session/jpush.service';
import { DoNotDisturb, usualHours } from '@app/services/session/quiet-hours';

const warning = '开启后，通知提醒将不再显示规定时间内的任何报警信息或其他内容摘要。';

/** Settings for push notifications. */
@Component({ selector: 'app-notify', templateUrl: 'notify.page.html', standalone: false })
export class NotifyPage implements OnInit {
  permission = true;
  notDisturb = false;
  /** "HH:mm" */
  startDate = usualHours.start;
  endDate = usualHours.end;

  private readonly commonService = inject(CommonService);
  private readonly jpushService = inject(JpushService);
  private readonly notifications = inject(NotificationsService);
  private readonly phone = inject(PhoneService);
  private readonly store = inject(KeyValueStore);
  private readonly sheets = inject(ActionSheetController);
  private readonly asking = new OneAtATime();

  /**
   * Subscribes here because takeUntilDestroyed without an argument works only in an injection
   * context, which ngOnInit is not.
   */
  constructor() {
    // The user may have changed the permission in the settings of the phone.
    this.phone.resumed.pipe(takeUntilDestroyed()).subscribe(() => void this.getNotice());
  }

  ngOnInit(): void {
    void this.getNotice();
    void this.getDisturbByStorage();
  }

  openSet(): void {
    void this.phone.openSettings();
  }

  /** Turns "do not disturb" on or off. Turning it on needs a confirmation, because it silences fire alarms, too. */
  async setDisturb(isOn: boolean): Promise<void> {
    this.notDisturb = isOn;
    // Turning it off makes notifications audible again, so it is stored without asking.
    if (!isOn) return this.updateDisturbByStorage();
    await this.asking.run(async () => {
      if (await this.openActionSheet()) await this.updateDisturbByStorage();
      else this.notDisturb = false;
    });
  }

  /**
   * Takes over only the times that are passed: with just a startDate of 22:00, endDate keeps its
   * value. Both are then stored, even while "do not disturb" is off.
   */
  setDisturbByDate(times: { startDate?: string; endDate?: string }): Promise<void> {
    Object.assign(this, times);
    return this.updateDisturbByStorage();
  }

  private async getNotice(): Promise<void> {
    // If the permission cannot be determined, it counts as granted.
    this.permission = await this.notifications.permitted().catch(() => true);
  }

  private async getDisturbByStorage(): Promise<void> {
    const stored = await this.jpushService.doNotDisturb();
    // Without a stored record, the initial values stay: switched off, with the usual hours.
    if (!stored) return;
    this.notDisturb = stored.notDisturb;
    this.startDate = stored.fdStartTime || usualHours.start;
    this.endDate = stored.fdEndTime || usualHours.end;
  }

  /**
   * Resolves to true only for the confirm button. Cancelling or tapping beside the sheet yields
   * another role, and the caller then switches the setting back off.
   */
  private async openActionSheet(): Promise<boolean> {
    const sheet = await this.sheets.create({
      header: warning,
      buttons: [
        { text: '确认开启', role: 'confirm' },
        { text: '取消', role: 'cancel' },
      ],
    });
    await sheet.present();
    return (await sheet.onWillDismiss()).role === 'confirm';
  }

  /** Stores the settings, and applies them to push notifications. */
  private async updateDisturbByStorage(): Promise<void> {
    const record: DoNotDisturb = {
      userId: this.commonService.user.id,
      notDisturb: this.notDisturb,
      fdStartTime: this.startDate,
      fdEndTime: this.endDate,
    };
    // The record must be stored before notiftiSet is called, which gets no arguments and so is not
    // told the new values.
    await this.store.set(doNotDisturbKey, record);
    await this.jpushService.notiftiSet();
  }
}
