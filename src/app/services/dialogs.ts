import { Injectable, inject } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { LoadingController } from '@ionic/angular/loading-controller';
import { ToastController } from '@ionic/angular/toast-controller';

/** Ionic's dialogs, which the first screen does not need. Import this file only dynamically, to keep the first download small. */
@Injectable({ providedIn: 'root' })
export class Dialogs {
  readonly alerts = inject(AlertController);
  readonly loadings = inject(LoadingController);
  readonly toasts = inject(ToastController);
}
