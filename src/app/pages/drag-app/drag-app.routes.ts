/*
 * Ties the name drag-app to a lazy import of its module.
 */
import { screens } from '@app/screen';

export const dragAppRoutes = screens('drag-app', {
  'drag-app': () => import('./drag-app.module').then((m) => m.DragAppPageModule),
});
