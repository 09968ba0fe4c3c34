import { screens } from '@app/screen';

export const fireHydrantRoutes = screens('fire-hydrant', {
  'fire-hydrantn-map': () => import('./fire-hydrantn-map/fire-hydrantn-map.module').then((m) => m.FireHydrantnMapPageModule),
  'fire-hydrant-list': () => import('./fire-hydrant-list/fire-hydrant-list.module').then((m) => m.FireHydrantListPageModule),
  'fire-hydrant-detail/:id': () =>
    import('./fire-hydrant-detail/fire-hydrant-detail.module').then((m) => m.FireHydrantDetailPageModule),
  'fire-alarm-event/:id': () => import('./alarm-event/alarm-event.module').then((m) => m.AlarmEventPageModule),
  'fire-hydrant-event': () => import('./fire-hydrant-event/fire-hydrant-event.module').then((m) => m.FireHydrantEventPageModule),
  'fire-hydran-add': () => import('./fire-hydran-add/fire-hydran-add.module').then((m) => m.FireHydranAddPageModule),
  'edit-fire-hydran/:id': () => import('./edit-fire-hydran/edit-fire-hydran.module').then((m) => m.EditFireHydranPageModule),
  'fire-hydran-edit': () => import('./fire-hydran-edit/fire-hydran-edit.module').then((m) => m.FireHydranEditPageModule),
  'fire-hydran-delete': () => import('./fire-hydran-delete/fire-hydran-delete.module').then((m) => m.FireHydranDeletePageModule),
  'fire-hydrant-history/:id/:deviceType': () =>
    import('./fire-hydrant-history/fire-hydrant-history.module').then((m) => m.FireHydrantHistoryPageModule),
  'fire-hydrantn': () => import('./fire-hydrantn/fire-hydrantn.module').then((m) => m.FireHydrantnPageModule),
});
