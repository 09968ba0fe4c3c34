/*
 * Tests the two forms that are filled in each day, the duty record and the daily report, against a
 * backend whose records, failures and clock the tests control. Most steps follow one pattern: type
 * something, let a save fail or reload the page, and check which values the form shows. What the
 * user typed has to survive, while untouched fields follow the backend. The final checks look at
 * the stored records or at the list, because the form alone can't show what was saved.
 */
import type { DailyReport } from '../backend/site/daily-reports';
import { ago, dateText, day } from '../backend/site/time';
import { standInCamera } from './support/label-camera';
import { loseReply } from './support/network';
import { takePhoto } from './support/photo';
import { keptForms, watchForm } from './support/stores';
import { expect, test } from './support/test';

test('a duty record keeps its texts after a failed save, and is then listed with its photo and stars', async ({
  page,
  backend,
  signIn,
}) => {
  const today = dateText();
  const row = page.locator('app-failure-report .day', { hasText: today });
  await standInCamera(page);
  // Known counts of zero make the later figures predictable: 4 dirty and 2 isolated detectors give
  // a total of 6.
  await backend.change('dutyRecords', { projectId: 11 }, { isolateCount: 0, dirtyCount: 0, otherCount: 0 });
  await backend.change('dutyRecords', { projectId: 11 }, { noResponseCount: 0, errorResponseCount: 0 });
  await signIn(page);
  await page.goto('/failure-report');
  await page.getByLabel('更多').tap();
  await page.locator('app-more').getByText('填报').tap();

  const form = page.locator('app-add-record');
  const cause = (name: string) => form.locator('section', { hasText: name });
  const submit = () => form.getByText('提交').tap();
  await form.getByLabel('隔离', { exact: true }).fill('2');
  // A count above zero without a description must be refused, so the description is emptied on
  // purpose.
  await cause('隔离').getByRole('textbox', { name: '情况描述' }).fill('');
  await submit();
  await expect(page.getByText('请填写隔离描述情况!')).toBeVisible();
  await cause('隔离').getByRole('textbox', { name: '情况描述' }).fill('三层装修');
  await form.getByLabel('脏', { exact: true }).fill('4');
  await cause('脏').getByRole('textbox', { name: '情况描述' }).fill('探测器待清洗');
  await submit();
  await expect(page.getByText('请上传现场图片!')).toBeVisible();
  await expect(form.getByLabel('无应答', { exact: true })).toHaveValue('0');
  await takePhoto(page);

  // Only one save fails. The second tap on submit therefore sends the same form again, with no
  // field filled in anew.
  await backend.fail({ path: '/dutyRecord/save', reply: { status: 500, msg: '服务繁忙' }, times: 1 });
  await submit();
  await expect(page.getByText('服务繁忙')).toBeVisible();
  await expect(form.getByLabel('脏', { exact: true })).toHaveValue('4');
  await submit();

  // The columns after the date are dirty, isolated and total: 4, 2 and 4 + 2 = 6.
  await expect(row).toHaveText(new RegExp(`${today}\\s*4\\s*2\\s*6`));
  await expect(row.getByAltText('4星')).toBeVisible();
  await row.tap();
  const details = page.locator('app-dutymodel');
  await expect(details).toContainText('陈志远');
  await expect(details).toContainText('合计：6');
  await expect(details.getByRole('row', { name: '隔离 2 三层装修' })).toBeVisible();
  const photo = details.getByLabel('查看图片').last().locator('img');
  // The address must point to an uploaded file, and `naturalWidth` stays 0 until the image has
  // really loaded.
  await expect
    .poll(() => photo.evaluate((image: HTMLImageElement) => image.src.includes('/files/') && image.naturalWidth))
    .toBeGreaterThan(0);
});

test('cleared fields of a duty record stay empty after a restart', async ({ page, backend, signIn }) => {
  const dirty = page.getByLabel('脏', { exact: true });
  // The watcher is set up before the first page load, and is awaited after the reload before the
  // field is checked.
  const takenUp = await watchForm(page);
  await backend.change('dutyRecords', { projectId: 11 }, { dirtyCount: 4 });
  await signIn(page);
  await page.goto('/add-record');
  await expect(dirty).toHaveValue('4');
  await dirty.fill('0');
  await dirty.blur();
  await expect(dirty).toHaveValue('0');
  await dirty.fill('');
  // Reloading before the draft has been stored would lose the emptied field.
  await expect.poll(() => keptForms(page)).not.toEqual([]);
  await page.reload();
  await takenUp();
  // The backend still holds 4, so an empty field shows that the draft wins, and that empty counts
  // as a value.
  await expect(dirty).toHaveValue('');
});

test('a draft without changes shows the newest record from the backend', async ({ page, backend, signIn }) => {
  const dirty = page.getByLabel('脏', { exact: true });
  const takenUp = await watchForm(page);
  await backend.change('dutyRecords', { projectId: 11 }, { dirtyCount: 4 });
  // Holds back the first reading for three seconds, so that the record arrives late.
  await backend.fail({ path: 'findByDutyRecord', delay: 3000, times: 1 });
  await signIn(page);
  await page.goto('/add-record');
  await expect(dirty).toHaveValue('4');
  // Leaves time for a draft to be stored, which must not hide the newer count after the reload.
  await page.waitForTimeout(500);
  await backend.change('dutyRecords', { projectId: 11 }, { dirtyCount: 6 });
  await page.reload();
  await takenUp();
  await expect(dirty).toHaveValue('6');

  // After the user has changed one field, reloading still updates the others.
  const isolated = page.getByLabel('隔离', { exact: true });
  await isolated.fill('2');
  await expect.poll(() => keptForms(page)).not.toEqual([]);
  // Both counts change in the backend. Afterwards the untouched field shows the new 8, while the
  // edited one keeps the user's 2 instead of 7.
  await backend.change('dutyRecords', { projectId: 11 }, { isolateCount: 7, dirtyCount: 8 });
  await page.reload();
  await takenUp();
  await expect(dirty).toHaveValue('8');
  await expect(isolated).toHaveValue('2');
});

test('a daily report keeps its texts after a failed save, changes of a colleague and midnight', async ({
  page,
  backend,
  signIn,
}) => {
  const shown = dateText();
  const next = dateText(ago(-day));
  // Ten minutes before midnight, so that a later step can cross into the next day.
  await backend.setClock(`${shown} 23:50`);
  await page.clock.install();
  await signIn(page);
  await page.goto('/fire-daily');
  const field = (name: string) => page.locator('app-fire-daily').getByRole('textbox', { name });
  const submit = () => page.locator('app-fire-daily ion-footer').getByText('提交').tap();
  await field('维保人员').fill('张伟');
  // The characters % and & have a meaning in a form-encoded request, so the text comes back intact
  // only if the app escapes it.
  await field('明日工作计划').fill('清洗100%的探测器 & 复测');

  await backend.fail({ path: '/from/saveReportFrom', reply: { status: 500, msg: '服务繁忙' }, times: 1 });
  await submit();
  await expect(page.getByText('服务繁忙')).toBeVisible();
  await page.reload();
  await expect(field('维保人员')).toHaveValue('张伟');
  await field('项目主管').fill('周敏');

  // A colleague saves the report first.
  const stored = { personnel: '', company: '李建国', director: '', owners: '', engineer: '', weather: '/' };
  const { token } = await page.evaluate(() => ({ ...localStorage }) as Record<string, string>);
  const titles = await backend.records<{ id: number; titleName: string }>('reportTitles', { projectId: 11 });
  // The last title of the project is the one whose content appears as the plan for tomorrow.
  const { id: reportFromTitleId, titleName } = titles.at(-1)!;
  // Two entries under the same title, which the form later shows as two lines of one field.
  const reportFromRecordList = ['检查泵房', '放水'].map((content) => ({ reportFromTitleId, titleName, content }));
  const body = new URLSearchParams({ json: JSON.stringify({ ...stored, reportFromRecordList }) });
  // Sent by the test itself with the user's token, so the open page doesn't notice that the report
  // now exists.
  await fetch(`${backend.url}/report/from/saveReportFrom/11?access_token=${token}`, { method: 'POST', body });
  await submit();
  const edit = page.getByText('编辑', { exact: true });
  await expect(edit).toBeVisible();
  await expect(field('维保班长')).toHaveValue('李建国');
  // The colleague's lines come first and the user's own text follows, so neither is lost.
  await expect(field('明日工作计划')).toHaveValue('检查泵房\n放水\n清洗100%的探测器 & 复测');

  await edit.tap();
  await field('技术员').fill('赵敏');
  // The page and the backend have separate clocks, and both have to move: the page by 15 minutes,
  // the backend from 23:50 to 00:05.
  await page.clock.fastForward(15 * 60_000);
  await backend.setClock(`${next} 00:05`);
  await submit();
  await expect(page.getByText(`${shown}已过，内容已填入今日日报。`)).toBeVisible();
  const reports = await backend.records<DailyReport>('dailyReports', { projectId: 11 });
  const ofDay = (wanted: string) => reports.filter((report) => report.day === wanted);
  // The old day keeps what was saved before midnight, without the technician entered afterwards.
  // That name is stored in `owners` and goes only into the report of the new day.
  expect(ofDay(shown)).toMatchObject([{ personnel: '张伟', company: '李建国', owners: '' }]);
  expect(ofDay(next)).toMatchObject([{ personnel: '', company: '', owners: '赵敏' }]);
});

test('a text of the daily report that is corrected after a lost response replaces the first version', async ({
  page,
  backend,
  signIn,
}) => {
  await signIn(page);
  // Listening starts before the page opens, because the request may be sent while it loads.
  const reading = page.waitForRequest(/findReportFromList/);
  await page.goto('/fire-daily');
  // The date of the phone may be wrong.
  expect((await reading).postData()).not.toContain('createTime');
  const name = page.getByRole('textbox', { name: '维保人员' });
  const submit = page.locator('app-fire-daily ion-footer').getByText('提交');
  await name.fill('张小伟');
  await loseReply(page, 'saveReportFrom', 500);
  await submit.tap();
  await expect(page.getByText('连接错误，请稍后重试')).toBeVisible();
  // Although the app shows a connection error, the backend has stored the first version. This is
  // the state that the correction starts from.
  await expect.poll(() => backend.records('dailyReports', { personnel: '张小伟' })).toHaveLength(1);
  await name.fill('李小娜');
  // The corrected text is refused once as well, so the app has to remember the lost response
  // across another failed attempt.
  await backend.fail({ path: 'saveReportFrom', reply: { status: 500, msg: '系统维护中' }, times: 1 });
  await submit.tap();
  await expect(page.getByText('系统维护中')).toBeVisible();
  await submit.tap();
  await expect(submit).toBeHidden();
  expect(await backend.records('dailyReports', { personnel: '李小娜' })).toHaveLength(1);
});
