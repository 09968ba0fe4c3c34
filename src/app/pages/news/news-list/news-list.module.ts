/*
 * Puts the news list screen into an Angular module of its own, and registers the arrow icon it
 * uses.
 */
import { NgModule } from '@angular/core';
import { ListsModule } from '@app/components/lists/lists.module';
import { addIcons } from 'ionicons';
import { chevronForward } from 'ionicons/icons';
import { screenPage } from '@app/screen';
import { NewsListPage } from './news-list.page';

// Ionicons finds an icon by name only after it has been registered, so this runs as soon as the
// module is imported.
addIcons({ chevronForward });

@NgModule({ declarations: [NewsListPage], imports: [ListsModule, screenPage(NewsListPage)] })
export class NewsListPageModule {}
