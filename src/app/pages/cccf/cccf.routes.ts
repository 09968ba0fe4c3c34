import { screens } from '@app/screen';

export const cccfRoutes = screens('cccf', {});
