import { NgModule } from '@angular/core';
import { IonSpinner } from '@ionic/angular';
import { MorePopoverComponent } from './more-popover.component';
import { TypPopverComponent } from './typ-popver.component';

@NgModule({ declarations: [MorePopoverComponent, TypPopverComponent], imports: [IonSpinner] })
export class PopoversModule {}
