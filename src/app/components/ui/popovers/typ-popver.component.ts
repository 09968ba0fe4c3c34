import { Component, Input } from '@angular/core';
import { isMissing } from '@app/services/request/readers';

export interface TableColumn {
  text: string;
  /** Key of the cell value in a row. "index" shows the row number, and "status" a coloured dot. */
  name: string;
}

/** Popover with a small table, such as the devices of a site and their status. */
@Component({
  selector: 'app-typ-popver',
  templateUrl: 'typ-popver.component.html',
  styleUrl: 'typ-popver.component.scss',
  standalone: false,
})
export class TypPopverComponent {
  @Input() title: TableColumn[] = [];
  /** Returns the current rows, or undefined while loading. */
  @Input({ required: true }) tableInfo!: () => Record<string, unknown>[] | undefined;
  readonly isMissing = isMissing;
}
