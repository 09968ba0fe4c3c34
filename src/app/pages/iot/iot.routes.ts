import { screens } from '@app/screen';

export const iotRoutes = screens('iot', {
  'solution-list': () => import('./solution-list/solution-list.module').then((m) => m.SolutionListPageModule),
  'solution-detail/:key': () => import('./solution-detail/solution-detail.module').then((m) => m.SolutionDetailPageModule),
});
