import { Component, NgModule, input } from '@angular/core';

/** Rating in one to five stars. Shows nothing for any other number. */
@Component({
  selector: 'app-stars',
  template: `
    @if (level(); as stars) {
      @if (stars >= 1 && stars <= 5) {
        <img [src]="'assets/img/dailyfailure/start0' + stars + '.png'" [alt]="stars + '星'" />
      }
    }
  `,
  styles: `
    :host {
      display: inline-flex;
      width: 7rem;
    }

    img {
      width: 100%;
    }
  `,
  standalone: false,
})
export class StarsComponent {
  readonly level = input<number>();
}

@NgModule({ declarations: [StarsComponent], exports: [StarsComponent] })
export class StarsModule {}
