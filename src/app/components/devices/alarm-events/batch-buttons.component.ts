import { Component, Input } from '@angular/core';
import { AlarmEvent } from '@app/services/alarm-event';
import { EventBatch } from './event-batch';

/** Ends or goes on with a choice of events, in the footer of their list. */
@Component({
  selector: 'app-batch-buttons',
  template: `
    <div class="ui-actions">
      <ion-button color="light" (click)="batch.cancel()">取消</ion-button>
      <ion-button (click)="batch.done()">确定</ion-button>
    </div>
  `,
  standalone: false,
})
export class BatchButtonsComponent {
  @Input({ required: true }) batch!: Pick<EventBatch<AlarmEvent>, 'cancel' | 'done'>;
}
