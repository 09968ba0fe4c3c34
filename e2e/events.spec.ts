/*
 * Covers how monitoring events reach the user and how their handling is saved, alone or in a
 * batch. Events are raised in the backend, opened from messages or lists, and handled in a form
 * with a cause, a note and often a photo. Many tests make a save fail, lose its response or repeat
 * it. They then count the handlings stored in the backend, since a duplicate would not be visible
 * on the screen.
 */
import type { Page } from '@playwright/test';
import type { BackendControl } from './support/backend';
import { fillIn, handlingForm as form } from './support/handling';
import { withCamera } from './support/phone';
import { loseReply } from './support/network';
import { takePhoto } from './support/photo';
import { endApp } from './support/stores';
import { expect, test } from './support/test';

test.use({ launchOptions: withCamera() });

/**
 * The fields of a stored handling that these tests look at.
 */
interface Handling {
  eventId: number;
  description: string;
  imgUrls: string;
}

const list = (page: Page) => page.locator('app-monitored-events');
const rows = (page: Page) => page.locator('app-event-row');
/**
 * An array of IDs selects the handlings of several events at once, which the batch test uses.
 */
const handlings = (backend: BackendControl, eventId: number[]) => backend.records<Handling>('handlings', { eventId });

/**
 * For each kind of event: the title of its messages, a cause offered in its form, and the request
 * that saves it. Water gauges and hydrants share one request.
 */
const roads = [
  { kind: 'water-gauge', messages: '水压通知', cause: '水泵启停', saves: 'saveWaterEventHandle' },
  { kind: 'hydrant', messages: '智能消火栓', cause: '水泵启停', saves: 'saveWaterEventHandle' },
  { kind: 'smoke', messages: '烟感通知', cause: '厨房油烟', saves: 'saveSmokeEventHandle' },
] as const;

for (const { kind, messages, cause, saves } of roads) {
  test(`a message about an event (${kind}) leads to its handling, which is saved with a photo`, async ({
    page,
    backend,
    signIn,
  }) => {
    await signIn(page);
    // Raised anew for this test, so that its place and creation time identify it among the
    // existing events.
    const event = await backend.raise(kind);
    await page.goto('/tabs/tab4');
    await page.locator('app-message-center .ui-swipe', { hasText: messages }).tap();
    await page.locator('app-message-item ion-item', { hasText: event.place }).first().tap();
    // Some messages open all events of the device, newest first.
    const row = rows(page).first();
    await expect(row).toContainText(event.createTime);
    await expect(row).toContainText('未处理');

    await row.tap();
    const screen = page.locator('app-event-handling');
    const save = screen.getByRole('button', { name: '确定' });
    await expect(screen).toContainText(event.createTime);
    // Submitting without a cause must only show a hint, and the form stays open for the next
    // steps.
    await save.tap();
    await expect(page.locator('ion-toast', { hasText: '请选择异常类型' })).toBeVisible();
    await fillIn(page, cause, '核对过运行记录');
    await takePhoto(page);

    // The first attempt fails. Then a double tap saves only once.
    await backend.fail({ path: saves, reply: { status: 500, msg: '系统维护中' }, times: 1 });
    await save.tap();
    await expect(page.getByText('系统维护中')).toBeVisible();
    // The note must still be there after the refused save, because the next tap submits it without
    // filling in the form again.
    await expect(form(page).getByRole('textbox')).toHaveValue('核对过运行记录');
    // Whether the double tap saved once is decided at the end of the test, where exactly one
    // handling may exist.
    await save.dblclick();
    await expect(page.getByText('提交成功')).toBeVisible();
    await expect(row).toContainText('已处理');

    await row.tap();
    await page.getByLabel('处理记录').tap();
    const record = page.locator('app-handling-records article');
    await expect(record).toContainText(`异常类型：${cause}`);
    await expect(record).toContainText('描述：核对过运行记录');
    await expect(record.getByLabel('查看图片')).toHaveCount(1);
    // The list must have exactly one entry. An address starting with http shows that the photo was
    // uploaded rather than stored as image data in the record.
    expect(await handlings(backend, [event.id])).toMatchObject([{ imgUrls: expect.stringMatching(/^http/) }]);
  });
}

/**
 * Some kinds are listed on two screens, and both have to show a new event.
 */
const eventLists = [
  { kind: 'fire', screens: ['fire-list', 'fire-engine'] },
  { kind: 'early', screens: ['vesa-event', 'earl-stage'] },
  { kind: 'electrical', screens: ['electrical-alarm-event'] },
  { kind: 'eye', screens: ['fireeye-event'] },
  { kind: 'smoke', screens: ['smoke-event'] },
  { kind: 'acousto', screens: ['acousto-event'] },
  { kind: 'water-gauge', screens: ['alarm-event'] },
  { kind: 'immersion', screens: ['immersion-event'] },
  { kind: 'hydrant', screens: ['fire-hydrant-event'] },
] as const;

// `openedAt` falls back to `raisedAt`, so the clock moves only in the first case: from 23:58 on 30
// June to 00:02 on 1 July, which crosses a day and a month. The other two change the time zone of
// the phone instead.
for (const { name, raisedAt, openedAt = raisedAt, timezoneId } of [
  { name: 'from before midnight on the first of the month', raisedAt: '2026-06-30 23:58', openedAt: '2026-07-01 00:02' },
  { name: "although the phone's date is behind", raisedAt: '2026-07-01 05:00', timezoneId: 'Pacific/Honolulu' },
  { name: "although the phone's date is ahead", raisedAt: '2026-06-30 20:00', timezoneId: 'Pacific/Kiritimati' },
]) {
  test.describe(() => {
    // Inside a group of its own, the time zone applies only to this case and not to the rest of
    // the tests.
    test.use({ timezoneId });

    test(`all lists show the newest events ${name}`, async ({ page, backend, signIn }) => {
      // The backend's clock has to be set before the events are raised, as they take their
      // creation time from it.
      await backend.reset(raisedAt);
      for (const { kind } of eventLists) await backend.raise(kind);
      await backend.setClock(openedAt);
      await signIn(page);
      // Accepts a line break or other white space between date and time, since the screens may lay
      // them out differently.
      const newest = new RegExp(raisedAt.replace(' ', '\\s'));
      for (const screen of [...eventLists.flatMap(({ screens }) => screens), 'tabs/tab4']) {
        await page.goto(`/${screen}`);
        // The lists show rows and the message center shows categories, so either may hold the
        // time. The second argument names the screen when the check fails.
        await expect(rows(page).or(page.locator('.category')).filter({ hasText: newest }).first(), screen).toBeVisible();
      }
    });
  });
}

test('an event of an electrical-fire monitor is handled with a photo, and is then read-only', async ({
  page,
  backend,
  signIn,
}) => {
  await signIn(page);
  const event = await backend.raise('electrical');
  await page.goto('/tabs/tab4');
  await expect(page.locator('app-message-center .ui-swipe', { hasText: '电气火灾通知' })).toBeVisible();
  await page.goto('/electrical-fire');
  await page.getByText('告警事件').tap();
  // The list may hold other events of the same monitor, so the creation time picks out the raised
  // one.
  const row = rows(page).filter({ hasText: event.createTime }).first();
  await expect(row).toContainText('漏电流');
  await expect(row).toContainText('未处理');

  await row.tap();
  // An earlier page of the same kind may still be in the document, and the newest one comes last.
  const screen = page.locator('app-event-hand').last();
  const save = screen.getByText('提交');
  await save.tap();
  await expect(page.getByText('请输入检查描述')).toBeVisible();
  await screen.getByRole('textbox').fill('更换老化线路');
  await takePhoto(page);
  // This reply has no message, so the app has to show a text of its own.
  await backend.fail({ path: 'modifyElectricalFireEvent', reply: { status: 500 }, times: 1 });
  await save.tap();
  await expect(page.getByText('修改失败')).toBeVisible();
  await save.dblclick();
  await expect(page.getByText('修改成功')).toBeVisible();
  await expect(row).toContainText('已处理');

  await row.tap();
  const handled = page.locator('app-event-hand').last();
  await expect(handled.getByRole('textbox')).toHaveValue('更换老化线路');
  await expect(handled.getByLabel('查看图片')).toHaveCount(1);
  await expect(handled.getByText('提交')).toHaveCount(0);
  // Two entries here would mean that the double tap had saved twice.
  expect(await handlings(backend, [event.id])).toHaveLength(1);
});

test('an electrical-fire event that a colleague has handled meanwhile shows his handling', async ({ page, backend, signIn }) => {
  await signIn(page);
  const { id, createTime } = await backend.raise('electrical');
  await page.goto(`/electric-event-hand?id=${id}`);
  const text = page.getByRole('textbox');
  await text.fill('更换老化线路');
  // The event changes only after the form has been opened and filled in, so the app can't learn of
  // it before submitting.
  await backend.change('sensorEvents', { id }, { eventHandleTime: createTime });
  await page.getByText('提交').tap();
  await expect(page.getByText('该事件已被处理')).toBeVisible();
  await expect(text).not.toBeEditable();
  // The user's own text must give way to the stored handling, or he would take it for saved.
  await expect(text).not.toHaveValue('更换老化线路');
});

test('a fire event that is handled without a note is not reported as saved after a connection error', async ({
  page,
  backend,
  signIn,
}) => {
  await signIn(page);
  const { id } = await backend.raise('fire');
  const supervisory = 2;
  await page.goto(`/fire-event?item=${JSON.stringify({ id, eventType: supervisory })}`);
  // The request is cut off before it reaches the backend, so nothing is saved at the first
  // attempt. The app must not conclude success from an event that has no note to compare.
  await page.route(/updateFireEventHandleStatus/, (route) => route.abort(), { times: 1 });
  const submit = page.getByText('提交');
  await submit.tap();
  await expect(page.getByText('连接错误，请稍后重试')).toBeVisible();
  await submit.tap();
  await expect(submit).toHaveCount(0);
  // One entry proves that the second attempt really saved, and that the first had not.
  expect(await handlings(backend, [id])).toHaveLength(1);
  expect(await backend.records('sensorEvents', { id })).toMatchObject([{ monitorType: 1 }]);
});

test('a handling is saved only once although the response got lost and the app was closed', async ({
  page,
  context,
  backend,
  signIn,
}) => {
  await signIn(page);
  const { id } = await backend.raise('smoke');
  await page.goto('/smoke-event');
  // The list has to be loaded before the next line makes its request fail, or there would be no
  // row to tap.
  await expect(rows(page).first()).toBeVisible();
  await backend.fail({ path: 'findSmokeEventList', reply: { status: 500, msg: '系统维护中' }, times: 2 });
  await rows(page).first().tap();
  const save = page.locator('app-event-handling').getByRole('button', { name: '确定' });
  await fillIn(page, '厨房油烟', '核对过运行记录');
  await takePhoto(page);
  await save.tap();
  await expect(page.locator('ion-toast', { hasText: '系统维护中' })).toBeVisible();

  await loseReply(page, 'saveSmokeEventHandle', 4000);
  await save.tap();
  await expect(page.getByText('连接错误，请稍后重试')).toBeVisible();
  // Kept so that the new page can open the very same form after the app has been closed.
  const address = page.url();
  await endApp(page);

  // A page of the same browser context shares its storage, so it acts like the app being started
  // again.
  const reopened = await context.newPage();
  await reopened.goto(address);
  const text = form(reopened).getByRole('textbox');
  const saveAgain = reopened.locator('app-event-handling').getByRole('button', { name: '确定' });
  await expect(text).toHaveValue('核对过运行记录');
  // A changed text is no longer the submission whose response got lost, so the app has to ask
  // before it saves a second handling.
  await text.fill('核对过全部记录');
  await saveAgain.tap();
  await expect(reopened.getByText('上次提交已经成功。仍要再次提交吗？')).toBeVisible();
  await reopened.getByRole('button', { name: '取消' }).tap();
  // With the original text the form equals the lost submission again. The app then finishes
  // without asking and without saving twice.
  await text.fill('核对过运行记录');
  await saveAgain.tap();
  // After saving, the app returns to the page before the form.
  await expect(reopened).not.toHaveURL(address);
  expect(await handlings(backend, [id])).toHaveLength(1);
});

test('after a connection error, a handling is not mistaken for an earlier one with the same text', async ({
  page,
  backend,
  signIn,
}) => {
  await signIn(page);
  const events = [await backend.raise('smoke'), await backend.raise('smoke')];
  // Selects the first two rows, which have to be the two events raised above for the final count
  // to hold.
  const openForm = async () => {
    await list(page).getByText('批量处理').tap();
    for (const index of [0, 1]) await rows(page).nth(index).tap();
    await list(page).getByRole('button', { name: '确定' }).tap();
  };
  const batch = page.locator('app-exception-handling-page');
  const save = async () => {
    // The causes have to be loaded before one can be chosen.
    await expect(batch.locator('ion-select-option')).toHaveCount(4);
    await fillIn(page, '厨房油烟', '逐一核对');
    await batch.getByRole('button', { name: '确定' }).tap();
  };
  await page.goto('/smoke-event');
  await openForm();
  await save();
  await expect(batch).toHaveCount(0);
  await openForm();
  // Both events are already handled by now, so the app asks for confirmation before the form opens
  // again.
  await page.locator('ion-alert').getByRole('button', { name: '确定' }).tap();
  // From here on no save reaches the backend. The earlier handlings have the same text, and the
  // app must not take them for the result of this attempt.
  await page.route(/saveSmokeEventHandle/, (route) => route.abort());
  await save();
  await expect(page.getByText('连接错误，请稍后重试')).toBeVisible();
  const ids = events.map(({ id }) => id);
  // Two events with one handling each, all from the first round.
  expect(await handlings(backend, ids)).toHaveLength(2);
});

test('twenty events are handled together, including some that were handled before', async ({ page, backend, signIn }) => {
  await signIn(page);
  const { id, projectId, faultEventType, createTime } = await backend.raise('water-gauge');
  const handled = { faultEventType, createTime, eventHandleTime: createTime };
  // Makes the existing events alike and handled. The raised event is reset afterwards, because
  // this change covers it too.
  await backend.change('sensorEvents', { family: 'water-gauge', projectId }, handled);
  await backend.change('sensorEvents', { id }, { eventHandleTime: '' });
  await page.goto('/alarm-event');
  await list(page).getByText('批量处理').tap();
  for (let index = 0; index < 20; index++) await rows(page).nth(index).tap();

  // The search changes the visible rows, but all selected events stay selected.
  await page.setViewportSize({ width: 375, height: 480 });
  await list(page).getByRole('searchbox').fill('水压');
  await page.waitForResponse(/findWaterDeviceEventList/);
  await expect(rows(page).first()).toBeInViewport({ ratio: 1 });
  const ticked = list(page).getByRole('checkbox', { checked: true });
  // The shortened list shows 15 rows, all ticked, although 20 events are selected.
  await expect(ticked).toHaveCount(15);

  await list(page).getByRole('button', { name: '确定' }).tap();
  await page.locator('ion-alert').getByRole('button', { name: '确定' }).tap();
  const batch = page.locator('app-exception-handling-page');
  // The form must count the 20 selected events and not the 15 that were visible.
  await expect(batch.locator('.ui-row').first()).toHaveText('已选择事件20');
  await fillIn(page, '误报', '逐一核对');
  await batch.getByRole('button', { name: '确定' }).tap();
  await expect(page.getByText('提交成功')).toBeVisible();
  await expect(list(page).getByText('批量处理')).toBeVisible();
  await expect(rows(page).getByText('已处理')).toHaveCount(15);
  const saved = await backend.records<Handling>('handlings', { description: '逐一核对' });
  // The set drops repeated IDs, so 20 means that twenty different events were handled.
  expect(new Set(saved.map(({ eventId }) => eventId)).size).toBe(20);
});
