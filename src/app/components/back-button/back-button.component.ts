import { Component, NgModule, OnInit, inject } from '@angular/core';
import { IonBackButton, IonButton, IonButtons, IonIcon, IonRouterOutlet } from '@ionic/angular';
import { addIcons } from 'ionicons';
import { chevronBack } from 'ionicons/icons';
import { BasePageService } from '../../services/base-page.service';

addIcons({ chevronBack });

/** The way back at the start of a header's toolbar: to the screen below on the stack, else to the address shown before. */
@Component({
  selector: 'app-back',
  templateUrl: 'back-button.component.html',
  styleUrl: 'back-button.component.scss',
  host: { slot: 'start' },
  standalone: false,
})
export class BackButtonComponent implements OnInit {
  canGoBack = false;
  private readonly outlet = inject(IonRouterOutlet, { optional: true });
  private readonly basePage = inject(BasePageService);

  /** Only now has the outlet put this screen on its stack. */
  ngOnInit(): void {
    this.canGoBack = this.outlet?.canGoBack() ?? false;
  }

  back(): void {
    void this.basePage.back();
  }
}

@NgModule({
  declarations: [BackButtonComponent],
  imports: [IonBackButton, IonButton, IonButtons, IonIcon],
  exports: [BackButtonComponent],
})
export class BackButtonModule {}
