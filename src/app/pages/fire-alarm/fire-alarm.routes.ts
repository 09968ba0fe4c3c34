/*
 * Maps the three fire alarm screens to dynamic imports, which fetch a page's module when its
 * function is called.
 */
import { screens } from '@app/screen';

export const fireAlarmRoutes = screens('fire-alarm', {
  'fire-list': () => import('./fire-list/fire-list.module').then((m) => m.FireListPageModule),
  'fire-engine': () => import('./fire-engine/fire-engine.module').then((m) => m.FireEnginePageModule),
  'fire-event': () => import('./fire-event/fire-event.module').then((m) => m.FireEventPageModule),
});
