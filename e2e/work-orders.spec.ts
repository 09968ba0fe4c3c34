/*
 * Drives the app in a browser through four work order scenarios: loading and filtering check
 * points, rejecting a reviewed order, sending queued records, and using a downloaded order with
 * NFC tags. The tests read tasks and check points from the backend first, so that names, ids and
 * expected counts follow its data. Errors, delays and lost replies are arranged before the tap or
 * scroll that sends the request. Where records must already be on the device, the test stores them
 * after signing in and then reloads the page, so that the app starts with them.
 */
import type { Page } from '@playwright/test';
import type { Task, TaskCheckPoint } from '../src/app/services/task';
import { download } from './support/download';
import { loseReply } from './support/network';
import { holdTag, standInPhone } from './support/phone';
import { put } from './support/stores';
import { chooseInAlert } from './support/alert';
import { expect, test } from './support/test';

/**
 * Takes only visible rows, because Ionic keeps earlier screens in the page while they are hidden.
 * The text matches as a substring, and first() settles the case of several matching rows.
 */
const row = (page: Page, text: string) => page.locator('app-task-row:visible', { hasText: text }).first();
const chooseMore = async (page: Page, name: string) => {
  // A locator searches again at each use, so the count and the tap both see the current screen. If
  // two buttons matched, tap() would fail.
  const more = page.getByRole('button', { name: '更多' });
  // During a transition, both screens have the button.
  await expect(more).toHaveCount(1);
  await more.tap();
  // The name also matches as a substring, so it must not be part of two entries of the same menu.
  await page.locator('app-more').getByText(name).tap();
};

test('check points are filtered, and a page that failed to load is requested again', async ({ page, backend, signIn }) => {
  await signIn(page, 'inspector');
  const [task] = await backend.records<Task>('tasks', { taskName: 'A座写字楼每周防火巡查', typeTask: 1, taskStatus: 1 });
  // Counts the unchecked points (status 0) before the page opens, to work out below how many the
  // filter may show.
  const count = (await backend.records<TaskCheckPoint>('taskPoints', { taskId: task.id, taskCheckPointStatus: 0 })).length;
  const points = page.locator('.point');
  // Bringing the last loaded point into view is what makes the list request its next page.
  const scrollDown = () => points.last().evaluate((last) => last.scrollIntoView());

  await page.goto(`/check-point/${task.id}/1`);
  await expect(points).toHaveCount(15);
  // Must be set before the scroll, or the second page would load and the error button would not
  // appear.
  await backend.fail({ path: 'findTaskLocation', status: 500, times: 2 });
  await scrollDown();
  await expect(page.getByRole('button', { name: '连接错误，请稍后重试' })).toBeVisible();
  // Moves the last point out of view first. Scrolling to a point that is already visible moves
  // nothing, so the page would not be requested again.
  await points.first().evaluate((first) => first.scrollIntoView());
  await expect(points.last()).not.toBeInViewport();
  await scrollDown();
  await expect(points).toHaveCount(30);
  const names = await points.locator('.texts').allTextContents();
  // The count alone would also be 30 if the first page were added twice. The set would then hold
  // only 15 names.
  expect(new Set(names).size).toBe(30);

  await chooseMore(page, '筛选');
  await page.locator('app-filter-menu').getByText('未检').tap();
  await page.locator('app-filter-menu').getByText('确定').tap();
  // A page holds 15 points, so 40 unchecked points show 15 and 9 show 9. The next line expects the
  // same number with the label 未检, which proves that no other point is listed.
  await expect(points).toHaveCount(Math.min(count, 15));
  await expect(points.filter({ hasText: '未检' })).toHaveCount(Math.min(count, 15));

  await chooseMore(page, '筛选');
  // all() returns what is there at this moment, without waiting. The names rely on the building
  // being the first select and the floor the second.
  const [building, floor] = await page.locator('app-filter-menu ion-select').all();
  // The order matters: a floor is chosen within a building, and then the building is widened to
  // 所有建筑. The floor must not keep 2层 but go back to -1.
  for (const [field, option] of [
    [building, 'A座写字楼'],
    [floor, '2层'],
    [building, '所有建筑'],
  ] as const) {
    await field.tap();
    await chooseInAlert(page, option);
  }
  await expect(floor).toHaveJSProperty('value', -1);
});

test('a rejection shows a loading indicator, and returns to the work order', async ({ page, backend, signIn }) => {
  const [waiting] = await backend.records<Task>('tasks', { taskStatus: 4, typeTask: 1 });
  await signIn(page, 'reviewer');
  await page.goto('/task-list;taskType=1');
  await page.goto(`/check-point/${waiting.id}/4`);
  await page.getByRole('button', { name: '驳回' }).tap();
  // Confirms the empty form. The array below requires exactly two .ui-missing elements in this
  // order: the first names the completion time, and the second has no text.
  await page.getByRole('button', { name: '确认' }).tap();
  // The executor is optional.
  await expect(page.locator('.ui-missing')).toHaveText([/完成时间/, '']);
  await page.getByText('请选择完成时间').tap();
  await page.locator('app-wheel').getByText('确定').tap();
  await page.getByRole('textbox', { name: '请输入驳回意见' }).fill('请重新检查');
  // A lost response is no success if a colleague has accepted the work order in the meantime.
  await backend.change('tasks', { id: waiting.id }, { taskStatus: 3 });
  await loseReply(page, 'saveTaskReview');
  await page.getByRole('button', { name: '确认' }).tap();
  await expect(page.getByText('连接错误，请稍后重试')).toBeVisible();
  // Restores status 4, so that the second attempt meets an order that still waits for review. The
  // delay of one second keeps the loading text on the screen long enough to be seen.
  await backend.change('tasks', { id: waiting.id }, { taskStatus: 4 });
  await backend.fail({ path: 'saveTaskReview', delay: 1000 });
  await page.getByRole('button', { name: '确认' }).tap();
  await expect(page.getByText('提交中...')).toBeVisible();
  await expect(page.getByText('驳回成功')).toBeVisible();
  // Waits until the message has gone, so that the address is compared after the form has finished
  // its work.
  await expect(page.getByText('驳回成功')).toBeHidden();
  await expect(page).toHaveURL(/check-point/);
});

test('queued records can be searched, deleted and sent', async ({ page, backend, signIn }) => {
  const [task] = await backend.records<Task>('tasks', { taskName: 'A座写字楼每周防火巡查', typeTask: 1, taskStatus: 1 });
  const open = await backend.records<TaskCheckPoint>('taskPoints', { taskId: task.id, taskCheckPointStatus: 0 });
  // Uses the first three unchecked points, one for each code, so the task needs at least three.
  // Two codes begin with AB, which gives the search below two hits out of three. Each record sits
  // in an array of its own, the shape that put() receives.
  const waiting = ['AB12', 'AB34', 'CD56'].map((qrNo, index) => [
    {
      ...open[index],
      projectId: 11,
      qrNo,
      checkPointName: `机房${index}`,
      taskName: task.taskName,
      buildingName: '',
      floorName: '',
      pointLocation: '',
      date: '2024-06-07 10:00',
      checkRecords: [],
      imageUrls: [],
    },
  ]) as [object][];

  await signIn(page, 'inspector');
  await page.goto('/task-list');
  // The visible row shows that the app has started and loaded its tasks before the test writes to
  // its storage.
  await expect(row(page, task.taskName)).toBeVisible();
  // The app also tries to send queued records by itself.
  const headers = { 'access-control-allow-origin': '*' };
  // The failure is in the body, while the HTTP status stays 200, so the app has to read the reply
  // to notice it. The header lets the page read a reply from another origin, and the 500 ms keep
  // the upload text visible.
  await page.route(/saveCheckRecord/, async (route) => {
    await page.waitForTimeout(500);
    await route.fulfill({ headers, json: { status: 500 } });
  });
  await put(page, 'task502', 'prepareSubmissions', waiting);
  await page.reload();

  const records = page.locator('.ui-swipe');
  await expect(records).toHaveCount(3);
  // Lower case on purpose: the search must find AB12 and AB34 but not CD56.
  await page.getByRole('searchbox').fill('ab');
  await expect(records).toHaveCount(2);
  await records.first().getByText('删除').tap();
  await expect(records).toHaveCount(1);
  // Clearing the search brings CD56 back: three records less the deleted one leave two.
  await page.getByRole('searchbox').fill('');
  await expect(records).toHaveCount(2);

  await chooseMore(page, '上传');
  const loading = page.getByText('上传中，请稍等...');
  await expect(loading).toBeVisible();
  await expect(loading).toBeHidden();
  // Both records were refused, so both must stay in the queue for the next attempt.
  await expect(records).toHaveCount(2);
  await page.unroute(/saveCheckRecord/);
  await chooseMore(page, '上传');
  await expect(page.getByText('离线记录')).toBeHidden();
  await expect(row(page, task.taskName)).toBeVisible();
  const left = await backend.records<TaskCheckPoint>('taskPoints', { taskId: task.id, taskCheckPointStatus: 0 });
  // Two of the three queued records were sent, and the deleted one was not. With 10 unchecked
  // points before, 8 are left.
  expect(left).toHaveLength(open.length - 2);
});

test('a downloaded work order finds check points by NFC tag, and uploads its records', async ({
  page,
  addresses,
  backend,
  signIn,
}) => {
  const [task] = await backend.records<Task>('tasks', { taskName: 'A座写字楼每周防火巡查', typeTask: 1, taskStatus: 1 });
  const [other] = await backend.records<Task>('tasks', { taskName: 'B座写字楼每周防火巡查', typeTask: 1, taskStatus: 1 });
  const points = await backend.records<TaskCheckPoint>('taskPoints', { taskId: task.id });
  const open = points.filter(({ taskCheckPointStatus }) => !taskCheckPointStatus);
  // Any status other than 0 counts as checked. The code of this point is needed for the second
  // tag.
  const checkPointId = points.find(({ taskCheckPointStatus }) => taskCheckPointStatus)?.checkPointId;
  const [checked] = await backend.records<{ qrNo: string }>('checkPoints', { id: checkPointId });
  const photo = `data:image/jpeg;base64,${Buffer.from('photo').toString('base64')}`;

  await signIn(page, 'inspector');
  await standInPhone(page);
  await page.goto('/offline-list');
  await expect(page.getByText('您暂时还没有离线任务')).toBeVisible();
  // The two entries are for the first two unchecked points, which are queried again after the
  // upload: one with two photos, one with none.
  const found = [{ taskCheckPointStatus: 2, imgLists: [photo, photo] }, { taskCheckPointStatus: 1 }];
  // The other order is downloaded without findings, so it must still be in the list when the
  // uploaded one has gone.
  await download(page, addresses.backendUrl, { id: other.id }, { id: task.id, found });
  await page.reload();

  await row(page, task.taskName).tap();
  await expect(page.getByText('工单详情')).toBeVisible();
  // Holds the tag again until the message is seen. Each try waits only 800 ms, because a message
  // can disappear before it is checked. The tag holds a URL with a query, so the app has to pick
  // the code out of it.
  const tell = (code: string, message: string) =>
    expect(async () => {
      await holdTag(page, `https://example.com/qrcode/${code}?from=tag`);
      await expect(page.getByText(message)).toBeVisible({ timeout: 800 });
    }).toPass();
  await tell('unknown', '该任务中不存在此二维码');
  await tell(checked.qrNo, '该设备已检');

  // Only one upload fails. Of the two photos in the first record, one therefore stays a data URL
  // and the other becomes an http address.
  await backend.fail({ path: 'uploadFtpFile', reply: { status: 500 }, times: 1 });
  await chooseMore(page, '上传工单');
  await expect(page.getByText('提交成功')).toBeVisible();
  await expect(row(page, other.taskName)).toBeVisible();
  await expect(row(page, task.taskName)).toBeHidden();
  const sent = await backend.records<{ imageUrls: string[] }>('checkRecords', {
    taskId: task.id,
    checkPointId: open.slice(0, 2).map(({ checkPointId }) => checkPointId),
  });
  // The file server rejected this photo, so the record contains the photo itself instead of its URL.
  expect(sent).toMatchObject([{ imageUrls: [photo, expect.stringMatching(/^http/)] }, { imageUrls: [] }]);

  await chooseMore(page, '编辑');
  // Nothing is selected yet, so the upload must ask for a task instead of starting.
  await page.getByRole('button', { name: '上传' }).tap();
  await expect(page.getByText('未选择任务')).toBeVisible();
  await page.getByText('全选').tap();
  await page.getByRole('button', { name: '删除' }).tap();
  await page.getByRole('button', { name: '确定' }).tap();
  await expect(page.getByText('暂无数据')).toBeVisible();
  // The search stays inside app-delete-task, because the screen below it may have a back button
  // too.
  await page.locator('app-delete-task').getByLabel('返回').tap();
  await expect(page.getByText('您暂时还没有离线任务')).toBeVisible();
});
