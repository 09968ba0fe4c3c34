/*
 * Maps the addresses of the monthly inspection screens to loaders that import their modules on
 * demand, so that opening one screen doesn't fetch the code of the others.
 */
import { screens } from '@app/screen';

export const monthTaskRoutes = screens('month-task', {
  'work-statistics': () => import('./work-statistics/work-statistics.module').then((m) => m.WorkStatisticsPageModule),
  'work-overview': () => import('./work-overview/work-overview.module').then((m) => m.WorkOverviewPageModule),
  'overview-inspect': () => import('./overview-inspect/overview-inspect.module').then((m) => m.OverviewInspectPageModule),
  'sheet-inspect': () => import('./sheet-inspect/sheet-inspect.module').then((m) => m.SheetInspectPageModule),
});
