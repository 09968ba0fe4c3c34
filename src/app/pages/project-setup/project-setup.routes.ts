/*
 * Declares the screens of the project settings, each with a dynamic `import` of its module.
 */
import { screens } from '@app/screen';

export const projectSetupRoutes = screens('project-setup', {
  'setup-list': () => import('./setup-list/setup-list.module').then((m) => m.SetupListPageModule),
  'app-carousel': () => import('./app-carousel/app-carousel.module').then((m) => m.AppCarouselPageModule),
});
