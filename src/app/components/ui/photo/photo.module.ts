/*
 * Declares the photo component and exports it to modules that import this one.
 */
import { NgModule } from '@angular/core';
import { PhotoComponent } from './photo.component';

@NgModule({ declarations: [PhotoComponent], exports: [PhotoComponent] })
export class PhotoModule {}
