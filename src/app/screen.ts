import { ModuleWithProviders, Type } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Params, RouterModule, Routes, UrlHandlingStrategy, UrlTree } from '@angular/router';
import { Observable, distinctUntilChanged, map } from 'rxjs';
import { spareWork } from './services/screen-stack';

/** The screens of one area by their addresses, each loaded when it is first opened. Page views count by area. */
export function screens(area: string | undefined, modules: Record<string, () => Promise<Type<unknown> | Routes>>): Routes {
  return Object.entries(modules).map(([path, loadChildren]) => ({
    path,
    data: { area },
    loadChildren,
    canActivate: [spareWork],
    // Opened again with another query, a screen would show something else, too.
    runGuardsAndResolvers: 'paramsOrQueryParamsChange',
  }));
}

/** Lets a screen's module show its page at the screen's own address. */
export function screenPage(component: Type<unknown>): ModuleWithProviders<RouterModule> {
  return RouterModule.forChild([{ path: '', component }]);
}

/**
 * What a screen is opened with, again each time that something else arrives while it stands on the stack. A return to the
 * screen is no arrival.
 */
export function arrivals({ queryParams }: ActivatedRoute): Observable<Record<string, string | undefined>> {
  const texts = (params: Params) =>
    Object.fromEntries(Object.entries(params).map(([name, value]) => [name, String(value ?? '')]));
  const same = (one: Params, other: Params) => JSON.stringify(one) === JSON.stringify(other);
  return queryParams.pipe(map(texts), distinctUntilChanged(same), takeUntilDestroyed());
}

/** A screen is told texts, as after a reload: Ionic leaves numbers in an address, and requests would carry them on. */
export class TextAddresses implements UrlHandlingStrategy {
  shouldProcessUrl(): boolean {
    return true;
  }

  extract({ root, queryParams, fragment }: UrlTree): UrlTree {
    const told = Object.entries(queryParams).filter(([, value]) => value !== undefined && value !== null);
    const texts = told.map(([name, value]) => [name, Array.isArray(value) ? value.map(String) : String(value)]);
    return new UrlTree(root, Object.fromEntries(texts) as Params, fragment);
  }

  merge(url: UrlTree): UrlTree {
    return url;
  }
}
