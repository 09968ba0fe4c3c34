import { screens } from '@app/screen';

export const instructionManualRoutes = screens('instruction-manual', {});
