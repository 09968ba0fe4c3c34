/*
 * Shows fire events as they occur, by combining the shared live page and its template with
 * `LiveFireEvents` as the source behind `AlarmEvents`. The page adds its own live connection,
 * whose callback reads the list anew, and closes it on leaving.
 */
import { Component, NgModule } from '@angular/core';
import { ViewDidLeave } from '@ionic/angular';
import { AlarmEvents } from '@app/components/devices/alarm-events/alarm-events';
import { AlarmEventsModule } from '@app/components/devices/alarm-events/alarm-events.module';
import { LiveFireEvents } from '@app/components/devices/alarm-events/fire-events';
import { LiveEventsPage } from '@app/components/devices/alarm-events/live-events-page';
import { screenPage } from '@app/screen';
import { LiveConnection } from '@app/services/live-connection';

@Component({
  selector: 'app-fire-list',
  templateUrl: '../../../components/devices/alarm-events/live-events-page.html',
  providers: [{ provide: AlarmEvents, useExisting: LiveFireEvents }],
  standalone: false,
})
export class FireListPage extends LiveEventsPage implements ViewDidLeave {
  /**
   * `readAnew` is wrapped in an arrow function, so that it runs on this page and not before the
   * connection calls it.
   */
  readonly live = new LiveConnection(() => this.readAnew(), {
    topic: 'reg_FIREALARM_',
    unsupported: '不支持webscoket!',
  });

  /** Closes the live connection: the list reloads anyway when the user returns. */
  ionViewDidLeave(): void {
    this.live.close();
  }
}

@NgModule({ declarations: [FireListPage], imports: [AlarmEventsModule, screenPage(FireListPage)] })
export class FireListPageModule {}
