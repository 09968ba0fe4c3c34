import { NgModule } from '@angular/core';
import { RouterModule, Routes } from '@angular/router';
import { AuthGuard } from './auth.guard';
import { LoginPage } from './pages/login/login.page';
import { screen } from './screen';

/** Every screen by its address. Messages and page views use these addresses as they stand. */
export const appRoutes: Routes = [
  { path: 'login', component: LoginPage },
  { path: '', canActivate: [AuthGuard], loadChildren: () => import('./pages/tabs/tabs.module').then((m) => m.TabsPageModule) },

  screen('inspect/:taskId/:checkPointId', 'task', () =>
    import('./pages/task/inspect/inspect.module').then((m) => m.InspectPageModule),
  ),

  screen('plan', 'plan', () => import('./pages/plan/plan/plan.module').then((m) => m.PlanPageModule)),

  screen('news-list', 'news', () => import('./pages/news/news-list/news-list.module').then((m) => m.NewsListPageModule)),
  screen('news-detail/:key', 'news', () =>
    import('./pages/news/news-detail/news-detail.module').then((m) => m.NewsDetailPageModule),
  ),
];

@NgModule({ imports: [RouterModule.forRoot(appRoutes)], exports: [RouterModule] })
export class AppRoutingModule {}
