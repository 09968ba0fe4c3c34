import { screens } from '@app/screen';

export const watergageRoutes = screens('watergage', {
  'watergage-list': () => import('./device-list/device-list.module').then((m) => m.DeviceListPageModule),
});
