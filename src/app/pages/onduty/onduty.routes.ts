import { screens } from '@app/screen';

export const ondutyRoutes = screens('onduty', {
  'failure-report': () => import('./failure-report/failure-report.module').then((m) => m.FailureReportPageModule),
  'add-record': () => import('./add-record/add-record.module').then((m) => m.AddRecordPageModule),
  'level-sett': () => import('./level-sett/level-sett.module').then((m) => m.LevelSettPageModule),
  'record-echart': () => import('./record-echart/record-echart.module').then((m) => m.RecordEchartPageModule),
});
