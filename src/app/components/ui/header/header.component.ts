/* eslint-disable @angular-eslint/component-selector -- Ionic only animates an `ion-header` that is a direct child of the screen. */
import { Component, Input, NgModule } from '@angular/core';
import { IonTitle, IonToolbar } from '@ionic/angular';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';

/** Header of a screen, with a back button, a heading, and the projected buttons. Projected toolbars go below. */
@Component({
  selector: 'ion-header[heading]',
  template: `
    <ion-toolbar>
      <app-back [to]="backTo" />
      <ion-title>{{ heading }}</ion-title>
      <ng-content select="ion-buttons" />
    </ion-toolbar>
    <ng-content />
  `,
  standalone: false,
})
export class HeaderComponent {
  @Input({ required: true }) heading!: string;
  /** The route that the back button opens, if not the previous screen. */
  @Input() backTo?: string | unknown[];
}

/** Any other header. Ionic's own component would also match those with a heading. */
@Component({ selector: 'ion-header:not([heading])', template: '<ng-content />', standalone: false })
export class PlainHeaderComponent {}

@NgModule({
  declarations: [HeaderComponent, PlainHeaderComponent],
  imports: [BackButtonModule, IonTitle, IonToolbar],
  exports: [BackButtonModule, HeaderComponent, PlainHeaderComponent],
})
export class HeaderModule {}
