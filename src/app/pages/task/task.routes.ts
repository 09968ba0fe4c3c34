/*
 * Maps each address of the task screens to a function that imports its module, so a module's code
 * is loaded only when its function is called. Segments with a colon are parameters, filled by
 * position: inspect/7/12 gives taskId 7 and checkPointId 12.
 */
import { screens } from '@app/screen';

export const taskRoutes = screens('task', {
  'task-list': () => import('./task-list/task-list.module').then((m) => m.TaskListPageModule),
  'check-point/:id/:status': () => import('./device-list/device-list.module').then((m) => m.DeviceListPageModule),
  'reject-job/:taskId': () => import('./reject-job/reject-job.module').then((m) => m.RejectJobPageModule),
  'inspect/:taskId/:checkPointId': () => import('./inspect/inspect.module').then((m) => m.InspectPageModule),
  'patrol-record/:taskId/:checkPointId/:taskStatus/:id': () =>
    import('./patrol-record/patrol-record.module').then((m) => m.PatrolRecordPageModule),
});
