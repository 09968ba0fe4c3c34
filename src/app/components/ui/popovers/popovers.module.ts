/*
 * Declares both popovers and lets their templates use the spinner; without exports, their
 * selectors stay inside this module.
 */
import { NgModule } from '@angular/core';
import { SpinnerComponent } from '../spinner/spinner.component';
import { MorePopoverComponent } from './more-popover.component';
import { TypPopverComponent } from './typ-popver.component';

@NgModule({ declarations: [MorePopoverComponent, TypPopverComponent], imports: [SpinnerComponent] })
export class PopoversModule {}
