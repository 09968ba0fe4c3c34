/*
 * Ties the two early-warning screens to lazy imports of their modules.
 */
import { screens } from '@app/screen';

export const earlyWarnRoutes = screens('early-warn', {
  'vesa-event': () => import('./vesa-event/vesa-event.module').then((m) => m.VesaEventPageModule),
  'earl-stage': () => import('./earl-stage/earl-stage.module').then((m) => m.EarlStagePageModule),
});
