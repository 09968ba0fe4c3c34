import { Component, NgModule } from '@angular/core';
import { AcoustoEventList, AcoustoEvents } from './acousto-events';
import { AlarmEvents } from './alarm-events';
import { AlarmEventsModule } from './alarm-events.module';

/**
 * List of all events of acousto-optic alarms, for embedding in the `ion-content` of another screen. Has no search and no
 * filters.
 */
@Component({
  selector: 'app-acousto-event-copy',
  template: `
    <app-event-charts [page]="this" />
    <app-event-list [page]="this" />
    @if (batch.processing) {
      <app-batch-buttons [page]="this" />
    }
  `,
  styles: `
    :host {
      display: block;
    }

    app-batch-buttons {
      display: block;
      position: sticky;
      z-index: 3;
      bottom: 0;
      background: var(--color-surface);
    }
  `,
  providers: [{ provide: AlarmEvents, useExisting: AcoustoEvents }],
  standalone: false,
})
export class AcoustoEventListComponent extends AcoustoEventList {}

@NgModule({
  declarations: [AcoustoEventListComponent],
  imports: [AlarmEventsModule],
  exports: [AcoustoEventListComponent],
})
export class AcoustoEventListModule {}
