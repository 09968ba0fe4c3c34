import { Component, Input, inject } from '@angular/core';
import { isMissing } from '@app/services/request/readers';
import { Reasons } from '@app/services/request/reasons';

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
  /** Absent where they could not be had. */
  @Input() tableInfo?: Record<string, unknown>[];
  private readonly reasons = inject(Reasons);

  get nothing(): string {
    if (isMissing(this.tableInfo)) return this.tableInfo.why;
    return this.tableInfo ? '暂无数据' : this.reasons.latest;
  }
}
