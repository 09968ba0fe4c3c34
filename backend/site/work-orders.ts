import { messageKinds } from './message-kinds';
import { addMessage } from './messages';
import { beginOf, endOf, periodsOf, reminderOf } from './periods';
import type { Site } from './site';
import { updateTaskStatus, status, type Task } from './tasks';
import { timeText } from './time';

const { notStarted, executing, expired } = status;

/** Whether a work order can still start or expire. */
const isOpen = ({ taskStatus }: Task) => taskStatus === notStarted || taskStatus === executing;

/**
 * Creates the work orders of a published task, except for periods that are over. If the task was changed, also changes
 * its unfinished work orders.
 */
export function createWorkOrders(site: Site, task: Task): void {
  const now = timeText();
  const orders = site.tasks.where({ parentId: task.id });
  const known = new Map(orders.map((order) => [beginOf(order), order]));
  const running = orders.find((order) => beginOf(order) <= now && endOf(order) >= now);
  const { id: parentId, isReminded: _, ...common } = task;
  for (const period of periodsOf(task)) {
    if (endOf(period) < now) continue;
    const order = known.get(beginOf(period)) ?? (beginOf(period) <= now ? running : undefined);
    const content = { ...common, ...period };
    if (!order) site.tasks.add({ ...content, parentId, typeTask: 1, taskStatus: notStarted });
    else if (isOpen(order)) changeOrder(site, order, content);
    if (order) orders.splice(orders.indexOf(order), 1);
  }
  deleteTasks(
    site,
    orders.filter(({ taskStatus }) => taskStatus === notStarted),
  );
  updateWorkOrders(site);
  updateTaskStatus(site, parentId);
}

/** Changes a work order without resetting its progress. */
export function changeOrder(site: Site, order: Task, { parentId: _p, typeTask: _t, taskStatus: _s, ...content }: Partial<Task>) {
  const taskStatus = order.taskStatus === expired ? notStarted : order.taskStatus;
  site.tasks.change(order.id, { ...content, taskStatus });
  if (taskStatus === executing) createTaskPoints(site, order);
}

/** Deletes tasks with their work orders and check points. Check records are kept. */
export function deleteTasks(site: Site, tasks: Task[]): void {
  const ids = tasks.map(({ id }) => id);
  if (!ids.length) return;
  deleteTasks(site, site.tasks.where({ parentId: ids }));
  site.taskPoints.remove(site.taskPoints.where({ taskId: ids }).map(({ id }) => id));
  site.tasks.remove(ids);
}

/** Starts and expires work orders that are due, and sends reminders. */
export function updateWorkOrders(site: Site): void {
  const now = timeText();
  for (const order of site.tasks.all) {
    if (!order.typeTask || !isOpen(order)) continue;
    const taskStatus = endOf(order) < now ? expired : beginOf(order) <= now ? executing : notStarted;
    if (taskStatus === notStarted) remind(site, order, now);
    if (taskStatus === order.taskStatus) continue;
    site.tasks.change(order.id, { taskStatus });
    updateTaskStatus(site, order.parentId);
    if (taskStatus !== executing) continue;
    createTaskPoints(site, order);
    notify(site, order, '已开始，请按时完成。');
  }
}

function remind(site: Site, order: Task, now: string): void {
  if (!order.remindTime || order.isReminded || timeText(reminderOf(order, order.remindTime)) > now) return;
  order.isReminded = true;
  notify(site, order, `将于<span>${beginOf(order).slice(0, 16)}</span>开始，请提前准备。`);
}

/** Creates the check points of a work order that has started. Keeps those that were already inspected. */
function createTaskPoints(site: Site, { id: taskId, checkPointIds }: Task): void {
  if (!checkPointIds) return;
  const points = site.taskPoints.where({ taskId });
  const wanted = new Set(checkPointIds);
  site.taskPoints.remove(
    points.filter((point) => !point.taskCheckPointStatus && !wanted.has(point.checkPointId)).map(({ id }) => id),
  );
  for (const { checkPointId } of points) wanted.delete(checkPointId);
  for (const checkPointId of wanted) {
    site.taskPoints.add({ taskId, checkPointId, taskCheckPointStatus: 0, checkerId: 0, checkTime: '' });
  }
}

function notify(site: Site, { id: recordId, projectId, taskName: title, executorIds }: Task, text: string): void {
  const content = `<p>工单“${title}”${text}</p>`;
  const createTime = timeText();
  for (const userId of executorIds) {
    addMessage(site, userId, { projectId, messageType: messageKinds.work, title, content, recordId, createTime });
  }
}
