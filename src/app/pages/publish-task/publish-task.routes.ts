import { screens } from '@app/screen';

export const publishTaskRoutes = screens('publish-task', {});
