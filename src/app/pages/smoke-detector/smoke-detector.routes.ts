import { screens } from '@app/screen';

export const smokeDetectorRoutes = screens('smoke-detector', {});
