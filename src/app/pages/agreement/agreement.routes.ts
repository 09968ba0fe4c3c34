/*
 * Loads the agreement screen's module on demand.
 */
import { screens } from '@app/screen';

export const agreementRoutes = screens('agreement', {
  agreement: () => import('./agreement.module').then((m) => m.AgreementPageModule),
});
