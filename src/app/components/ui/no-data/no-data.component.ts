import { Component, Input } from '@angular/core';

/** Stands in place of the rows that a list does not have, and says why. */
@Component({ selector: 'app-no-data', templateUrl: 'no-data.component.html', standalone: false })
export class NoDataComponent {
  /** How the empty list came about. */
  @Input() operation: '' | 'filter' | 'search' = '';
  @Input() text = '暂无数据';
}
