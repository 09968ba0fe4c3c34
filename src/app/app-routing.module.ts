/*
 * Maps addresses to screens and registers this map with the router. The login page is imported
 * directly and so belongs to the first download. The other screens are modules behind dynamic
 * imports, fetched when they are opened or when the preloading strategy asks for them. An address
 * is compared with the list from top to bottom, and what no screen takes ends at the tabs, which
 * AuthGuard protects.
 */
import { NgModule } from '@angular/core';
import { RouterModule, Routes } from '@angular/router';
import { AuthGuard } from './auth.guard';
import { LoginPage } from './pages/login/login.page';
import { screen } from './screen';
import { TabsAhead } from './tabs-ahead';

/**
 * Names after a colon are parameters, and the router passes them on as strings: /check-point/12/4
 * gives id "12" and status "4". Segments are compared whole, so inspection does not collide with
 * inspect/:taskId/:checkPointId. An address with a parameter missing, such as /check-point/12,
 * does not match its screen and moves on. Some class names occur twice, such as TaskListPageModule
 * and InspectPageModule for both online and offline work, so the import path decides which screen
 * opens. A new screen belongs in this list, before the tabs.
 */
const screens: Routes = [
  { path: 'login', component: LoginPage },

  screen('blank', 'blank', () => import('./pages/blank/blank.module').then((m) => m.BlankPageModule)),
  screen('maps', 'maps', () => import('./components/maps/maps.module').then((m) => m.MapsPageModule)),
  screen('slider', 'slider', () => import('./pages/slider/slider.module').then((m) => m.SliderPageModule)),

  screen('task-list', 'task', () => import('./pages/task/task-list/task-list.module').then((m) => m.TaskListPageModule)),
  screen('check-point/:id/:status', 'task', () =>
    import('./pages/task/device-list/device-list.module').then((m) => m.DeviceListPageModule),
  ),
  screen('reject-job/:taskId', 'task', () =>
    import('./pages/task/reject-job/reject-job.module').then((m) => m.RejectJobPageModule),
  ),
  screen('inspect/:taskId/:checkPointId', 'task', () =>
    import('./pages/task/inspect/inspect.module').then((m) => m.InspectPageModule),
  ),
  screen('patrol-record/:taskId/:checkPointId/:taskStatus/:id', 'task', () =>
    import('./pages/task/patrol-record/patrol-record.module').then((m) => m.PatrolRecordPageModule),
  ),

  screen('inspection', 'inspection', () =>
    import('./pages/inspection/inspection/inspection.module').then((m) => m.InspectionPageModule),
  ),

  screen('offline-list', 'offline-task', () =>
    import('./pages/offline-task/task-list/task-list.module').then((m) => m.TaskListPageModule),
  ),
  screen('offline-device/:id', 'offline-task', () =>
    import('./pages/offline-task/device-list/device-list.module').then((m) => m.OfflineDeviceListPageModule),
  ),
  screen('download-list', 'offline-task', () =>
    import('./pages/offline-task/download-list/download-list.module').then((m) => m.DownloadListPageModule),
  ),
  screen('download-detail', 'offline-task', () =>
    import('./pages/offline-task/download-detail/download-detail.module').then((m) => m.DownloadDetailPageModule),
  ),
  screen('offline-inspect/:taskId/:checkPointId', 'offline-task', () =>
    import('./pages/offline-task/inspect/inspect.module').then((m) => m.InspectPageModule),
  ),
  screen('offline-patrol-record/:taskId/:checkPointId/:taskStatus', 'offline-task', () =>
    import('./pages/offline-task/patrol-record/patrol-record.module').then((m) => m.OfflinePatrolRecordPageModule),
  ),
  screen('delete-task', 'offline-task', () =>
    import('./pages/offline-task/delete-task/delete-task.module').then((m) => m.DeleteTaskPageModule),
  ),

  screen('plan', 'plan', () => import('./pages/plan/plan/plan.module').then((m) => m.PlanPageModule)),
  screen('plan-map', 'plan', () => import('./pages/plan/map/map.module').then((m) => m.MapPageModule)),

  screen('news-list', 'news', () => import('./pages/news/news-list/news-list.module').then((m) => m.NewsListPageModule)),
  screen('news-detail/:key', 'news', () =>
    import('./pages/news/news-detail/news-detail.module').then((m) => m.NewsDetailPageModule),
  ),

  screen('scan', 'scan', () => import('./pages/scan/scan/scan.module').then((m) => m.ScanPageModule)),
  screen('agreement', 'agreement', () => import('./pages/agreement/agreement.module').then((m) => m.AgreementPageModule)),
  screen('binding/:id', 'login', () => import('./pages/login/binding/binding.module').then((m) => m.BindingPageModule)),
  screen('modify-password', 'user', () =>
    import('./pages/user/modify-password/modify-password.module').then((m) => m.ModifyPasswordPageModule),
  ),
  screen('all-app', 'all-app', () => import('./pages/all-app/all-app.module').then((m) => m.AllAppPageModule)),
  screen('drag-app', 'drag-app', () => import('./pages/drag-app/drag-app.module').then((m) => m.DragAppPageModule)),
  screen('setup-list', 'project-setup', () =>
    import('./pages/project-setup/setup-list/setup-list.module').then((m) => m.SetupListPageModule),
  ),
  screen('app-carousel', 'project-setup', () =>
    import('./pages/project-setup/app-carousel/app-carousel.module').then((m) => m.AppCarouselPageModule),
  ),
  screen('message-center', 'message', () =>
    import('./pages/message/message-center/message-center.module').then((m) => m.MessageCenterPageModule),
  ),
  screen('message-item', 'message', () =>
    import('./pages/message/message-item/message-item.module').then((m) => m.MessageItemPageModule),
  ),
  screen('solution-list', 'iot', () =>
    import('./pages/iot/solution-list/solution-list.module').then((m) => m.SolutionListPageModule),
  ),
  screen('solution-detail/:key', 'iot', () =>
    import('./pages/iot/solution-detail/solution-detail.module').then((m) => m.SolutionDetailPageModule),
  ),
];

/** Every screen by its address. Messages and page views use these addresses as they stand. */
export const appRoutes: Routes = [
  ...screens,
  // Takes every address that is left.
  {
    path: '',
    canMatch: [AuthGuard],
    canActivate: [AuthGuard],
    // An empty path matches as a prefix of any address and consumes none of it, so a route placed
    // after this one would be reached only if canMatch refused. The tabs module receives the full
    // address for its own routes. canMatch runs before the module is fetched, so a refusal also
    // saves the download. canActivate runs later, when the route has been chosen.
    loadChildren: () => import('./pages/tabs/tabs.module').then((m) => m.TabsPageModule),
  },
];

/**
 * forRoot creates the router and its services, so it belongs in the root of the app only; a lazy
 * module has to use forChild. Exporting RouterModule gives the importing module the router's
 * directives as well. TabsAhead decides which lazy modules are fetched before they are opened.
 */
@NgModule({ imports: [RouterModule.forRoot(appRoutes, { preloadingStrategy: TabsAhead })], exports: [RouterModule] })
export class AppRoutingModule {}
