/*
 * Declares the menu page of the account settings, with the UI module for its template.
 */
import { NgModule } from '@angular/core';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { SecurityPage } from './security.page';

@NgModule({ declarations: [SecurityPage], imports: [UiModule, screenPage(SecurityPage)] })
export class SecurityPageModule {}
