import { Component, EventEmitter, Input, NgModule, Output } from '@angular/core';
import { IonButton, IonButtons, IonHeader, IonIcon, IonTitle, IonToolbar } from '@ionic/angular';
import { addIcons } from 'ionicons';
import { chevronBack } from 'ionicons/icons';
import { IconHiddenDirective } from '@app/components/ui/accessibility';

addIcons({ chevronBack });

/**
 * Header of a full-screen modal with a back button and a title. Projected content is shown at the end, or below if it is a
 * toolbar.
 */
@Component({ selector: 'app-modal-header', templateUrl: 'modal-header.component.html', standalone: false })
export class ModalHeaderComponent {
  @Input() title = '';
  @Output() readonly back = new EventEmitter<void>();
}

@NgModule({
  declarations: [ModalHeaderComponent],
  imports: [IconHiddenDirective, IonButton, IonButtons, IonHeader, IonIcon, IonTitle, IonToolbar],
  exports: [ModalHeaderComponent],
})
export class ModalHeaderModule {}
