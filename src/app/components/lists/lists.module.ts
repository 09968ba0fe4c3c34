/*
 * Collects the building blocks for list screens and exports them together with the general UI
 * modules, so that one import is enough for the templates of such a screen. `PopoversModule` is
 * imported but not exported, so it serves only the templates declared here.
 */
import { NgModule } from '@angular/core';
import { addIcons } from 'ionicons';
import { caretDown, chevronForward, closeCircle } from 'ionicons/icons';
import { ComponentsModule } from '@app/components/ui/components.module';
import { PopoversModule } from '@app/components/ui/popovers/popovers.module';
import { UiModule } from '@app/components/ui/ui.module';
import { FilterChipComponent } from './filter-chip.component';
import { FilterMenuModule } from './filter-menu/filter-menu.component';
import { HiddenTicksComponent } from './hidden-ticks.component';
import { ListEndComponent } from './list-end.component';
import { LiveRowsDirective } from './live-rows.directive';
import { LongListModule } from './long-list.component';
import { SearchKindComponent } from './search-kind/search-kind.component';

// Runs once when the module is loaded, so the icons are registered before a template asks for them
// by name, as the filter chip does with `close-circle`.
addIcons({ caretDown, chevronForward, closeCircle });

@NgModule({
  declarations: [FilterChipComponent, HiddenTicksComponent, ListEndComponent, LiveRowsDirective, SearchKindComponent],
  imports: [ComponentsModule, PopoversModule, UiModule],
  exports: [
    ComponentsModule,
    FilterChipComponent,
    FilterMenuModule,
    HiddenTicksComponent,
    ListEndComponent,
    LiveRowsDirective,
    LongListModule,
    SearchKindComponent,
    UiModule,
  ],
})
export class ListsModule {}
