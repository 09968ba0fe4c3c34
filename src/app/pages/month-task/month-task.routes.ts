import { screens } from '@app/screen';

export const monthTaskRoutes = screens('month-task', {});
