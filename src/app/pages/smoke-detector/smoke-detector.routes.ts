/*
 * Maps the smoke detector paths to their page modules. Each module is loaded by a dynamic import
 * when its path is first needed.
 */
import { screens } from '@app/screen';

/**
 * Paths with :id need a value in that place: smoke-detail/7 opens the detail page with id "7",
 * while smoke-detail alone does not match that entry.
 */
export const smokeDetectorRoutes = screens('smoke-detector', {
  'smoke-list': () => import('./device-list/device-list.module').then((m) => m.SmokeDeviceListPageModule),
  'smoke-info': () => import('./device-info/device-info.module').then((m) => m.DeviceInfoPageModule),
  'smoke-detail/:id': () => import('./device-detail/device-detail.module').then((m) => m.SmokeDetailPageModule),
  'add-smoke': () => import('./add-device/add-device.module').then((m) => m.AddDevicePageModule),
  'edit-smoke/:id': () => import('./edit-device/edit-device.module').then((m) => m.EditDevicePageModule),
  'delete-smoke': () => import('./delete-device/delete-device.module').then((m) => m.DeleteSmokePageModule),
  'smoke-single-event/:id': () => import('./single-event/single-event.module').then((m) => m.SingleEventPageModule),
  'smoke-event': () => import('./alarm-event/alarm-event.module').then((m) => m.AlarmEventPageModule),
});
