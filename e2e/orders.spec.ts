import type { Page } from '@playwright/test';
import { chooseInAlert } from './support/alert';
import type { BackendControl } from './support/backend';
import { standInCamera } from './support/label-camera';
import { loseReply } from './support/network';
import { takePhoto } from './support/photo';
import { endApp } from './support/stores';
import { expect, test } from './support/test';

interface Row {
  id: number;
  qrNo: string;
}

/** A form, and the steps that the test performs with it. */
interface Form {
  /** The record that the form shows or changes. */
  record: [table: string, where: object];
  url: (record: Row) => string;
  /** The requests that read and save the record. A form that only adds records has nothing to read. */
  read?: string;
  save: string;
  /** Writes something into the form. */
  write: (page: Page) => Promise<void>;
  submit: string | RegExp;
  /** What a colleague changes in the record while the form is open. */
  theirs: object;
  /** What is stored in the end: the changes of the user and the colleague, and how often the user's were saved. */
  stored: (backend: BackendControl, record: Row) => Promise<unknown>;
  expected: unknown;
}

const projectId = 11;
const json = (value: object) => encodeURIComponent(JSON.stringify(value));

async function pickFirst(page: Page, row: string) {
  await page.getByRole('button', { name: row }).tap();
  await page.getByRole('radio').first().tap();
  await expect(page.locator('app-select-page')).toHaveCount(0);
}

const forms: Record<string, Form> = {
  'duty record': {
    record: ['dutyRecords', { projectId }],
    url: () => '/add-record',
    read: 'findByDutyRecord',
    save: 'dutyRecord/save',
    write: async (page) => {
      await page.getByLabel('隔离', { exact: true }).fill('7');
      await page.getByRole('textbox', { name: '情况描述' }).first().fill('三层装修');
      await takePhoto(page);
    },
    submit: '提交',
    theirs: { otherCount: 3, otherDescription: '主机离线', imageUrls: [] },
    stored: async (backend) => {
      const records = await backend.records<Record<string, string[]>>('dutyRecords', { projectId });
      const { isolateCount, otherCount, imageUrls } = records.at(-1)!;
      return { isolateCount, otherCount, photos: imageUrls.length };
    },
    expected: { isolateCount: 7, otherCount: 3, photos: 1 },
  },
  repair: {
    record: ['repairOrders', { projectId, workOrderStatus: 2 }],
    url: ({ id }) => `/repair?ids=${id}&type=0`,
    read: 'findFaultRepairRecord',
    save: 'updateFaultProgress',
    write: async (page) => {
      await page.getByRole('textbox', { name: '故障维修描述' }).fill('更换模块');
      await takePhoto(page);
    },
    submit: '提交',
    theirs: { repair: { securityMeasures: '断电' }, steps: [] },
    stored: async (backend, { id }) => {
      const [{ repair, steps }] = await backend.records<Record<string, object[]>>('repairOrders', { id });
      return { ...repair, steps: steps.length };
    },
    expected: { maintenanceMethod: '维修', securityMeasures: '断电', maintenanceResult: '更换模块', steps: 1 },
  },
  'check point with a new device': {
    record: ['checkPoints', { projectId }],
    url: ({ id, qrNo }) => `/point-register?info=${json({ id, qrNo })}`,
    read: 'findCheckPoint/',
    save: 'saveDevices',
    write: async (page) => {
      await page.getByText('添加设备').tap();
      await page.getByPlaceholder('请输入或选择设备名称').tap();
      await page.locator('app-device-list').getByText('应急照明灯', { exact: true }).tap();
      await page.locator('app-add-device').getByText('确定').tap();
      await expect(page.locator('app-add-device')).toHaveCount(0);
    },
    submit: /^提交 \(/,
    theirs: { manageRegion: '西区' },
    stored: async (backend, { id }) => {
      const [{ manageRegion }] = await backend.records<{ manageRegion: string }>('checkPoints', { id });
      const added = await backend.records('devices', { checkPointId: id, deviceName: '应急照明灯' });
      return { manageRegion, added: added.length };
    },
    expected: { manageRegion: '西区', added: 1 },
  },
  'new sensor': {
    record: ['sensors', { family: 'immersion' }],
    url: () => '/add-immersion',
    save: 'saveWaterDevice',
    write: async (page) => {
      for (const row of ['巡查点名称', '设备名称', '设备ID']) await pickFirst(page, row);
      await page.getByRole('textbox', { name: '传感器ID' }).fill('SJ-77');
    },
    submit: '完成',
    theirs: { signal: 1 },
    stored: async (backend) => (await backend.records('sensors', { sensorNo: 'SJ-77' })).length,
    expected: 1,
  },
  'siren with linked devices': {
    record: ['sensors', { family: 'acousto', bound: true, projectId }],
    url: ({ id }) => `/acousto-editt?item=${json({ id })}`,
    read: 'findLinkageDeviceView',
    save: 'updateLinkageDevice',
    write: async (page) => {
      await page.getByRole('button', { name: '清空' }).tap();
      await page.getByRole('button', { name: '关联' }).tap();
      const picker = page.locator('app-acousto-linkage');
      await picker.locator('ion-select').first().tap();
      await chooseInAlert(page, '水压');
      await picker.locator('.fold').first().tap();
      await picker.locator('.choice').first().tap();
      await picker.getByRole('button', { name: '确定' }).tap();
      await expect(picker).toHaveCount(0);
    },
    submit: '提交',
    theirs: { sensorNo: 'sgbj77' },
    stored: async (backend, { id }) => {
      const [{ sensorNo }] = await backend.records<{ sensorNo: string }>('sensors', { id });
      return { sensorNo, links: (await backend.records('links', { alarmId: id })).length };
    },
    expected: { sensorNo: 'sgbj77', links: 1 },
  },
};

for (const [name, form] of Object.entries(forms)) {
  test(`${name}: is shown after the record was loaded, and is saved once without undoing changes of others`, async ({
    page,
    backend,
    signIn,
  }) => {
    const [table, where] = form.record;
    const record = (await backend.records<Row>(table, where)).at(-1)!;
    await standInCamera(page);
    await signIn(page);
    if (form.read) await backend.fail({ path: form.read, reply: { status: 500, msg: '系统维护中' }, times: 1 });
    await page.goto(form.url(record));
    if (form.read) {
      await expect(page.getByText('系统维护中').first()).toBeVisible();
      await page.getByText('重新加载').tap();
    }
    await form.write(page);
    await backend.change(table, { id: record.id }, form.theirs);
    await loseReply(page, form.save, 2000);
    const submit = page.getByText(form.submit, { exact: true });
    await submit.tap();
    await expect(page.getByText('连接错误，请稍后重试')).toBeVisible();
    await submit.tap();
    await expect(submit).toBeHidden();
    expect(await form.stored(backend, record)).toEqual(form.expected);
  });
}

for (const [name, form] of Object.entries(forms).filter(([, { read }]) => read)) {
  test(`${name}: a submission that was saved without a response is recognised after a restart`, async ({
    page,
    context,
    backend,
    signIn,
  }) => {
    const [table, where] = form.record;
    const record = (await backend.records<Row>(table, where)).at(-1)!;
    await standInCamera(page);
    await signIn(page);
    await page.goto(form.url(record));
    await form.write(page);
    const before = await form.stored(backend, record);
    await loseReply(page, form.save, 3000);
    await page.getByText(form.submit, { exact: true }).tap();
    await expect(page.getByText('连接错误，请稍后重试')).toBeVisible();
    await endApp(page);
    await expect.poll(() => form.stored(backend, record)).not.toEqual(before);

    const reopened = await context.newPage();
    await reopened.goto(form.url(record));
    await expect(reopened.getByText('上次提交已经成功')).toBeVisible();
  });
}
