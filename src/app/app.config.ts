/*
 * Collects the providers for an app that starts from a standalone component instead of a root
 * module. They set up change detection, Ionic in iOS style on every platform, the router with its
 * preloading, and the HTTP services.
 */
import { ApplicationConfig, ErrorHandler, provideZoneChangeDetection } from '@angular/core';
import { REMOVE_STYLES_ON_COMPONENT_DESTROY } from '@angular/platform-browser';
import { RouteReuseStrategy, UrlHandlingStrategy, provideRouter, withPreloading } from '@angular/router';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { routes } from './app.routes';
import { StringQueryParams } from './screen';
import { GlobalErrorHandler } from './services/request/global-error-handler';
import { httpProviders } from './services/request/http-providers';
import { BackNavigation } from './start/back-navigation';
import { TabsAhead } from './tabs-ahead';

/**
 * The entries with useClass replace defaults of Angular and Ionic. For one token the last provider
 * wins, so they must stay below provideRouter and provideIonicAngular. IonicRouteStrategy lets the
 * outlet keep earlier screens, so going back does not build them again.
 */
export const appConfig: ApplicationConfig = {
  providers: [
    provideZoneChangeDetection({ eventCoalescing: true }),
    provideIonicAngular({ mode: 'ios' }),
    provideRouter(routes, withPreloading(TabsAhead)),
    // Keeps the styles of closed overlays, because the browser would otherwise recalculate the styles of the whole
    // screen.
    { provide: REMOVE_STYLES_ON_COMPONENT_DESTROY, useValue: false },
    httpProviders,
    { provide: ErrorHandler, useClass: GlobalErrorHandler },
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    { provide: UrlHandlingStrategy, useClass: StringQueryParams },
    { provide: NavController, useClass: BackNavigation },
  ],
};
