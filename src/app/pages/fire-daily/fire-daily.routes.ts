/*
 * Maps the daily report screen to a dynamic import of its module.
 */
import { screens } from '@app/screen';

export const fireDailyRoutes = screens('fire-daily', {
  'fire-daily': () => import('./fire-daily.module').then((m) => m.FireDailyPageModule),
});
