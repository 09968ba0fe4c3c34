/*
 * Maps the paths of the immersion sensor screens to lazily loaded modules. Detail, editing and
 * records need an `:id` in the path; the other screens open without one.
 */
import { screens } from '@app/screen';

/**
 * Some class names, such as `DeviceInfoPageModule`, also exist in the gauges' folder, so a wrong
 * import path could still compile.
 */
export const waterImmersionRoutes = screens('water-immersion', {
  'immersion-list': () => import('./device-list/device-list.module').then((m) => m.DeviceListPageModule),
  'immersion-info': () => import('./device-info/device-info.module').then((m) => m.DeviceInfoPageModule),
  'immersion-detail/:id': () => import('./device-detail/device-detail.module').then((m) => m.ImmersionDetailPageModule),
  'add-immersion': () => import('./add-device/add-device.module').then((m) => m.AddDevicePageModule),
  'edit-immersion/:id': () => import('./edit-device/edit-device.module').then((m) => m.EditDevicePageModule),
  'delete-immersion': () => import('./delete-watergage/delete-watergage.module').then((m) => m.DeleteWatergagePageModule),
  'immersion-single-event/:id': () => import('./single-event/single-event.module').then((m) => m.SingleEventPageModule),
  'immersion-event': () => import('./alarm-event/alarm-event.module').then((m) => m.AlarmEventPageModule),
});
