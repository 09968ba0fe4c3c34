/*
 * Maps the news paths to their modules. The imports sit in functions, so a module is loaded only
 * when its function is called.
 */
import { screens } from '@app/screen';

export const newsRoutes = screens('news', {
  'news-list': () => import('./news-list/news-list.module').then((m) => m.NewsListPageModule),
  'news-detail/:key': () => import('./news-detail/news-detail.module').then((m) => m.NewsDetailPageModule),
});
