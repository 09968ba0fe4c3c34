import { Component, EventEmitter, Input, Output } from '@angular/core';

/** Tiles that open features of the app, with a heading. */
@Component({ selector: 'app-tiles', templateUrl: 'tiles.component.html', styleUrl: 'tiles.component.scss', standalone: false })
export class TilesComponent {
  @Input() heading = '';
  @Input({ required: true }) apps: readonly number[] = [];
  /** Ids of selected apps. If set, each tile has a button that adds or removes it, and does not open the app. */
  @Input() chosen?: ReadonlySet<number>;
  @Output() readonly choose = new EventEmitter<number>();
}
