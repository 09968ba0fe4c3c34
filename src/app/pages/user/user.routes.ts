/*
 * Maps the paths of the user area to dynamic imports, so that the code of a screen is fetched only
 * when its function is called. Each function resolves to the module class, not to the page.
 */
import { screens } from '@app/screen';

/**
 * The keys are paths, so renaming one also means changing the places that navigate to it.
 */
export const userRoutes = screens('user', {
  // The import paths have to stay literal strings, because the bundler finds the separate chunks
  // by them.
  about: () => import('./about/about.module').then((m) => m.AboutPageModule),
  'change-phone': () => import('./change-phone/change-phone.module').then((m) => m.ChangePhonePageModule),
  clarity: () => import('./clarity/clarity.module').then((m) => m.ClarityPageModule),
  feedback: () => import('./feedback/feedback.module').then((m) => m.FeedbackPageModule),
  'frrdback-success': () => import('./frrdback-success/frrdback-success.module').then((m) => m.FrrdbackSuccessPageModule),
  help: () => import('./help/help.module').then((m) => m.HelpPageModule),
  introduce: () => import('./introduce/introduce.module').then((m) => m.IntroducePageModule),
  'modify-password': () => import('./modify-password/modify-password.module').then((m) => m.ModifyPasswordPageModule),
  'modify-user': () => import('./modify-user/modify-user.module').then((m) => m.ModifyUserPageModule),
  notify: () => import('./notify/notify.module').then((m) => m.NotifyPageModule),
  'paste-standard': () => import('./paste-standard/paste-standard.module').then((m) => m.PasteStandardPageModule),
  security: () => import('./security/security.module').then((m) => m.SecurityPageModule),
  // This spelling is shared by the path, the folder and the class, so they have to be changed
  // together.
  seting: () => import('./seting/seting.module').then((m) => m.SetingPageModule),
  theme: () => import('./theme/theme.module').then((m) => m.ThemePageModule),
  'theme-detail': () => import('./theme-detail/theme-detail.module').then((m) => m.ThemeDetailPageModule),
  'version-info': () => import('./version-info/version-info.module').then((m) => m.VersionInfoPageModule),
});
