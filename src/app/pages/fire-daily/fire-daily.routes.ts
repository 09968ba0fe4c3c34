import { screens } from '@app/screen';

export const fireDailyRoutes = screens('fire-daily', {});
