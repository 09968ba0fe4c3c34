/*
 * Draws a button with the filter text, or nothing while the text is undefined or empty. A tap only
 * emits `cleared`: the chip stays until the parent, which owns the filters, changes `text`. Long
 * texts are cut off with an ellipsis, while the icon keeps its size.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

/** Shows the active filters of a list. A tap clears them. */
@Component({
  selector: 'app-filter-chip',
  template: `
    @if (text(); as text) {
      <button type="button" [attr.aria-label]="'清除筛选：' + text" (click)="cleared.emit()">
        <span>{{ text }}</span>
        <ion-icon name="close-circle" />
      </button>
    }
  `,
  styles: `
    :host {
      min-width: 0;
    }

    button {
      display: flex;
      align-items: center;
      gap: var(--space-1);
      max-width: 100%;
      min-height: 44px;
      padding: 0;
      background: none;
      color: var(--color-muted);
      font-size: var(--text-small);
    }

    span {
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }

    ion-icon {
      flex-shrink: 0;
      font-size: 1.6rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
  standalone: false,
})
export class FilterChipComponent {
  readonly text = input<string>();
  readonly cleared = output();
}
