import type { Page } from '@playwright/test';
import type { BackendControl } from './support/backend';
import { standInCamera } from './support/label-camera';
import { loseReply } from './support/network';
import { takePhoto } from './support/photo';
import { expect, test } from './support/test';

/** A form for a stored record, and the steps that the test performs with it. */
interface Form {
  url: string;
  /** The requests that read and save the record. */
  read: string;
  save: string;
  /** Writes something into the form. */
  write: (page: Page) => Promise<void>;
  submit: string;
  /** Saves a change of a colleague while the form is open. */
  change: (backend: BackendControl) => Promise<unknown>;
  /** Whether both changes are stored, and how often the user's was saved. */
  stored: (backend: BackendControl) => Promise<unknown>;
  expected: unknown;
}

const projectId = 11;
const forms: Record<string, Form> = {
  'duty record': {
    url: '/add-record',
    read: 'findByDutyRecord',
    save: 'dutyRecord/save',
    write: async (page) => {
      await page.getByLabel('隔离', { exact: true }).fill('7');
      await page.getByRole('textbox', { name: '情况描述' }).first().fill('三层装修');
      await takePhoto(page);
    },
    submit: '提交',
    change: (backend) =>
      backend.change('dutyRecords', { projectId }, { otherCount: 3, otherDescription: '主机离线', imageUrls: [] }),
    stored: async (backend) => {
      const [{ isolateCount, otherCount, imageUrls }] = (
        await backend.records<Record<string, string[]>>('dutyRecords', { projectId })
      ).slice(-1);
      return { isolateCount, otherCount, photos: imageUrls.length };
    },
    expected: { isolateCount: 7, otherCount: 3, photos: 1 },
  },
  'smoke detector': {
    url: '/edit-smoke/:deviceId',
    read: 'findSmokeDeviceList',
    save: 'updateSmokeDevice',
    write: (page) => page.getByLabel('传感器ID', { exact: true }).fill('YG-77'),
    submit: '完成',
    change: (backend) => backend.change('sensors', { family: 'smoke' }, { settings: { networkType: 'NB_CT' } }),
    stored: async (backend) => {
      const [{ settings }] = await backend.records<{ settings: object }>('sensors', { family: 'smoke', sensorNo: 'YG-77' });
      return settings;
    },
    expected: { networkType: 'NB_CT' },
  },
};

for (const [name, form] of Object.entries(forms)) {
  test(`${name}: is shown after the record was loaded, and is saved once without undoing changes of others`, async ({
    page,
    backend,
    signIn,
  }) => {
    await standInCamera(page);
    await signIn(page);
    await backend.fail({ path: form.read, reply: { status: 500, msg: '系统维护中' }, times: 1 });
    const [{ deviceId }] = await backend.records<{ deviceId: number }>('sensors', { family: 'smoke', bound: true });
    await page.goto(form.url.replace(':deviceId', String(deviceId)));
    await expect(page.getByText('系统维护中')).toBeVisible();
    await page.getByText('重新加载').tap();
    await form.write(page);
    await form.change(backend);
    await loseReply(page, form.save, 2000);
    const submit = page.getByText(form.submit, { exact: true });
    await submit.tap();
    await expect(page.getByText('连接错误，请稍后重试')).toBeVisible();
    await submit.tap();
    await expect(submit).toBeHidden();
    expect(await form.stored(backend)).toEqual(form.expected);
  });
}
