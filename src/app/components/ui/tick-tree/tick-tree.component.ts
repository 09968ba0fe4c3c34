import { ChangeDetectionStrategy, Component, NgModule, input } from '@angular/core';
import { LongListModule } from '@app/components/lists/long-list.component';
import { TickTree } from './tick-tree';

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

  indent(level: number): string {
    return `calc(${level} * var(--space-5))`;
  }
}

@NgModule({ declarations: [TickTreeComponent], imports: [LongListModule], exports: [TickTreeComponent] })
export class TickTreeModule {}
