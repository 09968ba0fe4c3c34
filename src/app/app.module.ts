/*
 * Defines the root module, from which Angular starts the app with AppComponent. The routes come
 * from AppRoutingModule, and the login module is imported directly because its page is not loaded
 * on demand. The providers adapt change detection, error handling and navigation for the whole
 * app.
 */
import { ErrorHandler, NgModule, provideZoneChangeDetection } from '@angular/core';
import { BrowserModule, REMOVE_STYLES_ON_COMPONENT_DESTROY } from '@angular/platform-browser';
import { RouteReuseStrategy } from '@angular/router';
import { IonApp } from '@ionic/angular/ion-app';
import { NavController } from '@ionic/angular/nav-controller';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { provideIonicAngular } from '@ionic/angular/provide';
import { AppRoutingModule } from './app-routing.module';
import { AppComponent } from './app.component';
import { LoginPageModule } from './pages/login/login.module';
import { GlobalErrorHandler } from './services/request/global-error-handler';
import { httpProviders } from './services/request/http-providers';
import { BackNavigation } from './start/back-navigation';

/**
 * Providers listed here win over those of imported modules, so IonicRouteStrategy replaces the
 * default that the router brings along. BrowserModule belongs in the root module only: a lazy
 * module that imports it again fails to load.
 */
@NgModule({
  declarations: [AppComponent],
  imports: [BrowserModule, AppRoutingModule, LoginPageModule, IonApp, IonRouterOutlet],
  providers: [
    provideZoneChangeDetection({ eventCoalescing: true }),
    provideIonicAngular({ mode: 'ios' }),
    // Keeps the styles of closed overlays, because the browser would otherwise recalculate the styles of the whole
    // screen.
    { provide: REMOVE_STYLES_ON_COMPONENT_DESTROY, useValue: false },
    httpProviders,
    { provide: ErrorHandler, useClass: GlobalErrorHandler },
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    { provide: NavController, useClass: BackNavigation },
  ],
  bootstrap: [AppComponent],
})
export class AppModule {}
