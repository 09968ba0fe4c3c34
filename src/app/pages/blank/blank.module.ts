/*
 * Shows an otherwise empty screen whose title comes from the route, together with the module that
 * makes it loadable.
 */
import { Component, NgModule, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { ComponentsModule } from '@app/components/ui/components.module';
import { UiModule } from '@app/components/ui/ui.module';
import { screenPage } from '@app/screen';

/** Placeholder for features without a screen. */
@Component({ selector: 'app-blank', templateUrl: 'blank.page.html', standalone: false })
export class BlankPage {
  /**
   * Read once from the snapshot, so a later parameter change isn't followed. Without a title the
   * text is empty.
   */
  readonly title = inject(ActivatedRoute).snapshot.paramMap.get('title') ?? '';
}

@NgModule({ declarations: [BlankPage], imports: [ComponentsModule, UiModule, screenPage(BlankPage)] })
export class BlankPageModule {}
