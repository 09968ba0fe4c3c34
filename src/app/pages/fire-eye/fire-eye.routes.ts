import { screens } from '@app/screen';

const list = screens('fire-eye', {
  'eye-list': () => import('./device-list/eye-list.module').then((m) => m.EyeDeviceListPageModule),
});

/** No area, because page views are only counted for the list. */
const others = screens(undefined, {
  'fireeye-event': () => import('./fireeye-event/fireeye-event.module').then((m) => m.FireeyeEventPageModule),
  'fireeye-device-detail': () =>
    import('./device-detail/fireeye-device-detail.module').then((m) => m.FireeyeDeviceDetailPageModule),
  'fireeye-device-add': () => import('./camera-form/fireeye-device-add.module').then((m) => m.FireeyeDeviceAddPageModule),
  'fireeye-device-edit': () => import('./camera-form/fireeye-device-edit.module').then((m) => m.FireeyeDeviceEditPageModule),
  'fireeye-device-relieve': () =>
    import('./device-relieve/fireeye-device-relieve.module').then((m) => m.FireeyeDeviceRelievePageModule),
});

export const fireEyeRoutes = [...list, ...others];
