/*
 * Declares the check point form together with its modals and the department tree, and registers
 * their icons. Only PointRegisterPage is passed to screenPage; the form opens AddDevicePage and
 * SelectDepartmentPage by class through the overlay service.
 */
import { NgModule } from '@angular/core';
import { addIcons } from 'ionicons';
import { arrowUp, chevronUp, search, trashOutline } from 'ionicons/icons';
import { RegistryModule } from '@app/components/devices/registry/registry.module';
import { FormModule } from '@app/components/ui/form/form.module';
import { ModalHeaderModule } from '@app/components/ui/modal-header/modal-header.component';
import { PhotoModule } from '@app/components/ui/photo/photo.module';
import { PickersModule } from '@app/components/ui/pickers/pickers.module';
import { screenPage } from '@app/screen';
import { AddDevicePage } from './add-device.page';
import { DepartmentTreeComponent } from './department-tree.component';
import { DeviceTypeListPage } from './device-type-list.page';
import { PointRegisterPage } from './point-register.page';
import { SelectDepartmentPage } from './select-department.page';

// Runs when the module is loaded, so that templates can refer to these icons by name.
addIcons({ arrowUp, chevronUp, search, trashOutline });

/**
 * Angular allows a component to be declared in one module only.
 */
@NgModule({
  declarations: [AddDevicePage, DepartmentTreeComponent, DeviceTypeListPage, PointRegisterPage, SelectDepartmentPage],
  imports: [FormModule, ModalHeaderModule, PhotoModule, PickersModule, RegistryModule, screenPage(PointRegisterPage)],
})
export class PointRegisterPageModule {}
