import { screens } from '@app/screen';

export const fireAlarmRoutes = screens('fire-alarm', {});
