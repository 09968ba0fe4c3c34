/*
 * Shows live events from LiveVesaEvents in the shared template for live events. The connection's
 * callback and the loading of states both lead to the same new read, and each summary shown also
 * renews the sensor choices.
 */
import { Component, NgModule } from '@angular/core';
import { AlarmEvents } from '@app/components/devices/alarm-events/alarm-events';
import { AlarmEventsModule } from '@app/components/devices/alarm-events/alarm-events.module';
import { LiveEventsPage } from '@app/components/devices/alarm-events/live-events-page';
import { LiveVesaEvents, sensorChips } from '@app/components/devices/alarm-events/vesa-events';
import { DeviceSummary } from '@app/components/devices/alarm-events/watched-events';
import { screenPage } from '@app/screen';
import { LiveConnection } from '@app/services/live-connection';

@Component({
  selector: 'app-vesa-event',
  templateUrl: '../../../components/devices/alarm-events/live-events-page.html',
  providers: [{ provide: AlarmEvents, useExisting: LiveVesaEvents }],
  standalone: false,
})
export class VesaEventPage extends LiveEventsPage {
  readonly live = new LiveConnection(() => this.readAnew());

  protected override loadStates(): void {
    void this.readAnew();
  }

  protected override show(summary: DeviceSummary): void {
    super.show(summary);
    // The choices come from the devices of the summary itself, so they match what is shown and
    // need no request of their own.
    this.offer('传输装置名称', sensorChips(summary.devices));
  }
}

@NgModule({ declarations: [VesaEventPage], imports: [AlarmEventsModule, screenPage(VesaEventPage)] })
export class VesaEventPageModule {}
