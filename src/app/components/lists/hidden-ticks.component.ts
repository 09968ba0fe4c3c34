import { Component, Input } from '@angular/core';
import { PagedList } from './paged-list';
import { Selection } from './selection';

/**
 * Number of selected rows that the list does not show. Belongs in the footer, because the buttons there also apply to
 * these rows.
 */
@Component({
  selector: 'app-hidden-ticks',
  template: `
    @if (list.answered && selection.countOutside(list.rows); as count) {
      <p role="status">另有{{ count }}项已勾选，当前未显示</p>
    }
  `,
  styles: `
    p {
      margin: 0;
      padding: var(--space-2) var(--space-3);
      background: var(--color-warning-soft);
      color: var(--color-warning);
      font-size: var(--text-small);
      text-align: center;
    }
  `,
  standalone: false,
})
export class HiddenTicksComponent<T extends { id: number }> {
  @Input({ required: true }) list!: Pick<PagedList<T>, 'answered' | 'rows'>;
  @Input({ required: true }) selection!: Selection<T>;
}
