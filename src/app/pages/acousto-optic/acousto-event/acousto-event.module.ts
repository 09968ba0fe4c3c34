/*
 * Lists the events of the acousto-optic alarms with the shared event template. `useExisting` makes
 * requests for `AlarmEvents` resolve to the same instance as `AcoustoEvents`, so both share their
 * state.
 */
import { Component, NgModule } from '@angular/core';
import { AcoustoEventList, AcoustoEvents } from '@app/components/devices/alarm-events/acousto-events';
import { AlarmEvents } from '@app/components/devices/alarm-events/alarm-events';
import { AlarmEventsModule } from '@app/components/devices/alarm-events/alarm-events.module';
import { AlarmFilter } from '@app/components/devices/device-filter/alarm-filter';
import { screenPage } from '@app/screen';

@Component({
  selector: 'app-acousto-event',
  templateUrl: '../../../components/devices/alarm-events/alarm-event-list-page.html',
  providers: [{ provide: AlarmEvents, useExisting: AcoustoEvents }],
  standalone: false,
})
export class AcoustoEventPage extends AcoustoEventList {
  /** Clears the selected check point ID, so that only the search text applies. */
  override search(event: Event): void {
    // The cast holds because `makeFilter` below creates an `AlarmFilter`. It must keep doing so.
    (this.filter as AlarmFilter).pointId.set();
    super.search(event);
  }

  protected override makeFilter(): AlarmFilter {
    return new AlarmFilter();
  }
}

@NgModule({ declarations: [AcoustoEventPage], imports: [AlarmEventsModule, screenPage(AcoustoEventPage)] })
export class AcoustoEventPageModule {}
