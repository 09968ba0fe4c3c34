import { screens } from '@app/screen';

export const electricalFireRoutes = screens('electrical-fire', {
  'electrical-fire': () => import('./electrical-fire/electrical-fire.module').then((m) => m.ElectricalFirePageModule),
  'electrical-alarm-event': () => import('./alarm-event/alarm-event.module').then((m) => m.AlarmEventPageModule),
  'electric-event-hand': () => import('./event-hand/event-hand.module').then((m) => m.EventHandPageModule),
  'electric-device-details': () => import('./device-details/device-details.module').then((m) => m.DeviceDetailsPageModule),
  'electric-device-details/:id': () => import('./device-details/device-details.module').then((m) => m.DeviceDetailsPageModule),
  'electric-bind-device': () => import('./bind-device/bind-device.module').then((m) => m.BindDevicePageModule),
  'edit-device-detail': () => import('./edit-device-detail/edit-device-detail.module').then((m) => m.EditDeviceDetailPageModule),
  'edit-device-detail/:id': () =>
    import('./edit-device-detail/edit-device-detail.module').then((m) => m.EditDeviceDetailPageModule),
  'electric-edit-list': () => import('./edit-list/edit-list.module').then((m) => m.EditListPageModule),
  'electrical-delete': () => import('./electrical-delete/electrical-delete.module').then((m) => m.ElectricalDeletePageModule),
});
