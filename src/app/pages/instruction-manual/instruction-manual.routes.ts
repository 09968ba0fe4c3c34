import { screens } from '@app/screen';

export const instructionManualRoutes = screens('instruction-manual', {
  'instruction-manual': () => import('./instruction-manual.module').then((m) => m.InstructionManualPageModule),
});
