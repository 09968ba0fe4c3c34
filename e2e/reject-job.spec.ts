/*
 * Rejects a work order with taskStatus 4 through the form on its check-point page, once with a
 * normal reply and once with a late one. The first test compares the stored record with the input,
 * the second checks where the user is after the late success.
 */
import { expect, test } from './support/test';

interface Task {
  id: number;
  taskStatus: number;
  executorIds: number[];
  reviewOpinion: string;
  periodEndTime: string;
}

test('a reviewer sends a work order back to a department', async ({ page, backend, signIn }) => {
  const [waiting] = await backend.records<Task>('tasks', { taskStatus: 4, typeTask: 1 });
  await signIn(page, 'reviewer');
  await page.goto(`/check-point/${waiting.id}/4`);
  await page.getByRole('button', { name: '驳回' }).tap();

  const people = page.getByRole('button', { name: '执行人' });
  await people.tap();
  await page.getByRole('checkbox', { name: '消防控制室' }).tap();
  // Tapping the department has selected its people, so this tap removes one of them again, which
  // leaves 5 of 26.
  await page.getByRole('checkbox', { name: '郭佳怡' }).tap();
  await expect(page.getByText('请选择执行人（5/26）')).toBeVisible();
  await page.locator('ion-modal').getByLabel('返回').tap();
  await people.tap();
  await expect(page.getByText('请选择执行人（5/26）')).toBeVisible();
  await expect(page.getByRole('checkbox', { name: '郭佳怡' })).not.toBeChecked();
  await page.locator('ion-modal').getByLabel('返回').tap();

  await page.getByRole('button', { name: '确认' }).tap();
  await expect(page.getByText('请完善信息')).toBeVisible();
  await page.getByText('请选择完成时间').tap();
  await page.locator('app-wheel').getByText('确定').tap();
  // Five characters repeated 12 times make 60. The record is expected to keep only the first 50,
  // which is the text repeated 10 times.
  await page.getByRole('textbox', { name: '请输入驳回意见' }).fill('请重新检查'.repeat(12));
  await page.getByRole('button', { name: '确认' }).tap();
  await expect(page.getByText('驳回成功')).toBeVisible();
  await expect(page.locator('app-reject-job')).toHaveCount(0);

  const [rejected] = await backend.records<Task>('tasks', { id: waiting.id });
  expect(rejected).toMatchObject({ taskStatus: 1, reviewOpinion: '请重新检查'.repeat(10) });
  expect(rejected.executorIds).toHaveLength(5);
});

test('a rejection that takes long leaves the user where he went meanwhile', async ({ page, backend, signIn }) => {
  const [waiting] = await backend.records<Task>('tasks', { taskStatus: 4, typeTask: 1 });
  await signIn(page, 'reviewer');
  // Puts the task list into the history, so that a wrong step back after the late success would
  // change the address.
  await page.goto('/task-list;taskType=1');
  await page.goto(`/check-point/${waiting.id}/4`);
  await page.getByRole('button', { name: '驳回' }).tap();
  await page.getByText('请选择完成时间').tap();
  await page.locator('app-wheel').getByText('确定').tap();
  await page.getByRole('textbox', { name: '请输入驳回意见' }).fill('请重新检查');
  // Holds the reply back for a second, so that the form can be cancelled while the request is
  // running.
  await backend.fail({ path: 'saveTaskReview', delay: 1000 });
  await page.getByRole('button', { name: '确认' }).tap();
  await page.getByRole('button', { name: '取消' }).tap();
  await expect(page.getByText('驳回成功')).toBeVisible();
  await expect(page.getByText('驳回成功')).toBeHidden();
  await expect(page).toHaveURL(/check-point/);
});
