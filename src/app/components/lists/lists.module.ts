import { NgModule } from '@angular/core';
import { BackButtonModule } from '@app/components/ui/back-button/back-button.component';
import { ComponentsModule } from '@app/components/ui/components.module';
import { UiModule } from '@app/components/ui/ui.module';
import { FilterMenuModule } from './filter-menu/filter-menu.component';
import { HiddenTicksComponent } from './hidden-ticks.component';
import { ListEndComponent } from './list-end.component';
import { LiveRowsDirective } from './live-rows.directive';
import { LongListModule } from './long-list.component';

/** All that a screen with a list needs besides its rows. */
@NgModule({
  declarations: [HiddenTicksComponent, ListEndComponent, LiveRowsDirective],
  imports: [ComponentsModule, UiModule],
  exports: [
    BackButtonModule,
    ComponentsModule,
    FilterMenuModule,
    HiddenTicksComponent,
    ListEndComponent,
    LiveRowsDirective,
    LongListModule,
    UiModule,
  ],
})
export class ListsModule {}
