/*
 * Loads the placeholder screen's module on demand.
 */
import { screens } from '@app/screen';

export const blankRoutes = screens('blank', {
  blank: () => import('./blank.module').then((m) => m.BlankPageModule),
});
