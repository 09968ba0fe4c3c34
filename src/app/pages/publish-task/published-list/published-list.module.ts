/*
 * Collects the modules that the task lists need in their templates, together with the row
 * component, so that a page module gets them all with one import.
 */
import { NgModule } from '@angular/core';
import { TaskRowModule } from '@app/components/inspection/task-row/task-row.component';
import { ListsModule } from '@app/components/lists/lists.module';
import { DatePickerModule } from '@app/components/ui/calendar/date-picker.module';
import { PipesModule } from '@app/components/ui/pipes/pipes.module';
import { PopoversModule } from '@app/components/ui/popovers/popovers.module';
import { PublishedTaskRowComponent } from './published-task-row.component';

/**
 * Imported for the row component declared here and exported again for the pages, so an addition to
 * this array reaches both.
 */
const parts = [DatePickerModule, ListsModule, PipesModule, PopoversModule, TaskRowModule];

/** Shared by the lists of published tasks. */
@NgModule({
  declarations: [PublishedTaskRowComponent],
  imports: parts,
  exports: [...parts, PublishedTaskRowComponent],
})
export class PublishedListModule {}
