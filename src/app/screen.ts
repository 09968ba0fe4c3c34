import { ModuleWithProviders, Type } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Params, RouterModule, Routes, UrlHandlingStrategy, UrlTree } from '@angular/router';
import { Observable, distinctUntilChanged, map } from 'rxjs';
import { keepUnsavedWork } from './services/screen-stack';

/** Returns the routes of one area, each loaded when it is first opened. Page views are counted by area. */
export function screens(area: string | undefined, modules: Record<string, () => Promise<Type<unknown> | Routes>>): Routes {
  return Object.entries(modules).map(([path, loadChildren]) => ({
    path,
    data: { area },
    loadChildren,
    canActivate: [keepUnsavedWork],
    // The guard must also run if only the query changes, because the screen would then show other data.
    runGuardsAndResolvers: 'paramsOrQueryParamsChange',
  }));
}

/** Creates the route in a screen's own module that shows its page. */
export function screenPage(component: Type<unknown>): ModuleWithProviders<RouterModule> {
  return RouterModule.forChild([{ path: '', component }]);
}

/**
 * Emits the query parameters of a screen when it opens, and when they change. Going back to the screen emits nothing.
 */
export function queryChanges({ queryParams }: ActivatedRoute): Observable<Record<string, string | undefined>> {
  const texts = (params: Params) =>
    Object.fromEntries(Object.entries(params).map(([name, value]) => [name, String(value ?? '')]));
  const same = (one: Params, other: Params) => JSON.stringify(one) === JSON.stringify(other);
  return queryParams.pipe(map(texts), distinctUntilChanged(same), takeUntilDestroyed());
}

/**
 * Converts query parameters to strings, as they are after a reload. Ionic keeps numbers, which would be sent in
 * requests.
 */
export class StringQueryParams implements UrlHandlingStrategy {
  shouldProcessUrl(): boolean {
    return true;
  }

  extract({ root, queryParams, fragment }: UrlTree): UrlTree {
    const known = Object.entries(queryParams).filter(([, value]) => value !== undefined && value !== null);
    const texts = known.map(([name, value]) => [name, Array.isArray(value) ? value.map(String) : String(value)]);
    return new UrlTree(root, Object.fromEntries(texts) as Params, fragment);
  }

  merge(url: UrlTree): UrlTree {
    return url;
  }
}
