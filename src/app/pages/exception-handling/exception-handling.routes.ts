import { screens } from '@app/screen';

export const exceptionHandlingRoutes = screens(undefined, {});
