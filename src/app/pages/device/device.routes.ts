/*
 * Maps the paths of the device screens to their modules. The entries are functions with a dynamic
 * `import`, so the code of a screen is loaded when its function is called. Screens navigate by
 * these keys, for example to `point-register`.
 */
import { screens } from '@app/screen';

export const deviceRoutes = screens('device', {
  'point-info': () => import('./point-info/point-info.module').then((m) => m.PointInfoPageModule),
  'point-register': () => import('./point-register/point-register.module').then((m) => m.PointRegisterPageModule),
  'device-index': () => import('./device-index/device-index.module').then((m) => m.DeviceIndexPageModule),
  'change-device-info': () => import('./change-device-info/change-device-info.module').then((m) => m.ChangeDeviceInfoPageModule),
  summary: () => import('./summary/summary.module').then((m) => m.SummaryPageModule),
  'device-details': () => import('./device-details/device-details.module').then((m) => m.DeviceDetailsPageModule),
});
