import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular';

/** Confirmation that the feedback was sent. */
@Component({
  selector: 'app-frrdback-success',
  templateUrl: 'frrdback-success.page.html',
  styleUrl: 'frrdback-success.page.scss',
  standalone: false,
})
export class FrrdbackSuccessPage {
  private readonly navigation = inject(NavController);

  /** Returns to the profile tab, past the feedback form. */
  close(): void {
    void this.navigation.navigateBack('/tabs/tab5');
  }
}
