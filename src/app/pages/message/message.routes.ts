/*
 * Maps the two addresses of the message screens to loaders that import their modules on demand.
 */
import { screens } from '@app/screen';

export const messageRoutes = screens('message', {
  'message-center': () => import('./message-center/message-center.module').then((m) => m.MessageCenterPageModule),
  'message-item': () => import('./message-item/message-item.module').then((m) => m.MessageItemPageModule),
});
