import { screens } from '@app/screen';

export const smokeDetectorRoutes = screens('smoke-detector', {
  'smoke-event': () => import('./alarm-event/alarm-event.module').then((m) => m.AlarmEventPageModule),
});
