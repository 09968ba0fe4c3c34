import { Component, Input } from '@angular/core';
import type { AlarmEventListBase } from './alarm-event-list-page';

/** Buttons that cancel or confirm the selection of several events, for the footer of the list. */
@Component({
  selector: 'app-batch-buttons',
  template: `
    <app-hidden-ticks [list]="page.pages" [selection]="page.batch.selection" />
    <div class="ui-actions">
      <ion-button color="light" (click)="page.batch.cancel()">取消</ion-button>
      <ion-button (click)="page.batch.done()">确定</ion-button>
    </div>
  `,
  standalone: false,
})
export class BatchButtonsComponent {
  @Input({ required: true }) page!: AlarmEventListBase;
}
