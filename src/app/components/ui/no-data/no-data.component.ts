import { Component, EventEmitter, Input, Output } from '@angular/core';
import { isMissing } from '@app/services/request/readers';

/** Stands in place of the rows that a list does not have, and says why: they are on their way, did not come, or there are none. */
@Component({ selector: 'app-no-data', templateUrl: 'no-data.component.html', standalone: false })
export class NoDataComponent {
  /** What came in place of rows; nothing yet while they are loaded. */
  @Input({ required: true }) of: readonly unknown[] | undefined;
  /** How the empty list came about. */
  @Input() operation: '' | 'filter' | 'search' = '';
  @Input() text = '暂无数据';
  /** What is missing is asked for again. */
  @Output() readonly again = new EventEmitter<void>();
  readonly isMissing = isMissing;
}
