import { open, type Routes } from '../routes';

export const message: Routes = {
  '/pageView/savePageView': open(() => ({})),
};
