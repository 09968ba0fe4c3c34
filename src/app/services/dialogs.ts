import { Injectable, inject } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { LoadingController } from '@ionic/angular/loading-controller';
import { ToastController } from '@ionic/angular/toast-controller';

/** Dialogs of the UI kit that the first screen does without. Import this file only dynamically. */
@Injectable({ providedIn: 'root' })
export class Dialogs {
  readonly alerts = inject(AlertController);
  readonly loadings = inject(LoadingController);
  readonly toasts = inject(ToastController);
}
