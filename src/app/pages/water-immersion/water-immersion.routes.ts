import { screens } from '@app/screen';

export const waterImmersionRoutes = screens('water-immersion', {});
