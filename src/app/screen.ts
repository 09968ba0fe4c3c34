import { ModuleWithProviders, Type } from '@angular/core';
import { RouterModule, Routes } from '@angular/router';

/** The screens of one area by their addresses, each loaded when it is first opened. Page views count by area. */
export function screens(area: string | undefined, modules: Record<string, () => Promise<Type<unknown>>>): Routes {
  return Object.entries(modules).map(([path, loadChildren]) => ({ path, data: { area }, loadChildren }));
}

/** Lets a screen's module show its page at the screen's own address. */
export function screenPage(component: Type<unknown>): ModuleWithProviders<RouterModule> {
  return RouterModule.forChild([{ path: '', component }]);
}
