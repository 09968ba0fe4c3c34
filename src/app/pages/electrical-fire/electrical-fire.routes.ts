import { screenOf } from '@app/pages/monitored/monitored.routes';
import { screens } from '@app/screen';

export const electricalFireRoutes = screens('electrical-fire', {
  'electric-event-hand': () => import('./event-hand/event-hand.module').then((m) => m.EventHandPageModule),
  // These routes have no device id, so the screens only show that the device no longer exists.
  'electric-device-details': screenOf('electricalFire', 'detail'),
  'edit-device-detail': screenOf('electricalFire', 'editing'),
});
