import { Component, NgModule, OnInit, inject, input } from '@angular/core';
import { IonBackButton, IonButton, IonButtons, IonIcon, IonRouterOutlet, NavController } from '@ionic/angular';
import { addIcons } from 'ionicons';
import { chevronBack } from 'ionicons/icons';
import { IconHiddenDirective } from '@app/components/ui/accessibility';
import { BasePageService } from '@app/services/base-page.service';

addIcons({ chevronBack });

/**
 * The way back at the start of a header's toolbar: to the screen below on the stack, else to the address shown before. A
 * screen with one place to go back to names it in `to`.
 */
@Component({
  selector: 'app-back',
  templateUrl: 'back-button.component.html',
  styleUrl: 'back-button.component.scss',
  host: { slot: 'start' },
  standalone: false,
})
export class BackButtonComponent implements OnInit {
  readonly to = input<string | unknown[]>();
  /** How many screens it leaves, as far as there are so many: two where the one below has only led here. */
  readonly deep = input(1);
  canGoBack = false;
  private readonly outlet = inject(IonRouterOutlet, { optional: true });
  private readonly basePageService = inject(BasePageService);
  private readonly navigation = inject(NavController);

  /** Only now has the outlet put this screen on its stack. */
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
