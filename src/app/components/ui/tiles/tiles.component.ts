import { Component, EventEmitter, Input, Output } from '@angular/core';

/** Features of the app catalogue as icons under a heading. */
@Component({ selector: 'app-tiles', templateUrl: 'tiles.component.html', styleUrl: 'tiles.component.scss', standalone: false })
export class TilesComponent {
  @Input() heading = '';
  @Input({ required: true }) apps: readonly number[] = [];
  /** Gives each tile a mark in its corner, and only this answers to a tap: it takes out those named here and adds others. */
  @Input() chosen?: ReadonlySet<number>;
  @Output() readonly choose = new EventEmitter<number>();
}
