import { NgModule } from '@angular/core';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { ComponentsModule } from '@app/components/ui/components.module';
import { UiModule } from '@app/components/ui/ui.module';
import { BlocksPipe } from './blocks.pipe';
import { FilterMenuModule } from './filter-menu/filter-menu.component';
import { HiddenTicksComponent } from './hidden-ticks.component';
import { ListEndComponent } from './list-end.component';
import { ListPartComponent } from './list-part.component';

/** All that a screen with a list needs besides its rows. */
@NgModule({
  declarations: [BlocksPipe, HiddenTicksComponent, ListEndComponent, ListPartComponent],
  imports: [ComponentsModule, UiModule],
  exports: [
    BackButtonModule,
    BlocksPipe,
    ComponentsModule,
    FilterMenuModule,
    HiddenTicksComponent,
    ListEndComponent,
    ListPartComponent,
    UiModule,
  ],
})
export class ListsModule {}
