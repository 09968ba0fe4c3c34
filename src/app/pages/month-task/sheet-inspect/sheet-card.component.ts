import { Component, Input } from '@angular/core';
import { Task } from '@app/services/task';

/** Card with the details and the inspection results of a work order. */
@Component({
  selector: 'app-sheet-card',
  templateUrl: 'sheet-card.component.html',
  styleUrl: 'sheet-card.component.scss',
  standalone: false,
})
export class SheetCardComponent {
  /** Undefined while loading. */
  @Input({ required: true }) task?: Task & { checkStartTime?: string };
  /** Whether the card is collapsed. */
  isRotate = true;

  dropDown(): void {
    this.isRotate = !this.isRotate;
  }
}
