/*
 * Maps the certification label screens to modules loaded on demand. The product list navigates to
 * `/cccf-details`, so that key must match.
 */
import { screens } from '@app/screen';

export const cccfRoutes = screens('cccf', {
  'scan-cccf': () => import('./scan-cccf/scan-cccf.module').then((m) => m.ScanCccfPageModule),
  'cccf-devices': () => import('./cccf-devices/cccf-devices.module').then((m) => m.CccfDevicesPageModule),
  'cccf-details': () => import('./cccf-details/cccf-details.module').then((m) => m.CccfDetailsPageModule),
});
