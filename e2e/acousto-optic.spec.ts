/*
 * Tests the screens for acousto-optic alarms: silencing, unbinding, binding, editing and repeating
 * failed requests. The tests act through the visible screen and use the backend fixture to raise
 * alarms, make requests fail and read stored records. Earlier screens can stay in the page behind
 * the current one, so most lookups go through `shown` or `cards` with the name of a screen.
 * Figures are read before an action and compared afterwards, which makes the order of steps within
 * a test essential.
 */
import type { Page } from '@playwright/test';
import { chooseInAlert } from './support/alert';
import { shown } from './support/screen';
import { expect, test } from './support/test';

const cards = (page: Page, screen: string) => shown(page, screen).locator('app-device-card');
const confirm = (page: Page) => page.locator('ion-alert').getByRole('button', { name: '确定' }).tap();

/**
 * Finds the select by the button inside it that carries the label, then picks the option in the
 * alert that opens.
 */
async function choose(page: Page, label: string, option: string) {
  await page
    .locator('ion-select')
    .filter({ has: page.getByRole('button', { name: label }) })
    .tap();
  await chooseInAlert(page, option);
}

/** Returns the number of selected alarms, including those that the list does not show. */
async function countSelected(page: Page) {
  // The first number in this text is added to the ticked boxes: 20 ticked boxes and a text with 35
  // give 55. A text without digits gives NaN, which equals no expected count, so polling goes on.
  const beyond = await page.getByText('项已勾选，当前未显示').textContent();
  return (await page.getByRole('checkbox', { checked: true }).count()) + Number(beyond?.match(/\d+/)?.[0]);
}

async function chooseMore(page: Page, choice: string) {
  await shown(page, 'app-acousto-device').getByLabel('更多').tap();
  await page.getByRole('button', { name: choice, exact: true }).tap();
}

test('a fire starts alarms, which are silenced one by one and together', async ({ page, backend, signIn }) => {
  await signIn(page);
  await page.goto('/acousto-device');
  const list = shown(page, 'app-acousto-device');
  const started = list.getByRole('button', { name: '报警启动数' });
  // Matches the switches that are on at the moment of use. Once an alarm is silenced, `first()`
  // means the next one.
  const sirens = list.getByRole('switch', { checked: true });
  await started.tap();
  // The figure has no digit until the data has arrived, and reading it earlier would make `before`
  // NaN.
  await expect(started.locator('strong')).toHaveText(/\d/);
  const before = Number(await started.locator('strong').textContent());
  const sensors = await backend.records<{ id: number; projectId: number }>('sensors', { family: 'acousto', bound: true });
  const orders: string[] = [];
  // Collects the switching requests, so that the test can prove how many were sent.
  page.on('request', (request) => request.url().includes('updateLinkageDevice') && orders.push(request.postData() ?? ''));

  // Makes sure that more than one alarm is sounding.
  const { projectId } = await backend.raise('acousto');
  await backend.raise('fire', 0);
  await expect(started.locator('strong')).not.toHaveText(`${before}`);
  await expect(sirens.first()).toBeVisible();

  // The switch stays on if the request is rejected or gets no response.
  await backend.fail({ path: 'updateLinkageDevice', reply: { status: 500, msg: '' }, times: 1 });
  await sirens.first().tap();
  await expect(page.getByText('操作失败!')).toBeVisible();
  // Waits for the message to go before the next failure is provoked, so that the two can't be
  // confused.
  await expect(page.getByText('操作失败!')).toBeHidden();
  // The first failure was a reply with an error status in its body; this one is an HTTP error and
  // leads to another message.
  await backend.fail({ path: 'updateLinkageDevice', status: 502, times: 1 });
  await sirens.first().tap();
  await expect(page.getByText('连接错误，请稍后重试')).toBeVisible();
  await expect(sirens.first()).toBeEnabled();
  // Two taps, two requests: a failed order is not repeated automatically.
  expect(orders).toHaveLength(2);

  const name = await cards(page, 'app-acousto-device').first().locator('small').textContent();
  // The delay keeps the request running while the second tap of the double tap arrives.
  await backend.fail({ path: 'updateLinkageDevice', delay: 300, times: 1 });
  await sirens.first().dblclick();
  const done = page.getByText('操作成功!');
  // Waits until the toast is gone, because a second toast with the same text would not be shown.
  const isDone = async () => {
    await expect(done).toBeVisible();
    await expect(done).toBeHidden();
  };
  await isDone();
  await expect(list.getByText(name!)).toHaveCount(0);
  // Two failed orders and one successful one. The second tap must not have sent a fourth.
  expect(orders).toHaveLength(3);

  // The alarm silenced above is gone from the list, so another one is raised for the batch.
  await backend.raise('acousto');
  await expect(sirens.first()).toBeVisible();
  await list.getByLabel('批量消音').tap();
  const batch = shown(page, 'app-acousto-batchs');
  await expect(cards(page, 'app-acousto-batchs').first()).toBeVisible();
  // Nothing is selected yet, so the screen must ask for a selection and not for a confirmation.
  await batch.getByRole('button', { name: '确 定' }).tap();
  await expect(page.getByText('请先选择所需消音项!')).toBeVisible();
  const count = sensors.filter((sensor) => sensor.projectId === projectId).length;
  // The list loads a part of the alarms. With 30 alarms and 20 listed, ten are out of view, so the
  // loop further down raises eleven: they can't all be among the hidden ten.
  const listed = await cards(page, 'app-acousto-batchs').count();
  expect(listed).toBeLessThan(count);
  await batch.getByText('全选').tap();
  // Selecting all must include the alarms that are not loaded, hence the comparison with the
  // backend's count.
  await expect.poll(() => countSelected(page)).toBe(count);
  await batch.getByRole('button', { name: '确 定' }).tap();
  await confirm(page);
  await isDone();
  await expect(batch.getByRole('switch', { checked: true })).toHaveCount(0);
  // The selection survives the silencing, so this tap finds selected alarms of which none is
  // sounding.
  await batch.getByRole('button', { name: '确 定' }).tap();
  await expect(page.getByText('所选项已全部为消音状态!')).toBeVisible();
  // Raises so many alarms that the loaded part of the list contains at least one of them.
  for (let raised = 0; raised <= count - listed; raised++) await backend.raise('acousto');
  await expect(batch.getByRole('switch', { checked: true }).first()).toBeVisible();
  await batch.getByRole('button', { name: '确 定' }).tap();
  await confirm(page);
  await isDone();
  await batch.getByLabel('返回').tap();
  // Alarms beyond the loaded rows were silenced too, otherwise the figure would stay above zero.
  await expect(started.locator('strong')).toHaveText('0');
});

test('alarms can be silenced although one of the selected ones was unbound', async ({ page, backend, signIn }) => {
  await signIn(page);
  await page.goto('/acousto-batchs');
  const rows = cards(page, 'app-acousto-batchs');
  await expect(rows.first()).toBeVisible();
  const count = await rows.count();
  await page.getByText('全选').tap();
  const alarms = await backend.records<{ id: number }>('sensors', { family: 'acousto', bound: true, projectId: 11 });
  // Waits until the selection is complete, because the alarm must be part of it when it is unbound
  // below.
  await expect.poll(() => countSelected(page)).toBe(alarms.length);
  const [gone] = alarms;
  // Changed directly in the backend, so the page still holds the id of an alarm that is no longer
  // bound.
  await backend.change('sensors', { id: gone.id }, { bound: false });
  // Raises as many alarms as there are loaded rows, to give the batch something to silence.
  for (let raised = 0; raised < count; raised++) await backend.raise('acousto');
  await page.getByRole('button', { name: '确 定' }).tap();
  await confirm(page);
  await expect(page.getByText('操作成功!')).toBeVisible();
  // The next alarm takes the place of the unbound one.
  await expect.poll(() => countSelected(page)).toBe(alarms.length - 1);
});

test('an alarm is unbound, bound again with other links, and changed', async ({ page, backend, signIn }) => {
  test.slow();
  await signIn(page);
  await page.goto('/acousto-device');
  const list = shown(page, 'app-acousto-device');
  const total = list.getByRole('button', { name: '总设备' }).locator('strong');
  // Waits for a figure above zero, since one alarm is about to be unbound.
  await expect(total).toHaveText(/^[1-9]/);
  const before = Number(await total.textContent());

  await chooseMore(page, '解绑');
  await cards(page, 'app-acousto-unbind').first().tap();
  await shown(page, 'app-acousto-unbind').getByRole('button', { name: '确 定' }).tap();
  await confirm(page);
  // The total falls without a reload by the test, so the list has to refresh after the return.
  await expect(total).toHaveText(`${before - 1}`);

  await chooseMore(page, '绑定');
  const form = shown(page, 'app-acousto-add');
  const submit = form.getByRole('button', { name: '提交' });
  await form.getByText('请选择巡查点ID').tap();
  await page.getByRole('radio').first().tap();
  await form.getByText('请选择设备ID').tap();
  await page.getByRole('radio').first().tap();
  // The prefix must be in lower case: `SGBJ77` is refused with a message, and the form stays open
  // for the correction to `sgbj77`.
  await form.getByRole('textbox', { name: '传感器ID' }).fill('SGBJ77');
  await choose(page, '通道号', 'DO-3');
  await submit.tap();
  await expect(page.getByText('格式为“sgbj”开头')).toBeVisible();
  await form.getByRole('textbox', { name: '传感器ID' }).fill('sgbj77');

  // Selected devices stay selected when another device type is chosen.
  await form.getByRole('button', { name: '关联' }).tap();
  const picker = page.locator('app-acousto-linkage');
  await choose(page, '设备类型', '水压');
  await picker.locator('.fold').first().tap();
  await picker.locator('.choice').first().tap();
  await choose(page, '设备类型', '智能烟感');
  await picker.locator('.fold').first().tap();
  await picker.locator('.choice').first().tap();
  await picker.getByRole('button', { name: '确定' }).tap();
  // Both device types are kept, and they are listed in another order than they were chosen: the
  // smoke detector comes first.
  await expect(form.locator('app-device-card h2')).toHaveText([/智能烟感/, /水压/]);
  // A double tap must bind one alarm. A second binding would raise the total above `before`.
  await submit.dblclick();
  await expect(total).toHaveText(`${before}`);

  await list.getByLabel('搜索类型').tap();
  await page.getByRole('button', { name: '传感器ID' }).tap();
  await list.getByPlaceholder('请输入传感器ID').fill('sgbj77');
  // The search by sensor number also proves that the alarm was stored with the corrected value.
  await expect(cards(page, 'app-acousto-device')).toHaveCount(1);
  await cards(page, 'app-acousto-device').tap();
  const details = shown(page, 'app-acousto-details');
  await expect(details.locator('ion-content app-device-card')).toHaveCount(2);
  await details.getByText('编辑').tap();
  const editing = shown(page, 'app-acousto-editt');
  // Removes one of the two links and changes the number in the same submission, so one save has to
  // handle both.
  await editing.getByLabel(/^移除/).first().tap();
  await editing.getByRole('textbox', { name: '传感器ID' }).fill('sgbj78');
  await editing.getByRole('button', { name: '提交' }).tap();
  await expect(details.getByText('sgbj78')).toBeVisible();
  await expect(details.locator('ion-content app-device-card')).toHaveCount(1);
  const [{ id }] = await backend.records<{ id: number }>('sensors', { sensorNo: 'sgbj78', bound: true });
  // Reads the stored links, because the screen alone could hide a link that still exists.
  expect(await backend.records('links', { alarmId: id })).toHaveLength(1);
});

test('a tap repeats a failed request and those for the figures and charts around it', async ({
  page,
  context,
  backend,
  signIn,
}) => {
  // With a live connection, the screen would reload by itself.
  await backend.cut({ refusals: 1000 });
  await signIn(page);
  // Aborts matching requests in the browser, so the app sees a lost connection and not a reply
  // from the backend.
  const lose = () => context.route(/linkage|fireEye/, (route) => route.abort());
  const again = (screen: string) => shown(page, screen).getByRole('button', { name: '连接错误，请稍后重试' });

  for (const [address, screen] of [
    ['/acousto-device', 'app-acousto-device'],
    ['/eye-list', 'app-eye-list'],
  ]) {
    // Needed in each pass, because `unrouteAll` lifted the block in the previous one.
    await lose();
    await page.goto(address);
    const count = shown(page, screen).locator('.ui-counters strong').first();
    await expect(again(screen)).toBeVisible();
    // A dash stands for an unknown figure; a zero would look like a real count.
    await expect(count).toHaveText('-');
    // The block is lifted before the tap, so that the repeated requests can succeed.
    await context.unrouteAll();
    await again(screen).tap();
    await expect(count).toHaveText(/[1-9]/);
  }

  await lose();
  await page.goto('/acousto-event');
  await page.getByText('原因', { exact: true }).tap();
  // Three parts of the screen failed and offer a retry. Tapping the second one is enough to bring
  // back the total.
  await expect(again('app-acousto-event')).toHaveCount(3);
  await expect(page.getByText('异常处理总数')).toHaveCount(0);
  await context.unrouteAll();
  await again('app-acousto-event').nth(1).tap();
  await expect(page.getByText('异常处理总数')).toBeVisible();
});
