import { screens } from '@app/screen';

export const fireHydrantRoutes = screens('fire-hydrant', {
  'fire-hydrantn-map': () => import('./fire-hydrantn-map/fire-hydrantn-map.module').then((m) => m.FireHydrantnMapPageModule),
  'fire-hydrant-history/:id/:deviceType': () =>
    import('./fire-hydrant-history/fire-hydrant-history.module').then((m) => m.FireHydrantHistoryPageModule),
  'fire-hydrantn': () => import('./fire-hydrantn/fire-hydrantn.module').then((m) => m.FireHydrantnPageModule),
});
