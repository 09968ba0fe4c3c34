/*
 * Maps the screen names to dynamic imports, which run only when called.
 */
import { screens } from '@app/screen';

export const planRoutes = screens('plan', {
  plan: () => import('./plan/plan.module').then((m) => m.PlanPageModule),
  'plan-map': () => import('./map/map.module').then((m) => m.MapPageModule),
});
