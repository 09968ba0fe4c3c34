import { Component, EventEmitter, Input, Output } from '@angular/core';
import { isMissing } from '@app/services/request/readers';

/**
 * Shown in place of an empty list: a spinner while it is loading, an error with a retry button, or a text that there is no data.
 */
@Component({ selector: 'app-no-data', templateUrl: 'no-data.component.html', standalone: false })
export class NoDataComponent {
  /** The loaded rows: undefined while loading, or `Missing` if the request failed. */
  @Input({ required: true }) of: readonly unknown[] | undefined;
  /** Whether the list was filtered or searched, which changes the text. */
  @Input() operation: '' | 'filter' | 'search' = '';
  @Input() text = '暂无数据';
  /** Emits when the user taps retry, or when the network is back. */
  @Output() readonly again = new EventEmitter<void>();
  readonly isMissing = isMissing;
}
