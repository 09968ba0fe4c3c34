import { screens } from '@app/screen';

export const inspectionRoutes = screens('inspection', {
  inspection: () => import('./inspection/inspection.module').then((m) => m.InspectionPageModule),
});
