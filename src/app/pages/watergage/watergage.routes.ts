import { screens } from '@app/screen';

export const watergageRoutes = screens('watergage', {
  'watergage-list': () => import('./device-list/device-list.module').then((m) => m.DeviceListPageModule),
  'watergage-info': () => import('./device-info/device-info.module').then((m) => m.DeviceInfoPageModule),
  'watergage-detail/:id': () => import('./watergage-detail/watergage-detail.module').then((m) => m.WatergageDetailPageModule),
  'add-watergage': () => import('./add-device/add-device.module').then((m) => m.AddDevicePageModule),
  'edit-watergage/:id': () => import('./edit-device/edit-device.module').then((m) => m.EditDevicePageModule),
  'delete-watergage': () => import('./delete-watergage/delete-watergage.module').then((m) => m.DeleteWatergagePageModule),
  'single-event/:id': () => import('./single-event/single-event.module').then((m) => m.SingleEventPageModule),
  'historical-standard/:id/:deviceType': () =>
    import('./historical-standard/historical-standard.module').then((m) => m.HistoricalStandardPageModule),
  'alarm-event': () => import('./alarm-event/alarm-event.module').then((m) => m.AlarmEventPageModule),
});
