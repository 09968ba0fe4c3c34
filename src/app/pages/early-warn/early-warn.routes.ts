import { screens } from '@app/screen';

export const earlyWarnRoutes = screens('early-warn', {});
