/*
 * Maps each path to a function that imports its page module, so a module is fetched only when its
 * function is called. The lists open paths such as '/edit-task' by name, so a renamed key has to
 * be changed there too.
 */
import { screens } from '@app/screen';

export const publishTaskRoutes = screens('publish-task', {
  'publish-task-list': () => import('./task-list/publish-list.module').then((m) => m.PublishListPageModule),
  'subtask-list': () => import('./subtask-list/subtask-list.module').then((m) => m.SubtaskListPageModule),
  'edit-list': () => import('./edit-list/edit-list.module').then((m) => m.EditListPageModule),
  'del-task': () => import('./delete-task/delete-task.module').then((m) => m.DeleteTaskPageModule),
  'publish-task': () => import('./add-task/add-task.module').then((m) => m.AddTaskPageModule),
  'edit-task': () => import('./edit-task/edit-task.module').then((m) => m.EditTaskPageModule),
});
