/*
 * Maps the scanner and the manual form to modules loaded on demand.
 */
import { screens } from '@app/screen';

export const scanRoutes = screens('scan', {
  scan: () => import('./scan/scan.module').then((m) => m.ScanPageModule),
  'manual-input': () => import('./manual-input/manual-input.module').then((m) => m.ManualInputPageModule),
});
