import { screens } from '@app/screen';

export const electricalFireRoutes = screens('electrical-fire', {});
