import { Component, NgModule, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { BackButtonModule } from '../../components/back-button/back-button.component';
import { ComponentsModule } from '../../components/components.module';
import { UiModule } from '../../components/ui.module';
import { screenPage } from '../../screen';

/** Stands in for a feature that has no screen. */
@Component({ selector: 'app-blank', templateUrl: 'blank.page.html', standalone: false })
export class BlankPage {
  readonly title = inject(ActivatedRoute).snapshot.paramMap.get('title') ?? '';
}

@NgModule({ declarations: [BlankPage], imports: [BackButtonModule, ComponentsModule, UiModule, screenPage(BlankPage)] })
export class BlankPageModule {}
