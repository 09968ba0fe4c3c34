import { screens } from '@app/screen';

export const waterImmersionRoutes = screens('water-immersion', {
  'immersion-list': () => import('./device-list/device-list.module').then((m) => m.DeviceListPageModule),
});
