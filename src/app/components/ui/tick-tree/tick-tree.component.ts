import { ChangeDetectionStrategy, Component, NgModule, input } from '@angular/core';
import { RowWindow } from '@app/components/ui/row-window';
import { TickRow, TickTree } from './tick-tree';

/** The height of a row, in rem. */
const rowHeight = 4.4;

/** A tree of ticks, in an `ion-content` that scrolls it. However many rows it has, only those around the screen are drawn. */
@Component({
  selector: 'app-tick-tree',
  templateUrl: 'tick-tree.component.html',
  styleUrl: 'tick-tree.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  standalone: false,
})
export class TickTreeComponent<T> {
  readonly tree = input.required<TickTree<T>>();
  readonly window = new RowWindow<TickRow<T>>(() => this.tree().rows(), rowHeight);

  indent(level: number): string {
    return `calc(${level} * var(--space-5))`;
  }
}

@NgModule({ declarations: [TickTreeComponent], exports: [TickTreeComponent] })
export class TickTreeModule {}
