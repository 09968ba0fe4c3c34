import { screens } from '@app/screen';

export const acoustoOpticRoutes = screens('acousto-optic', {});
