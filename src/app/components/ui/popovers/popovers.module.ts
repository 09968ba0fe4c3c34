import { NgModule } from '@angular/core';
import { MorePopoverComponent } from './more-popover.component';
import { TypPopverComponent } from './typ-popver.component';

@NgModule({ declarations: [MorePopoverComponent, TypPopverComponent] })
export class PopoversModule {}
