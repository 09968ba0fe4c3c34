import { screens } from '@app/screen';

export const scanRoutes = screens('scan', {
  scan: () => import('./scan/scan.module').then((m) => m.ScanPageModule),
});
