import { Component, NgModule, OnInit, inject, input } from '@angular/core';
import { IonBackButton, IonButton, IonButtons, IonIcon, IonRouterOutlet, NavController } from '@ionic/angular';
import { addIcons } from 'ionicons';
import { chevronBack } from 'ionicons/icons';
import { IconHiddenDirective } from '@app/components/ui/accessibility';
import { BasePageService } from '@app/services/base-page.service';

addIcons({ chevronBack });

/** Back button in the toolbar of a screen. Opens the route in `to`, or else the previous screen. */
@Component({
  selector: 'app-back',
  templateUrl: 'back-button.component.html',
  styleUrl: 'back-button.component.scss',
  host: { slot: 'start' },
  standalone: false,
})
export class BackButtonComponent implements OnInit {
  readonly to = input<string | unknown[]>();
  /** Number of screens to go back: 2 if the previous screen only forwards to this one. */
  readonly deep = input(1);
  canGoBack = false;
  private readonly outlet = inject(IonRouterOutlet, { optional: true });
  private readonly basePageService = inject(BasePageService);
  private readonly navigation = inject(NavController);

  /** In the constructor, Ionic has not yet added this screen to its stack. */
  ngOnInit(): void {
    this.canGoBack = !this.to() && this.deep() === 1 && (this.outlet?.canGoBack() ?? false);
  }

  back(): void {
    const to = this.to();
    if (to) void this.navigation.navigateBack(to);
    else if (this.deep() > 1 && this.outlet?.canGoBack(this.deep())) void this.outlet.pop(this.deep());
    else this.basePageService.back();
  }
}

@NgModule({
  declarations: [BackButtonComponent],
  imports: [IconHiddenDirective, IonBackButton, IonButton, IonButtons, IonIcon],
  exports: [BackButtonComponent],
})
export class BackButtonModule {}
