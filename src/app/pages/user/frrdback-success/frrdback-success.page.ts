import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular';

/** The feedback has arrived. */
@Component({
  selector: 'app-frrdback-success',
  templateUrl: 'frrdback-success.page.html',
  styleUrl: 'frrdback-success.page.scss',
  standalone: false,
})
export class FrrdbackSuccessPage {
  private readonly navigation = inject(NavController);

  /** Past the written feedback, to where the user came from. */
  close(): void {
    void this.navigation.navigateBack('/tabs/tab5');
  }
}
