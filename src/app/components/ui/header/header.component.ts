import { Component, NgModule, input } from '@angular/core';
import { IonTitle, IonToolbar } from '@ionic/angular';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';

/**
 * Header of a screen. With a `heading`, the first toolbar has a back button, the heading, and the projected buttons. Further
 * toolbars go below. Replaces Ionic's Angular component of this name: Ionic animates only an `ion-header`.
 */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'ion-header',
  template: `
    @if (heading() !== undefined) {
      <ion-toolbar>
        <app-back [to]="backTo()" />
        <ion-title>{{ heading() }}</ion-title>
        <ng-content select="ion-buttons" />
      </ion-toolbar>
    }
    <ng-content />
  `,
  standalone: false,
})
export class HeaderComponent {
  readonly heading = input<string>();
  /** The route that the back button opens, if not the previous screen. */
  readonly backTo = input<string | unknown[]>();
}

@NgModule({
  declarations: [HeaderComponent],
  imports: [BackButtonModule, IonTitle, IonToolbar],
  exports: [BackButtonModule, HeaderComponent],
})
export class HeaderModule {}
