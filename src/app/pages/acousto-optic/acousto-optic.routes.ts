import { screens } from '@app/screen';

export const acoustoOpticRoutes = screens('acousto-optic', {
  'acousto-event': () => import('./acousto-event/acousto-event.module').then((m) => m.AcoustoEventPageModule),
});
