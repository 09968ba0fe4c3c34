import { screens } from '@app/screen';

export const faultRoutes = screens('fault', {});
