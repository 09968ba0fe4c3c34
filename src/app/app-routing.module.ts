import { NgModule } from '@angular/core';
import { RouterModule, Routes } from '@angular/router';
import { AuthGuard } from './auth.guard';
import { LoginPage } from './pages/login/login.page';

/** Every screen by its address. Messages and page views use these addresses as they stand. */
export const appRoutes: Routes = [
  { path: 'login', component: LoginPage },
  { path: '', canActivate: [AuthGuard], loadChildren: () => import('./pages/tabs/tabs.module').then((m) => m.TabsPageModule) },
];

@NgModule({ imports: [RouterModule.forRoot(appRoutes)], exports: [RouterModule] })
export class AppRoutingModule {}
