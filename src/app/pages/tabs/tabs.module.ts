/*
 * Defines the tab bar's routes: a frame at /tabs, and child routes that load each tab's module on
 * demand.
 */
import { CommonModule } from '@angular/common';
import { NgModule } from '@angular/core';
import { RouterModule, Routes } from '@angular/router';
import { IonBadge, IonLabel, IonTabBar, IonTabButton, IonTabs } from '@ionic/angular';
import { TabsPage } from './tabs.page';

/**
 * Used at both levels, so the empty path and /tabs both lead to the home tab. An empty path is a
 * prefix of every URL, so without a full match the redirect would catch other addresses too.
 */
const toHome = { path: '', redirectTo: '/tabs/tab1', pathMatch: 'full' } as const;

const routes: Routes = [
  {
    path: 'tabs',
    component: TabsPage,
    children: [
      { path: 'tab1', loadChildren: () => import('./home/home.module').then((m) => m.HomePageModule) },
      { path: 'tab2', loadChildren: () => import('./app-tab/app-tab.module').then((m) => m.AppTabPageModule) },
      {
        path: 'tab4',
        loadChildren: () =>
          import('@app/pages/message/message-center/message-center.module').then((m) => m.MessageCenterPageModule),
      },
      { path: 'tab5', loadChildren: () => import('./user/user.module').then((m) => m.UserPageModule) },
      toHome,
    ],
  },
  toHome,
];

@NgModule({
  declarations: [TabsPage],
  imports: [CommonModule, RouterModule.forChild(routes), IonBadge, IonLabel, IonTabBar, IonTabButton, IonTabs],
})
export class TabsPageModule {}
