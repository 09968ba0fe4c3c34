import { Component, Input } from '@angular/core';
import { isMissing } from '@app/services/request/readers';

export interface TableColumn {
  text: string;
  /** The key of the column's value in a row; "index" numbers the rows and "status" shows a coloured dot. */
  name: string;
}

/** A small table over the screen, such as the devices of a site with their state. */
@Component({
  selector: 'app-typ-popver',
  templateUrl: 'typ-popver.component.html',
  styleUrl: 'typ-popver.component.scss',
  standalone: false,
})
export class TypPopverComponent {
  @Input() title: TableColumn[] = [];
  /** Tells the rows as they are just now; nothing yet while they are loaded. */
  @Input({ required: true }) tableInfo!: () => Record<string, unknown>[] | undefined;
  readonly isMissing = isMissing;
}
