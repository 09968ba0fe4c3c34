import { screens } from '@app/screen';

export const offlineTaskRoutes = screens('offline-task', {
  'offline-list': () => import('./task-list/task-list.module').then((m) => m.TaskListPageModule),
  'offline-device/:id': () => import('./device-list/device-list.module').then((m) => m.OfflineDeviceListPageModule),
  'download-list': () => import('./download-list/download-list.module').then((m) => m.DownloadListPageModule),
  'download-detail': () => import('./download-detail/download-detail.module').then((m) => m.DownloadDetailPageModule),
  'offline-inspect/:taskId/:checkPointId': () => import('./inspect/inspect.module').then((m) => m.InspectPageModule),
  'offline-patrol-record/:taskId/:checkPointId/:taskStatus': () =>
    import('./patrol-record/patrol-record.module').then((m) => m.OfflinePatrolRecordPageModule),
  'delete-task': () => import('./delete-task/delete-task.module').then((m) => m.DeleteTaskPageModule),
});
