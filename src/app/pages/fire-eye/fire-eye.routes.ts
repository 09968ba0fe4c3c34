import { screens } from '@app/screen';

export const fireEyeRoutes = screens('fire-eye', {});
