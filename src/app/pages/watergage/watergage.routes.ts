import { screens } from '@app/screen';

export const watergageRoutes = screens('watergage', {});
