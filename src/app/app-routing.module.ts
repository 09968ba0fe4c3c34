import { NgModule } from '@angular/core';
import { RouterModule, Routes } from '@angular/router';

export const appRoutes: Routes = [];

@NgModule({ imports: [RouterModule.forRoot(appRoutes)], exports: [RouterModule] })
export class AppRoutingModule {}
