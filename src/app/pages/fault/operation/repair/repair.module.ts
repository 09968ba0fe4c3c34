/*
 * Declares the form that describes a repair. `PhotoModule` is added to the shared parts because
 * the page takes photos.
 */
import { NgModule } from '@angular/core';
import { PhotoModule } from '@app/components/ui/photo/photo.module';
import { screenPage } from '@app/screen';
import { OrderStepModule } from '../../order-step.module';
import { RepairPage } from './repair.page';

@NgModule({ declarations: [RepairPage], imports: [OrderStepModule, PhotoModule, screenPage(RepairPage)] })
export class RepairPageModule {}
