/*
 * Maps the paths of the acousto-optic screens to their page modules. Each loader uses a dynamic
 * import, so a page's code is requested only when its loader is called.
 */
import { screens } from '@app/screen';

/**
 * The linkage page has no entry because the form section for linked devices opens it as a modal.
 */
export const acoustoOpticRoutes = screens('acousto-optic', {
  'acousto-device': () => import('./acousto-device/acousto-device.module').then((m) => m.AcoustoDevicePageModule),
  'acousto-batchs': () => import('./acousto-batchs/acousto-batchs.module').then((m) => m.AcoustoBatchsPageModule),
  'acousto-edit-list': () => import('./acousto-edit-list/acousto-edit-list.module').then((m) => m.AcoustoEditListPageModule),
  'acousto-details': () => import('./acousto-details/acousto-details.module').then((m) => m.AcoustoDetailsPageModule),
  'acousto-event': () => import('./acousto-event/acousto-event.module').then((m) => m.AcoustoEventPageModule),
  'acousto-add': () => import('./acousto-add/acousto-add.module').then((m) => m.AcoustoAddPageModule),
  'acousto-editt': () => import('./acousto-editt/acousto-editt.module').then((m) => m.AcoustoEdittPageModule),
  'acousto-unbind': () => import('./acousto-unbind/acousto-unbind.module').then((m) => m.AcoustoUnbindPageModule),
});
