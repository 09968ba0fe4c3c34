import { screens } from '@app/screen';

export const userRoutes = screens('user', {
  'modify-password': () => import('./modify-password/modify-password.module').then((m) => m.ModifyPasswordPageModule),
});
