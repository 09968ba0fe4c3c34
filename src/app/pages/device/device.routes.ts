import { screens } from '@app/screen';

export const deviceRoutes = screens('device', {});
