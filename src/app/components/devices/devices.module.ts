/*
 * Bundles the device components into one Angular module, so that a screen gets them all with a
 * single import. What is in `parts` is both declared and exported, while the two threshold
 * components are declared only, which limits their selectors to templates of this module.
 * Importing modules also receive `DeviceToolsModule` and `FormModule` through the re-export.
 */
import { NgModule } from '@angular/core';
import { addIcons } from 'ionicons';
import { chevronForward, closeCircle } from 'ionicons/icons';
import { ChartModule } from '@app/components/charts/chart.component';
import { DatePickerModule } from '@app/components/ui/calendar/date-picker.module';
import { ComponentsModule } from '@app/components/ui/components.module';
import { FormModule } from '@app/components/ui/form/form.module';
import { ModalHeaderModule } from '@app/components/ui/modal-header/modal-header.component';
import { PickersModule } from '@app/components/ui/pickers/pickers.module';
import { UiModule } from '@app/components/ui/ui.module';
import { DeviceCardComponent } from './device-card/device-card.component';
import { PlaceFieldComponent } from './device-form/place-field.component';
import { DeviceToolsModule } from './device-tools.module';
import { EventRingComponent } from './event-ring/event-ring.component';
import { PeriodModule } from './period/period.component';
import { SensorFieldsComponent } from './sensor-fields/sensor-fields.component';
import { SensorStateComponent } from './sensor-state/sensor-state.component';
import { ThresholdFieldsComponent } from './thresholds/threshold-fields.component';
import { ThresholdPage } from './thresholds/threshold.page';
import { ValueCurvesComponent } from './value-curves/value-curves.component';

// Runs as a side effect when the module is loaded, so that templates can refer to these icons by
// name.
addIcons({ chevronForward, closeCircle });

/**
 * Used for both `declarations` and `exports`. A component added here becomes available to
 * importing modules; one for internal use goes directly into `declarations`.
 */
const parts = [
  DeviceCardComponent,
  EventRingComponent,
  PlaceFieldComponent,
  SensorFieldsComponent,
  SensorStateComponent,
  ValueCurvesComponent,
];

/** Components for the screens of all monitored devices. */
@NgModule({
  declarations: [...parts, ThresholdFieldsComponent, ThresholdPage],
  imports: [
    ChartModule,
    ComponentsModule,
    DatePickerModule,
    FormModule,
    ModalHeaderModule,
    PeriodModule,
    PickersModule,
    UiModule,
  ],
  exports: [...parts, DeviceToolsModule, FormModule],
})
export class DevicesModule {}
