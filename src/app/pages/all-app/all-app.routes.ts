/*
 * Loads the module of the app overview on demand.
 */
import { screens } from '@app/screen';

export const allAppRoutes = screens('all-app', {
  'all-app': () => import('./all-app.module').then((m) => m.AllAppPageModule),
});
