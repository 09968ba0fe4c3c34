import { Component, NgModule } from '@angular/core';
import { screenPage } from '../../screen';

@Component({ template: '', standalone: false })
export class TabsPage {}

@NgModule({ declarations: [TabsPage], imports: [screenPage(TabsPage)] })
export class TabsPageModule {}
