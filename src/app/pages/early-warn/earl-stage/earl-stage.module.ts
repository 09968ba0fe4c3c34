/*
 * Shows the history of the events from VesaEvents in a shared list template. The provider makes
 * AlarmEvents resolve to VesaEvents, and the live connection is given a callback that reads the
 * list anew. Loading also asks for the sensors, which are offered as choices.
 */
import { Component, NgModule, inject } from '@angular/core';
import { AlarmEvents } from '@app/components/devices/alarm-events/alarm-events';
import { AlarmEventsModule } from '@app/components/devices/alarm-events/alarm-events.module';
import { EventHistoryPage } from '@app/components/devices/alarm-events/event-history-page';
import { VesaEvents } from '@app/components/devices/alarm-events/vesa-events';
import { screenPage } from '@app/screen';
import { LiveConnection } from '@app/services/live-connection';
import { Newest } from '@app/services/newest';

@Component({
  selector: 'app-earl-stage',
  templateUrl: '../../../components/devices/alarm-events/alarm-event-list-page.html',
  providers: [{ provide: AlarmEvents, useExisting: VesaEvents }],
  standalone: false,
})
export class EarlStagePage extends EventHistoryPage {
  readonly live = new LiveConnection(() => this.readAnew());

  private readonly vesaEvents = inject(VesaEvents);
  private readonly sensors = new Newest();

  protected override loadAround(): Promise<boolean> {
    // Not awaited, so a slow sensor list does not delay the result, which comes from the base
    // class alone.
    void this.sensors.ask(this.vesaEvents.findSensors(), (chips) => this.offer('传输装置名称', chips));
    return super.loadAround();
  }
}

@NgModule({ declarations: [EarlStagePage], imports: [AlarmEventsModule, screenPage(EarlStagePage)] })
export class EarlStagePageModule {}
