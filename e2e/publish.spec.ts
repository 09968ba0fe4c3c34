/*
 * Follows patrol tasks through the app in several roles, while `backend` reads and changes the
 * stored records directly. The first test takes one task from publishing through inspection to
 * acceptance, signing in as manager, inspector and manager again. The second changes and deletes
 * an existing task, after checking that a reviewer can only look at it. Screens are checked for
 * what the user sees, and records for what was really saved.
 */
import type { Locator, Page } from '@playwright/test';
import type { Building, Floor } from '../backend/site/places';
import type { Task, TaskPoint } from '../backend/site/tasks';
import { chooseInAlert } from './support/alert';
import { fillCounts } from './support/check-sheet';
import { standInCamera } from './support/label-camera';
import { takePhoto } from './support/photo';
import { expect, test } from './support/test';

const projectId = 11;
/**
 * Restricted to visible cards, because Ionic keeps earlier pages hidden in the document, where
 * they would match too.
 */
const row = (page: Page, text: string) => page.locator('.ui-card:visible', { hasText: text }).first();
/**
 * The text matches as a substring, so one name can find several fields. Callers that expect this
 * take the last one.
 */
const field = (page: Page, name: string) => page.locator('.ui-field:visible', { hasText: name });

async function chooseMore(page: Page, name: string) {
  await page.getByRole('button', { name: '更多' }).tap();
  await page.locator('app-more').getByText(name).tap();
}

async function choose(page: Page, name: string, option: string) {
  await field(page, name).locator('ion-select').tap();
  await chooseInAlert(page, option);
}

/** Opens the date picker and confirms its initial date. */
async function pickDay(page: Page, name: string) {
  await field(page, name).getByRole('button').tap();
  await page.locator('app-wheel').getByText('确定').tap();
}

/**
 * The label 确定(1) proves that exactly one person is selected. Waiting for the picker to disappear
 * keeps the next tap from landing on a dialog that is still closing.
 */
async function choosePeople(page: Page, name: string, person: string) {
  await field(page, name).last().tap();
  const picker = page.locator('task-select-user');
  await picker.getByRole('searchbox').fill(person);
  await picker.getByRole('checkbox', { name: person, exact: true }).first().tap();
  await picker.getByText('确定(1)').tap();
  await expect(picker).toHaveCount(0);
}

async function unfold(tree: Locator, name: string) {
  const fold = tree.locator('.row', { hasText: name }).locator('.fold');
  await fold.tap();
  // The rows below exist for the caller only once the fold is open.
  await expect(fold).toHaveAttribute('aria-expanded', 'true');
}

test('a daily task is published, inspected and accepted, and its status is updated', async ({ page, backend, signIn }) => {
  test.setTimeout(180_000);
  await standInCamera(page);
  const [{ id: buildingId }] = await backend.records<Building>('buildings', { buildingName: '购物中心' });
  const [{ id: buildingFloorId }] = await backend.records<Floor>('floors', { buildingId, floorName: '1层' });
  const points = await backend.records<{ id: number }>('checkPoints', { buildingFloorId });
  // Pins the test data: the later counts 40, 40/240 and "the other 39" all depend on this floor
  // having 40 check points.
  expect(points).toHaveLength(40);

  await signIn(page, 'manager');
  await page.goto('/publish-task-list');
  await chooseMore(page, '新增');
  await page.getByPlaceholder('请输入任务名称（限制10字）').fill('商场早班巡查');
  await choose(page, '周期类型', '日常');
  await pickDay(page, '任务开始时间');
  await pickDay(page, '任务结束时间');
  await choosePeople(page, '审核人', '陈志远');
  await choosePeople(page, '执行人', '李建国');
  // The label contains the current device count, so only its beginning is matched. This first
  // attempt has no check points and must be refused, with the field in question marked.
  await page.getByText(/^发布\(设备数/).tap();
  await expect(page.getByText('请选择巡查点')).toBeVisible();
  await expect(page.locator('.ui-missing')).toHaveText('编辑设备');
  await page.getByText('编辑设备').tap();
  const picker = page.locator('task-select-device');
  await unfold(picker, '购物中心');
  // `~ .row` selects the rows after the building, and the first of them is its 1层, which holds 40
  // of the 240 check points.
  await picker.locator('.row', { hasText: '购物中心' }).locator('~ .row').first().getByRole('checkbox').tap();
  await expect(picker.getByText('购物中心 (40/240)')).toBeVisible();
  // The task is published before the devices of the selected check points are loaded.
  await backend.fail({ path: 'findDeviceList', delay: 1500, times: 1 });
  await picker.getByText('确定(40)').tap();
  // Only the first request fails. The form has to keep its data, so that the same button succeeds
  // on the next tap.
  await backend.fail({ path: 'saveTask', reply: { status: 500, msg: '系统维护中' }, times: 1 });
  await page.getByText(/^发布\(设备数/).tap();
  await expect(page.getByText('系统维护中')).toBeVisible();
  await expect(page.locator('app-task-devices .ui-card').first()).toContainText('购物中心1层');
  await page.getByText(/^发布\(设备数/).tap();
  await expect(page.getByText('新增成功')).toBeVisible();
  await expect(row(page, '商场早班巡查')).toContainText('共计1个任务，已完成0，未完成1');

  // `typeTask: 1` selects the record that is carried out; its id is used for the check points and
  // the pages below.
  const [order] = await backend.records<Task>('tasks', { taskName: '商场早班巡查', typeTask: 1 });
  await signIn(page, 'inspector');
  await page.goto('/task-list;taskType=0');
  await expect(row(page, '商场早班巡查')).toContainText('总巡查点：40');
  await row(page, '商场早班巡查').tap();
  await page.locator('.point').first().tap();
  await fillCounts(page);
  await takePhoto(page);
  await page.locator('app-inspect ion-footer').getByRole('button').tap();
  await expect(page.getByText('提交成功')).toBeVisible();
  // Marks the other 39 check points as inspected.
  await backend.change('taskPoints', { taskId: order.id }, { taskCheckPointStatus: 2 });
  await page.goto(`/check-point/${order.id}/1`);
  await page.getByRole('button', { name: '提交任务' }).tap();
  // The tap returns before the backend has saved anything, so the record is polled. The status
  // goes to 4 here and to 3 after the acceptance.
  await expect.poll(() => backend.records('tasks', { id: order.id, taskStatus: 4 })).toHaveLength(1);
  // Lets the app finish its own navigation before the next sign-in starts another.
  await page.waitForURL(({ pathname }) => !pathname.startsWith('/check-point'));

  await signIn(page, 'manager');
  await page.goto(`/check-point/${order.id}/4`);
  await page.getByRole('button', { name: '通过' }).tap();
  await page.locator('app-textarea-popover').getByRole('textbox').fill('合格');
  await page.locator('app-textarea-popover').getByRole('button', { name: '确定' }).tap();
  await expect.poll(() => backend.records('tasks', { id: order.id, taskStatus: 3 })).toHaveLength(1);
  await page.goto('/publish-task-list');
  await page.getByText('已完成', { exact: true }).first().tap();
  await expect(row(page, '商场早班巡查')).toContainText('共计1个任务，已完成1，未完成0');
});

test('a task can be changed and deleted, and is read-only without permission', async ({ page, backend, signIn }) => {
  test.slow();
  const name = '购物中心每周防火巡查';
  const [task] = await backend.records<Task>('tasks', { taskName: name, typeTask: 0 });
  const { id, periodStartTime, periodEndTime, remark, executorIds, reviewerIds } = task;
  // The edited task is a parent, and its check points belong to the running child.
  const [running] = await backend.records<Task>('tasks', { parentId: id, taskStatus: 1 });
  // A function, because the same query is needed before and after the edit.
  const left = () => backend.records<TaskPoint>('taskPoints', { taskId: running.id });
  const before = await left();

  await signIn(page, 'reviewer');
  await page.goto(`/edit-task?id=${id}`);
  await expect(page.getByPlaceholder('请输入任务名称（限制10字）')).toHaveValue(name);
  await expect(page.getByPlaceholder('请输入任务名称（限制10字）')).toBeDisabled();
  await expect(field(page, '执行人').last().getByRole('button')).toBeDisabled();
  await expect(page.locator('app-task-devices')).toContainText('购物中心');
  await expect(page.locator('app-edit-task ion-footer')).toHaveCount(0);
  await expect(page.getByText('编辑设备')).toHaveCount(0);

  await signIn(page, 'manager');
  await page.goto('/publish-task-list');
  await chooseMore(page, '编辑');
  await page.locator('app-edit-list').getByRole('searchbox').fill(name);
  await expect(page.locator('app-edit-list .ui-card')).toHaveCount(1);
  await page.locator('app-edit-list .ui-card').tap();
  await page.getByPlaceholder('请输入任务名称（限制10字）').fill('商场周巡');
  await page.getByText('编辑设备').tap();
  const picker = page.locator('task-select-device');
  // The picker must open with the check points of the running task already selected.
  await expect(picker.getByText(`确定(${before.length})`)).toBeVisible();
  const [kept] = await backend.records<{ qrNo: string }>('checkPoints', { id: before[0].checkPointId });
  // Clears the selection, so that the one check point found by its number is the only one left.
  await picker.getByText('重置').tap();
  await picker.getByRole('searchbox').fill(kept.qrNo);
  await picker.getByRole('checkbox', { name: kept.qrNo }).tap();
  await picker.getByText('确定(1)').tap();
  await page.getByText(/^发布\(设备数:[1-9]\)/).tap();
  await expect(page.getByText('编辑成功')).toBeVisible();
  await page.locator('app-edit-list').getByRole('searchbox').fill('商场周巡');
  await expect(row(page, '商场周巡')).toBeVisible();
  // Fields that weren't edited must survive saving. Comparing with an array of one element also
  // checks that there is still one record.
  const unchanged = { periodStartTime, periodEndTime, remark, executorIds, reviewerIds };
  expect(await backend.records('tasks', { id })).toMatchObject([{ taskName: '商场周巡', ...unchanged }]);
  // Check points that were already inspected are kept.
  const inspected = before.filter((point) => point.taskCheckPointStatus || point.checkPointId === before[0].checkPointId);
  // With 40 check points, 3 of them inspected, 4 remain if the selected one is not among the 3,
  // and 3 if it is.
  expect(await left()).toHaveLength(inspected.length);

  await page.locator('app-edit-list').getByLabel('返回').tap();
  await page.locator('app-publish-list').getByRole('searchbox').fill('商场周巡');
  await expect(row(page, '商场周巡')).toBeVisible();
  await chooseMore(page, '删除');
  const rows = page.locator('app-delete-task').getByRole('checkbox');
  await page.locator('app-delete-task').getByRole('searchbox').fill('商场周巡');
  // `rows` is tapped without `first()`, and Playwright refuses to tap when several elements match,
  // so the search must have narrowed the list first.
  await expect(rows).toHaveCount(1);
  await rows.tap();
  await page.locator('app-delete-task ion-footer').getByText('删除').tap();
  await page.locator('ion-alert').getByText('确定', { exact: true }).tap();
  await expect(page.getByText('删除成功')).toBeVisible();
  await expect(page.locator('app-publish-list').getByText('没有搜索结果')).toBeVisible();
  // Deleting the parent has to remove its children as well.
  expect(await backend.records('tasks', { parentId: id, projectId })).toEqual([]);
});
