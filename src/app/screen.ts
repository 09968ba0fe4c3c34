import { ModuleWithProviders, Type } from '@angular/core';
import { Route, RouterModule } from '@angular/router';

/** A screen that is loaded when it is first opened; its area tells what it counts as in page views. */
export function screen(path: string, area: string | undefined, loadChildren: () => Promise<Type<unknown>>): Route {
  return { path, data: { area }, loadChildren };
}

/** Lets a screen's module show its page at the screen's own address. */
export function screenPage(component: Type<unknown>): ModuleWithProviders<RouterModule> {
  return RouterModule.forChild([{ path: '', component }]);
}
