import { screens } from '@app/screen';

export const fireHydrantRoutes = screens('fire-hydrant', {});
