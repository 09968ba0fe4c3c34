import { deviceKinds } from '@app/kinds';
import { screens } from '@app/screen';

const eventHandling = () => import('./event-handling/event-handling.module').then((m) => m.EventHandlingPageModule);

export const exceptionHandlingRoutes = screens(undefined, {
  // All kinds of events share one screen, which determines the kind from its route.
  ...Object.fromEntries(
    deviceKinds.flatMap(({ handling }) => (handling && !handling.hasOwnScreen ? [[handling.page, eventHandling]] : [])),
  ),
  'exception-handling': () => import('./exception-handling/exception-handling.module').then((m) => m.ExceptionHandlingPageModule),
  'handling-records': () => import('./handling-records/handling-records.module').then((m) => m.HandlingRecordsPageModule),
});
