import { ChangeDetectionStrategy, Component, NgModule, input } from '@angular/core';
import { LongListModule } from '@app/components/lists/long-list.component';
import { TickTree } from './tick-tree';

/** Tree of checkboxes. Must be in an `ion-content`; only renders the rows near the visible area. */
@Component({
  selector: 'app-tick-tree',
  templateUrl: 'tick-tree.component.html',
  styleUrl: 'tick-tree.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  standalone: false,
})
export class TickTreeComponent<T> {
  readonly tree = input.required<TickTree<T>>();

  indent(level: number): string {
    return `calc(${level} * var(--space-5))`;
  }
}

@NgModule({ declarations: [TickTreeComponent], imports: [LongListModule], exports: [TickTreeComponent] })
export class TickTreeModule {}
