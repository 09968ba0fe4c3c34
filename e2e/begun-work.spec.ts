/*
 * Checks that unfinished input in a form isn't lost. The table `forms` says how to reach and fill
 * each form, and two loops turn it into tests: one interrupts the form with tags and a
 * notification and then goes back to it, the other closes the app and changes users. Both open the
 * form through a link in a news article, fill it in, take a snapshot with `written` and compare
 * later snapshots with that. The second loop covers just the forms marked `isKept`, whose drafts
 * have to outlive the page.
 */
import type { Page } from '@playwright/test';
import type { Message } from '../backend/site/messages';
import type { FamilyName } from '../backend/site/monitoring/families';
import { answerLeaving, chooseInAlert, leavingQuestion } from './support/alert';
import type { BackendControl } from './support/backend';
import { reportFault } from './support/check-sheet';
import { download } from './support/download';
import { handlingForm } from './support/handling';
import { holdTag, standInPhone, standInPush, withCamera } from './support/phone';
import { shown } from './support/screen';
import { endSession } from './support/session';
import { endApp, keptForms, watchForm } from './support/stores';
import { expect, test } from './support/test';

// Applies to the whole file, because `fill` takes a photo in each form that shows a camera button.
test.use({ launchOptions: withCamera() });

const projectId = 11;
/** A work order in progress, with an unchecked check point. */
const taskId = 7009;
/**
 * The first loop also reads the check point with the next id, so both must exist in the backend's
 * data.
 */
const checkPointId = 20079;

interface Row {
  id: number;
  qrNo: string;
}

/**
 * If `shows` matches several elements, `written` returns one entry for each, and the last one
 * counts as the screen on top.
 */
interface Form {
  /** Selectors of the screen and of a dialog on top of it. */
  shows: string;
  /**
   * A function is used where the address depends on backend records. `open` calls it once per test
   * and returns the result, so that a later visit leads to the same record.
   */
  address: string | ((backend: BackendControl) => Promise<string>);
  /** Fills in the fields that are neither text fields nor photos. */
  fill?: (page: Page) => Promise<unknown>;
  /**
   * Makes `fill` stop after the form's own step, without looking for text fields or a camera
   * button.
   */
  hasNoTexts?: boolean;
  /** Whether the draft is still there after a restart or another login. */
  isKept?: boolean;
}

/**
 * The JSON contains quotes and may contain `&`, which would cut the query short without encoding.
 */
const withItem = (path: string, item: object) => `${path}?item=${encodeURIComponent(JSON.stringify(item))}`;
/**
 * Takes the first order of the project with this status. For an order with id 5,
 * `ofOrder('repair', 2)` gives `/repair?ids=5&type=0`.
 */
const ofOrder = (path: string, workOrderStatus: number) => async (backend: BackendControl) => {
  const [order] = await backend.records<Row>('repairOrders', { projectId, workOrderStatus });
  return `/${path}?ids=${order.id}&type=0`;
};
const ofDevice = (path: string, family: FamilyName) => async (backend: BackendControl) => {
  const [{ deviceId }] = await backend.records<{ deviceId: number }>('sensors', { family, projectId, bound: true });
  return `/${path}/${deviceId}`;
};
const chooseCause = async (page: Page) => {
  await handlingForm(page).locator('ion-select').tap();
  await chooseInAlert(page);
};

/**
 * The keys become test titles, and `open` also searches them for 'without a network', so renaming
 * that entry changes its preparation. The position of an entry decides which way back its first
 * test uses.
 */
const forms: Record<string, Form> = {
  'check sheet': { shows: 'app-inspect', address: `/inspect/${taskId}/${checkPointId}`, fill: reportFault, isKept: true },
  'check sheet without a network': {
    shows: 'app-inspect',
    address: `/offline-inspect/${taskId}/${checkPointId}`,
    fill: reportFault,
    isKept: true,
  },
  'registration with an open device': {
    shows: 'app-point-register, app-add-device',
    address: async (backend) => {
      const [{ id, qrNo }] = await backend.records<Row>('labels', { projectId });
      return `/point-register?id=${id}&qrNo=${qrNo}`;
    },
    fill: async (page) => {
      const add = page.locator('ion-footer').getByText('添加设备');
      // A double tap opens only one dialog.
      await add.evaluate((button: HTMLElement) => {
        // Both clicks happen in one call inside the page, with no pause in which a first dialog
        // could cover the button.
        button.click();
        button.click();
      });
      await page.getByPlaceholder('请输入或选择设备名称').tap();
      // Closes the list of device types, which would otherwise open each time that the field gets the focus.
      await page.locator('app-device-list').getByLabel('返回').tap();
    },
    isKept: true,
  },
  'fault report': {
    shows: 'app-add-fault',
    address: async (backend) => {
      const [point] = await backend.records<Row>('checkPoints', { id: checkPointId });
      return `/add-fault?id=${point.id}&params=${encodeURIComponent(JSON.stringify(point))}`;
    },
    fill: (page) => page.locator('app-device-fault').first().getByRole('checkbox').tap(),
    isKept: true,
  },
  repair: { shows: 'app-repair', address: ofOrder('repair', 2), isKept: true },
  'duty record': { shows: 'app-add-record', address: '/add-record', isKept: true },
  'daily report': { shows: 'app-fire-daily', address: '/fire-daily', isKept: true },
  'new task': { shows: 'app-add-task', address: '/publish-task', isKept: true },
  'changed task': {
    shows: 'app-edit-task',
    address: async (backend) => {
      const [{ id }] = await backend.records<Row>('tasks', { taskName: '购物中心每周防火巡查', typeTask: 0 });
      return `/edit-task?id=${id}`;
    },
    isKept: true,
  },
  'handling of an event': {
    shows: 'app-event-handling',
    // Each call raises a new event, so the draft test has to reuse the returned address instead of
    // calling this again.
    address: async (backend) => `/smoke-handling;id=${(await backend.raise('smoke')).id};faultEventType=1`,
    fill: chooseCause,
    isKept: true,
  },
  'handling of several': {
    shows: 'app-exception-handling-page',
    address: '/exception-handling;deviceType=11;selected=1,2;eventTypeDesc=烟雾;faultEventType=1',
    fill: chooseCause,
    isKept: true,
  },
  'electrical event': {
    shows: 'app-event-hand',
    address: async (backend) => `/electric-event-hand?id=${(await backend.raise('electrical')).id}&handleStatus=0`,
    isKept: true,
  },
  'fire event': { shows: 'app-fire-event', address: withItem('/fire-event', { id: 1, eventType: 2 }), isKept: true },
  'new gauge': {
    shows: 'app-monitored-binding',
    address: '/add-watergage',
    fill: async (page) => {
      for (const row of ['巡查点名称', '设备名称', '设备ID']) {
        await page.getByRole('button', { name: row }).tap();
        await page.getByRole('radio').first().tap();
      }
    },
    isKept: true,
  },
  'new immersion sensor': { shows: 'app-monitored-binding', address: '/add-immersion' },
  'new smoke detector': { shows: 'app-monitored-binding', address: '/add-smoke' },
  'new hydrant': { shows: 'app-fire-hydran-add', address: '/fire-hydran-add' },
  'new electrical monitor': { shows: 'app-bind-device', address: '/electric-bind-device' },
  'new siren': { shows: 'app-acousto-add', address: '/acousto-add' },
  'new camera': { shows: 'app-fireeye-device-add', address: '/fireeye-device-add' },
  'changed gauge': { shows: 'app-monitored-editing', address: ofDevice('edit-watergage', 'water-gauge') },
  'changed immersion sensor': { shows: 'app-monitored-editing', address: ofDevice('edit-immersion', 'immersion') },
  'changed smoke detector': { shows: 'app-monitored-editing', address: ofDevice('edit-smoke', 'smoke') },
  'changed hydrant': { shows: 'app-monitored-editing', address: ofDevice('edit-fire-hydran', 'hydrant') },
  'changed electrical monitor': { shows: 'app-monitored-editing', address: ofDevice('edit-device-detail', 'electrical') },
  'changed siren': {
    shows: 'app-acousto-editt',
    address: async (backend) => {
      const [{ id }] = await backend.records<Row>('sensors', { projectId, family: 'acousto', bound: true });
      return withItem('/acousto-editt', { id });
    },
    isKept: true,
  },
  appointment: { shows: 'app-appoint', address: ofOrder('appoint', 1) },
  acceptance: { shows: 'app-pass', address: ofOrder('pass', 3) },
  'rejected repair': { shows: 'app-reject', address: ofOrder('reject', 3) },
  'reason against a repair': {
    shows: 'app-textarea-popver',
    address: async (backend) => {
      const [{ id }] = await backend.records<Row>('repairOrders', { projectId, workOrderStatus: 1 });
      return `/orders-details?id=${id}`;
    },
    // The address opens just the order. This tap opens the dialog that `shows` selects.
    fill: (page) => page.getByText('不予处理').tap(),
  },
  'rejected task': { shows: 'app-reject-job', address: `/reject-job/${taskId}`, isKept: true },
  feedback: { shows: 'app-feedback', address: '/feedback' },
  profile: { shows: 'app-modify-user', address: '/modify-user?id=501&loginName=manager' },
  'new phone number': { shows: 'app-change-phone', address: '/change-phone' },
  'new password': { shows: 'app-modify-password', address: '/modify-password' },
  'limits of the stars': {
    shows: 'app-level-sett',
    address: '/level-sett',
    // Enters nothing, but waits for the loaded limits, since values arriving after the typing
    // could replace it.
    fill: (page) => expect(page.getByLabel('5星上限')).not.toHaveValue(''),
  },
  'quality of photos': {
    shows: 'app-clarity',
    address: '/clarity',
    fill: (page) => page.getByRole('radio').last().tap(),
    hasNoTexts: true,
  },
  'passing pictures': {
    shows: 'app-app-carousel',
    address: '/app-carousel',
    fill: (page) => page.getByLabel('删除图片').first().tap(),
    hasNoTexts: true,
  },
  'modules of the home page': {
    shows: 'app-drag-app',
    address: '/drag-app',
    fill: async (page) => {
      const modules = page.locator('app-drag').getByLabel(/^删除/);
      const count = await modules.count();
      await modules.first().tap();
      // Waits until the module is gone, so that the snapshot taken next contains the change.
      await expect(modules).toHaveCount(count - 1);
    },
    hasNoTexts: true,
  },
};

/** A text that all fields accept, including those for numbers. */
const word = '73';

/** Texts, selections and photos of a form. */
const written = (page: Page, { shows }: Form) =>
  page.locator(shows).evaluateAll((screens) =>
    screens.map((screen) => ({
      texts: [...screen.querySelectorAll<HTMLInputElement>('input, textarea')].map(({ value }) => value).join('|'),
      chosen: [...screen.querySelectorAll('[aria-checked]')].map((box) => box.getAttribute('aria-checked')).join(),
      photos: [...screen.querySelectorAll<HTMLImageElement>('app-photo img')].map(({ src }) => src.length).join(),
      modules: screen.querySelector('app-drag')?.textContent,
    })),
  );

/**
 * The form's own step comes first, because it may open the dialog whose fields are filled in here.
 * Texts follow, then one photo if there is a camera button.
 */
async function fill(page: Page, form: Form) {
  // A locator is evaluated anew at each use. If the step below opens a dialog that `shows` also
  // matches, this means the dialog from then on.
  const screen = page.locator(form.shows).last();
  await form.fill?.(page);
  if (form.hasNoTexts) return;
  const fields = screen.locator('input:enabled:not([readonly]), textarea:enabled:not([readonly])').filter({ visible: true });
  // `all()` doesn't wait for elements, so without this line a form that is still loading could
  // yield an empty list and stay blank.
  await expect(fields.first()).toBeVisible();
  for (const field of await fields.all()) await field.fill(word);
  // Leaving the last field triggers its change and blur events before the snapshot is taken.
  await fields.last().blur();
  const camera = screen.getByLabel('拍照').filter({ visible: true });
  if (!(await camera.count())) return;
  await camera.first().tap();
  const choice = page.locator('ion-action-sheet').getByText('拍照');
  // The button leads either to a choice of sources or straight to the camera. Waiting for
  // whichever comes first makes the following check of the choice reliable.
  await choice.or(page.locator('app-camera-view')).waitFor();
  if (await choice.isVisible()) await choice.tap();
  await page.locator('app-camera-view').getByLabel('拍照').tap();
  // The photo must be in the form before the snapshot, or a later comparison would see it as a
  // change.
  await expect(screen.getByLabel('查看图片').last()).toBeVisible();
}

/** Simulates NFC, push notifications and a back button. Must be called before the app is opened. */
async function standInAll(page: Page) {
  await standInPhone(page);
  await page.addInitScript(() => {
    Object.assign(window, { Ionic: { config: { hardwareBackButton: true, animated: false } } });
    localStorage.setItem('isNfcCheck', '1');
  });
  return standInPush(page);
}

/**
 * Button on the screen, hardware button and browser history. Screens further down can stay in the
 * document with their own buttons, hence the last visible one.
 */
const waysBack: ((page: Page) => Promise<unknown>)[] = [
  (page) => page.getByLabel('返回').filter({ visible: true }).last().tap(),
  (page) => page.evaluate(() => void document.dispatchEvent(new Event('backbutton'))),
  (page) => page.evaluate(() => history.back()),
];

/** Opens a URL through a link in a news article, so that there is a screen below it. */
async function follow(page: Page, backend: BackendControl, address: string) {
  // The address stands in an HTML attribute, so each `&` has to be written as an entity.
  const link = `<a href="${address.replaceAll('&', '&amp;')}">打开</a>`;
  // Article 205 is overwritten each time, so it holds just the latest link.
  await backend.change('infos', { id: 205 }, { content: link });
  await page.goto('/news-detail/205');
  await page.getByText('打开').tap();
}

async function open(page: Page, name: string, { address }: Form, backend: BackendControl, backendUrl: string) {
  const found = typeof address === 'string' ? address : await address(backend);
  // The offline form needs its task on the phone, so the task is downloaded before the link is
  // followed.
  if (name.includes('without a network')) {
    await page.goto('/offline-list');
    await expect(page.getByText('您暂时还没有离线任务')).toBeVisible();
    await download(page, backendUrl, { id: taskId });
  }
  await follow(page, backend, found);
  return found;
}

for (const [index, [name, form]] of Object.entries(forms).entries()) {
  test(`${name}: stays unchanged while tags and notifications open other screens, and going back returns to it`, async ({
    page,
    backend,
    addresses,
    signIn,
  }) => {
    test.slow();
    const [own] = await backend.records<Row>('checkPoints', { id: checkPointId });
    const [neighbour] = await backend.records<Row>('checkPoints', { id: checkPointId + 1 });
    // These messages belong to project 12, while the form belongs to project 11. The check of
    // `projectId` further down shows that reading one doesn't switch the project.
    const messages = await backend.records<Message>('messages', { userId: 501, messageType: 9, projectId: 12 });
    const { createTime } = messages.find(({ recordId }) => recordId)!;
    const openNotice = await standInAll(page);
    // The three ways take turns: entry 0 uses the button, entry 1 the hardware button, entry 2 the
    // history, entry 3 the button again. Inserting an entry shifts the way for those after it.
    const goBack = waysBack[index % waysBack.length];
    await signIn(page);
    await open(page, name, form, backend, addresses.backendUrl);
    // An untouched form closes without a question.
    await expect(shown(page, 'app-news-detail')).toHaveCount(0);
    await goBack(page);
    await page.getByText('打开', { exact: true }).tap();
    await fill(page, form);
    const before = await written(page, form);

    // The form's usual check point comes last, so its information is on the screen when the
    // notification arrives.
    for (const { qrNo } of [neighbour, own]) {
      await holdTag(page, `http://label.example/qrcode/${qrNo}`);
      await expect(shown(page, 'app-point-info')).toContainText(qrNo);
    }
    await openNotice();
    // The message tab would replace the form, so the app opens a separate screen.
    await expect(page).toHaveURL(/\/message-center/);
    await shown(page, 'app-message-center').getByText('烟感通知').tap();
    await shown(page, 'app-message-item').getByText(createTime).first().tap();
    await expect(shown(page, 'app-monitored-events').locator('app-event-row').first()).toBeVisible();

    // The reverse of the order in which the screens were opened.
    for (const below of ['app-message-item', 'app-message-center', 'app-point-info']) {
      await goBack(page);
      await expect(shown(page, below)).toBeVisible();
    }
    // The browser history contains an entry for each check point that the screen has shown.
    for (let address = page.url(); address.includes('/point-info'); address = page.url()) {
      await goBack(page);
      // Waits for the address to change. Otherwise the loop could read the old one again and go
      // back once too often.
      await expect(page).not.toHaveURL(address);
    }
    await expect(page.locator(form.shows).first()).toBeVisible();
    expect(await written(page, form)).toEqual(before);
    expect(await page.evaluate(() => localStorage.getItem('projectId'))).toBe(String(projectId));

    // Cancelling must leave the input as it was, and confirming must close one screen. With the
    // device dialog open, two elements match before and one remains; for a single screen none
    // remains.
    await goBack(page);
    await answerLeaving(page, '取消');
    expect(await written(page, form)).toEqual(before);
    await goBack(page);
    await answerLeaving(page, '确定');
    await expect(page.locator(form.shows)).toHaveCount(before.length - 1);
  });
}

for (const [name, form] of Object.entries(forms).filter(([, { isKept }]) => isKept)) {
  test(`${name}: the draft survives a restart and a logout, and only its user sees it in its project`, async ({
    context,
    page,
    backend,
    addresses,
    signIn,
  }) => {
    test.slow();
    await signIn(page);
    const address = await open(page, name, form, backend, addresses.backendUrl);
    await fill(page, form);
    let before = await written(page, form);
    await endApp(page);

    // Pages of one context share their storage but not their memory, so the draft can come only
    // from storage.
    const reopened = await context.newPage();
    await follow(reopened, backend, address);
    await expect.poll(() => written(reopened, form)).toEqual(before);
    const last = reopened.locator(form.shows).last().locator('input:enabled, textarea:enabled').filter({ visible: true }).last();
    // Changes the restored draft, to show that it is still being saved after being taken up again.
    await last.fill('37');
    before = await written(reopened, form);
    await endApp(reopened);

    const again = await context.newPage();
    const takenUp = await watchForm(again);
    await follow(again, backend, address);
    await expect.poll(() => written(again, form)).toEqual(before);
    await endSession(again, backend, 'manager');
    await expect(again.getByPlaceholder('请输入密码')).toBeVisible();

    // First another user in the same project, then the same user in another project. Neither may
    // see the draft.
    for (const [loginName, project] of [
      ['inspector', projectId],
      ['manager', 12],
    ] as const) {
      await signIn(again, loginName);
      await again.evaluate((id) => localStorage.setItem('projectId', String(id)), project);
      await follow(again, backend, address);
      // Some forms don't open for other users.
      await Promise.race([takenUp(), again.getByText(/未找到该巡查点|任务不存在或已被删除/).waitFor()]);
      // Rules out both the first text and the later one. The word boundaries keep longer numbers
      // such as 1737 from matching, and a form that didn't open gives an empty text, which passes.
      expect((await written(again, form)).map(({ texts }) => texts).join()).not.toMatch(/\b(73|37)\b/);
    }

    await signIn(again);
    await follow(again, backend, address);
    await expect.poll(() => written(again, form)).toEqual(before);
    const isOpen = () => again.locator(form.shows).count();
    // Closes the screens from the top, one per round: an open device dialog first, then the
    // registration below it.
    for (let left = await isOpen(); left; left--) {
      // A tap can get lost while a screen is opening.
      await expect(async () => {
        // A repeated attempt may find the question already open or the screen already closed.
        // Tapping only while the count is unchanged avoids closing a second screen.
        if (await leavingQuestion(again).count()) await answerLeaving(again, '确定');
        else if ((await isOpen()) === left)
          await again.getByLabel('返回').filter({ visible: true }).last().tap({ timeout: 5000 });
        await expect.poll(isOpen, { timeout: 2000 }).toBe(left - 1);
      }).toPass();
    }
    // Confirming that the input may be lost must also delete the stored draft.
    await expect.poll(() => keptForms(again)).toEqual([]);
  });
}
