/*
 * Builds the login routes; the binding module is imported lazily through a callback.
 */
import { screens } from '@app/screen';

export const loginRoutes = screens('login', {
  'binding/:id': () => import('./binding/binding.module').then((m) => m.BindingPageModule),
});
