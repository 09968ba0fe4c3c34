/*
 * Shows the state of a paged list below its rows and offers the next step. The branches are
 * ordered: loading hides an earlier error, an error hides the button, and the text for an empty
 * list appears only if nothing is loading, failed or left to load.
 */
import { Component, Input } from '@angular/core';
import { PagedList } from '@app/components/lists/paged-list';

/** Button that loads more rows. Used on screens with several lists, where scrolling can't load more rows. */
@Component({
  selector: 'app-more-rows',
  template: `
    @if (list.isGrowing) {
      <app-spinner />
    } @else if (list.trouble) {
      <app-retry [why]="list.trouble" (again)="list.retry()" />
    } @else if (list.hasNext) {
      <button type="button" (click)="list.more()">查看更多<ion-icon name="chevron-down" /></button>
    } @else if (!list.rows.length) {
      <p>暂无数据</p>
    }
  `,
  styles: `
    app-spinner {
      margin: var(--space-3) auto;
    }

    button,
    p {
      display: flex;
      align-items: center;
      justify-content: center;
      gap: var(--space-1);
      width: 100%;
      min-height: 44px;
      margin: 0;
      background: none;
      color: var(--color-muted);
      font-size: var(--text-body);
    }
  `,
  standalone: false,
})
export class MoreRowsComponent {
  /**
   * Asks only for the members the template uses, so lists with different row types fit.
   */
  @Input({ required: true }) list!: Pick<PagedList<unknown>, 'hasNext' | 'isGrowing' | 'more' | 'retry' | 'trouble'> & {
    rows: unknown[];
  };
}
