/*
 * Groups the form row components so that a screen's module gets them, along with the date,
 * limited-text and option fields, from one import. Those three modules are only exported, so the
 * components declared here can't use them in their own templates.
 */
import { NgModule } from '@angular/core';
import { IonIcon, IonSelect, IonSelectOption } from '@ionic/angular';
import { addIcons } from 'ionicons';
import { add, remove } from 'ionicons/icons';
import { accessibility } from '@app/components/ui/accessibility';
import { LimitedTextModule } from '@app/components/ui/limited-text/limited-text.component';
import { OptionsModule } from '@app/components/ui/options/options.component';
import { DateFieldModule } from '@app/components/ui/wheel/date-field.component';
import { CountStepperComponent } from './count-stepper.component';
import { FieldComponent } from './field.component';
import { IdleValueDirective } from './idle-value.directive';
import { SelectFieldComponent } from './select-field.component';

// Runs once when this file is first loaded, so that `ion-icon` can find both by name.
addIcons({ add, remove });

/**
 * Declared and exported from the same list, so a part added here is available to importers too.
 */
const parts = [CountStepperComponent, FieldComponent, IdleValueDirective, SelectFieldComponent];

/** Components for all forms. Their styles are in `theme/_forms.scss`. */
@NgModule({
  declarations: parts,
  imports: [...accessibility, IonIcon, IonSelect, IonSelectOption],
  exports: [...parts, DateFieldModule, LimitedTextModule, OptionsModule],
})
export class FormModule {}
