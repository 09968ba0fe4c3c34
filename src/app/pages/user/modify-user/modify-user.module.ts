/*
 * Declares the page for editing the profile, with FormModule and ComponentsModule in addition to
 * the common UI module, since its template is compiled against these imports.
 */
import { NgModule } from '@angular/core';
import { ComponentsModule } from '@app/components/ui/components.module';
import { FormModule } from '@app/components/ui/form/form.module';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';
import { ModifyUserPage } from './modify-user.page';

@NgModule({
  declarations: [ModifyUserPage],
  imports: [ComponentsModule, FormModule, UiModule, screenPage(ModifyUserPage)],
})
export class ModifyUserPageModule {}
