/*
 * Joins the route lists of the app's areas into one table and decides what happens at its edges. A
 * URL is offered to the tabs first, then to the login, then to the areas, and last to a catch-all
 * that works only until the first navigation has succeeded. Two guards defined here may answer
 * with another URL instead of a yes or no, which makes the router go there. The area lists are
 * imported directly, so their definitions are part of the first download.
 */
import { inject } from '@angular/core';
import { CanActivateFn, Route, Router, Routes, UrlMatcher } from '@angular/router';
import { AuthGuard } from './auth.guard';
import { mapsRoutes } from './components/maps/maps.routes';
import { acoustoOpticRoutes } from './pages/acousto-optic/acousto-optic.routes';
import { agreementRoutes } from './pages/agreement/agreement.routes';
import { allAppRoutes } from './pages/all-app/all-app.routes';
import { blankRoutes } from './pages/blank/blank.routes';
import { cccfRoutes } from './pages/cccf/cccf.routes';
import { deviceRoutes } from './pages/device/device.routes';
import { dragAppRoutes } from './pages/drag-app/drag-app.routes';
import { earlyWarnRoutes } from './pages/early-warn/early-warn.routes';
import { electricalFireRoutes } from './pages/electrical-fire/electrical-fire.routes';
import { exceptionHandlingRoutes } from './pages/exception-handling/exception-handling.routes';
import { faultRoutes } from './pages/fault/fault.routes';
import { fireAlarmRoutes } from './pages/fire-alarm/fire-alarm.routes';
import { fireDailyRoutes } from './pages/fire-daily/fire-daily.routes';
import { fireEyeRoutes } from './pages/fire-eye/fire-eye.routes';
import { fireHydrantRoutes } from './pages/fire-hydrant/fire-hydrant.routes';
import { inspectionRoutes } from './pages/inspection/inspection.routes';
import { instructionManualRoutes } from './pages/instruction-manual/instruction-manual.routes';
import { iotRoutes } from './pages/iot/iot.routes';
import { loginRoutes } from './pages/login/login.routes';
import { messageRoutes } from './pages/message/message.routes';
import { monitoredRoutes } from './pages/monitored/monitored.routes';
import { monthTaskRoutes } from './pages/month-task/month-task.routes';
import { newsRoutes } from './pages/news/news.routes';
import { offlineTaskRoutes } from './pages/offline-task/offline-task.routes';
import { ondutyRoutes } from './pages/onduty/onduty.routes';
import { planRoutes } from './pages/plan/plan.routes';
import { projectSetupRoutes } from './pages/project-setup/project-setup.routes';
import { publishTaskRoutes } from './pages/publish-task/publish-task.routes';
import { scanRoutes } from './pages/scan/scan.routes';
import { sliderRoutes } from './pages/slider/slider.routes';
import { taskRoutes } from './pages/task/task.routes';
import { userRoutes } from './pages/user/user.routes';
import { watergageRoutes } from './pages/watergage/watergage.routes';
import { LoginPage } from './pages/login/login.page';
import { SignedInState } from './services/session/signed-in-state';

/** Matches the URLs of the tabs and the empty URL. */
const ofTabs: UrlMatcher = ([first]) => (!first || first.path === 'tabs' ? { consumed: [] } : null);

/** The browser's back button must not log the user out by opening an earlier login screen. */
const keepSession: CanActivateFn = () => {
  const router = inject(Router);
  // The trigger is popstate for the browser's back and forward buttons, and imperative when the
  // app navigates by itself. If there is no current navigation, the result is false.
  const isWayBack = router.currentNavigation()?.trigger === 'popstate';
  // Both conditions are needed. Back with a token leads to the home tab, back without one opens
  // the login, and a navigation by the app opens it in either case, so signing out still works.
  // inject() must run before any await, because it works only while the router is calling the
  // guard.
  return isWayBack && inject(SignedInState).token ? router.parseUrl('/tabs/tab1') : true;
};

/**
 * The routes of all screens. The tabs and the login come first, because the router compares a URL with one route after
 * the other. The backend uses the same paths in messages and page views.
 */
export const appRoutes: Routes = [
  {
    matcher: ofTabs,
    canMatch: [AuthGuard],
    canActivate: [AuthGuard],
    // The matcher consumes no segment, so the routes of this module see the full URL: for
    // /tabs/tab1 they still receive tabs and tab1. For /task-list the matcher returns null, and
    // the router goes on to the next route without loading the module.
    loadChildren: () => import('./pages/tabs/tabs.module').then((m) => m.TabsPageModule),
  },
  { path: 'login', component: LoginPage, canActivate: [keepSession] },
  ...acoustoOpticRoutes,
  ...agreementRoutes,
  ...allAppRoutes,
  ...blankRoutes,
  ...cccfRoutes,
  ...deviceRoutes,
  ...dragAppRoutes,
  ...earlyWarnRoutes,
  ...electricalFireRoutes,
  ...exceptionHandlingRoutes,
  ...faultRoutes,
  ...fireAlarmRoutes,
  ...fireDailyRoutes,
  ...fireEyeRoutes,
  ...fireHydrantRoutes,
  ...inspectionRoutes,
  ...instructionManualRoutes,
  ...iotRoutes,
  ...loginRoutes,
  ...mapsRoutes,
  ...messageRoutes,
  ...monitoredRoutes,
  ...monthTaskRoutes,
  ...newsRoutes,
  ...offlineTaskRoutes,
  ...ondutyRoutes,
  ...planRoutes,
  ...projectSetupRoutes,
  ...publishTaskRoutes,
  ...scanRoutes,
  ...sliderRoutes,
  ...taskRoutes,
  ...userRoutes,
  ...watergageRoutes,
];

/** When the app starts with an unknown URL, the home page opens. Later, unknown URLs are ignored. */
const atStart: Route = {
  path: '**',
  canMatch: [() => !inject(Router).navigated],
  canActivate: [() => inject(Router).parseUrl('/tabs/tab1')],
  children: [],
};

/**
 * The catch-all must stay last, because ** matches any URL and would otherwise hide the screens
 * during the start. Opening the app at /nowhere leads to /tabs/tab1. After that, its canMatch
 * returns false, so /nowhere finds no route and the current screen stays. It is kept out of
 * appRoutes, which lists only real screens.
 */
export const routes: Routes = [...appRoutes, atStart];
