import { Component, Input } from '@angular/core';
import { Task } from '@app/services/task';

/** A work order of the month: what was found at its check points, and what else there is to know of it. */
@Component({
  selector: 'app-sheet-card',
  templateUrl: 'sheet-card.component.html',
  styleUrl: 'sheet-card.component.scss',
  standalone: false,
})
export class SheetCardComponent {
  /** Absent until it is there. */
  @Input({ required: true }) task?: Task & { checkStartTime?: string };
  /** Only the first of its facts are shown. */
  isRotate = true;

  dropDown(): void {
    this.isRotate = !this.isRotate;
  }
}
