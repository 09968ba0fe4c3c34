/*
 * Checks that forms stay correct when requests get lost and colleagues change the same record
 * meanwhile. Two tables describe the cases, and the loops at the end turn each entry into tests.
 * The forms are saved with a lost reply and sent again, and those that read a record are also
 * restarted after a lost reply. The steps change a work order's status: the user's request never
 * arrives, a colleague takes the step, and the repetition must not be reported as the user's
 * success. In all of them the backend is changed behind the open page, so the order of writing,
 * changing and submitting is essential.
 */
import type { Page } from '@playwright/test';
import { chooseInAlert } from './support/alert';
import type { BackendControl } from './support/backend';
import { standInCamera } from './support/label-camera';
import { loseReply } from './support/network';
import { takePhoto } from './support/photo';
import { choosePerson, pickDay } from './support/pickers';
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
  /**
   * Also names the request whose reply the tests lose, so it must match no other request that is
   * sent in the meantime.
   */
  save: string;
  /** Writes something into the form. */
  write: (page: Page) => Promise<void>;
  /**
   * A string must match the whole label. A regular expression is for labels with a changing end,
   * such as "提交 (1)".
   */
  submit: string | RegExp;
  /** What a colleague changes in the record while the form is open. */
  theirs: object;
  /** What is stored in the end: the changes of the user and the colleague, and how often the user's were saved. */
  stored: (backend: BackendControl, record: Row) => Promise<unknown>;
  expected: unknown;
}

const projectId = 11;
/**
 * Encoded because the JSON's quotes and braces go into the query of an address.
 */
const json = (value: object) => encodeURIComponent(JSON.stringify(value));

/**
 * Returns after the selection page has gone, so that the next row can be tapped.
 */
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
    theirs: { otherCount: 3, otherDescription: '主机离线', imageUrls: ['/files/spot/1.svg'] },
    // The newest record must hold 7 from the user and 3 from the colleague. Its two photos are one
    // from each, so a lost or repeated photo changes the count.
    stored: async (backend) => {
      const records = await backend.records<Record<string, string[]>>('dutyRecords', { projectId });
      const { isolateCount, otherCount, imageUrls } = records.at(-1)!;
      return { isolateCount, otherCount, photos: imageUrls.length };
    },
    expected: { isolateCount: 7, otherCount: 3, photos: 2 },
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
    // The colleague's change empties the steps, so the one step left comes from the user's
    // submission. A second save would make it 2.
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
    // The device is only added to the form here. It reaches the backend with the form's own submit
    // button, so the dialog must have closed before that.
    write: async (page) => {
      await page.getByText('添加设备').tap();
      await page.getByPlaceholder('请输入或选择设备名称').tap();
      await page.locator('app-device-list').getByText('应急照明灯', { exact: true }).tap();
      await page.locator('app-add-device').getByText('确定').tap();
      await expect(page.locator('app-add-device')).toHaveCount(0);
    },
    submit: /^提交 \(/,
    theirs: { manageRegion: '西区' },
    // The region shows whether the colleague's change survived, and the number of devices shows
    // whether the submission was saved twice.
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
    // The three selections come from lists, while the sensor number is typed and serves to find
    // the new record later.
    write: async (page) => {
      for (const row of ['巡查点名称', '设备名称', '设备ID']) await pickFirst(page, row);
      await page.getByRole('textbox', { name: '传感器ID' }).fill('SJ-77');
    },
    submit: '完成',
    theirs: { signal: 1 },
    // A plain count is enough: saving twice would store two sensors with this number.
    stored: async (backend) => (await backend.records('sensors', { sensorNo: 'SJ-77' })).length,
    expected: 1,
  },
  'siren with linked devices': {
    record: ['sensors', { family: 'acousto', bound: true, projectId }],
    url: ({ id }) => `/acousto-editt?item=${json({ id })}`,
    read: 'findLinkageDeviceView',
    save: 'updateLinkageDevice',
    // Removes the existing links before one device is chosen, so a stored count of 1 also proves
    // that the old links were replaced.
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

/** A step of a work order, which a colleague takes while the user's request gets lost. */
interface Step {
  order: [table: string, where: object];
  /** The status after the step. */
  to: object;
  url: (id: number) => string;
  /**
   * Part of the address of the request that gets lost; 'updateFaultProgress' if omitted.
   */
  save?: string;
  /** Opens the form if it is a popover. */
  open?: string;
  /**
   * Fills in what the form requires besides the text field, which the test itself fills.
   */
  write?: (page: Page) => Promise<void>;
  field: string;
  submit: string;
  /**
   * The message after the second attempt. If omitted, it must name the colleague who handled the
   * order.
   */
  message?: string;
}

/**
 * The declared type keeps the result a pair of table and condition; a bare array literal would be
 * inferred as a list of mixed values.
 */
const repairs = (workOrderStatus: number): Step['order'] => ['repairOrders', { projectId, workOrderStatus }];
const waitingTask: Step['order'] = ['tasks', { projectId, taskStatus: 4, typeTask: 1 }];
const unclear = '工单已由您或他人审核，填写的内容仍保留';

const steps: Record<string, Step> = {
  'closing a fault': {
    order: repairs(1),
    to: { workOrderStatus: 5 },
    url: (id) => `/orders-details?id=${id}`,
    open: '不予处理',
    field: '请输入审核意见',
    submit: '确定',
  },
  'assigning a repair': {
    order: repairs(1),
    to: { workOrderStatus: 2 },
    url: (id) => `/appoint?ids=${id}&type=0`,
    write: async (page) => {
      // The two fields are filled in turn, because each opens a picker of its own.
      for (const role of ['维修人', '审核人']) await choosePerson(page, `请选择${role}（多选）`, '李建国');
      await pickDay(page, '开始时间');
    },
    field: '任务描述（选填）',
    submit: '发布任务',
  },
  'completing a repair': {
    order: repairs(2),
    to: { workOrderStatus: 3 },
    url: (id) => `/repair?ids=${id}&type=0`,
    write: takePhoto,
    field: '故障维修描述',
    submit: '提交',
  },
  'saving a repair': {
    order: repairs(2),
    to: { workOrderStatus: 3 },
    url: (id) => `/repair?ids=${id}&type=0`,
    save: 'updateFaultRepair',
    write: takePhoto,
    field: '故障维修描述',
    submit: '保存继续维修',
    message: '工单状态已变化',
  },
  'accepting a repair': {
    order: repairs(3),
    to: { workOrderStatus: 4 },
    url: (id) => `/pass?ids=${id}&type=0`,
    field: '审核意见',
    submit: '确认',
  },
  'rejecting a repair': {
    order: repairs(3),
    to: { workOrderStatus: 2 },
    url: (id) => `/reject?ids=${id}&type=0`,
    // A rejected repair goes back to work, so the form also asks who will do it.
    write: (page) => choosePerson(page, '请选择执行人员（多选）', '李建国'),
    field: '审核意见',
    submit: '确认',
  },
  'accepting an inspection': {
    order: waitingTask,
    to: { taskStatus: 3 },
    url: (id) => `/check-point/${id}/4`,
    save: 'saveTaskReview',
    open: '通过',
    field: '请输入通过理由(必填）',
    submit: '确定',
    message: unclear,
  },
  'rejecting an inspection': {
    order: waitingTask,
    to: { taskStatus: 1 },
    url: (id) => `/reject-job/${id}`,
    save: 'saveTaskReview',
    write: (page) => pickDay(page, '请选择完成时间'),
    field: '请输入驳回意见',
    submit: '确认',
    message: unclear,
  },
};

for (const [name, step] of Object.entries(steps)) {
  test(`${name}: is not confirmed if a colleague did it after the request got lost`, async ({ page, backend, signIn }) => {
    const [table, where] = step.order;
    const [{ id }] = await backend.records<Row>(table, where);
    // The locator finds the field anew each time, which matters for popovers that are closed and
    // opened again.
    const text = page.getByRole('textbox', { name: step.field });
    await standInCamera(page);
    await signIn(page);
    await page.goto(step.url(id));
    const submit = () => page.getByRole('button', { name: step.submit, exact: true }).tap();
    // Does nothing for steps with a page of their own, so the test can call it for every step.
    const open = async () => step.open && (await page.getByRole('button', { name: step.open, exact: true }).tap());
    await open();
    await text.fill('已处理');
    await step.write?.(page);
    // Counted before the first attempt, as photos must survive both failed submissions just like
    // the text.
    const photos = await page.getByLabel('查看图片').count();
    // Aborts one request before it reaches the backend. The second submission gets through and
    // meets the changed work order.
    await page.route(new RegExp(step.save ?? 'updateFaultProgress'), (route) => route.abort(), { times: 1 });
    await submit();
    await expect(page.getByText('连接错误，请稍后重试')).toBeVisible();
    // The colleague enters the same text as the user. Equal content therefore must not be taken as
    // proof that the user's own request was saved.
    const theirs = { title: '', createTime: '2024-06-07 10:00:00', createUserName: '王雪梅', content: '已处理' };
    // Puts the work order into the status that the user's step would have led to, so status alone
    // can't tell the two apart either.
    await backend.change(table, { id }, { ...step.to, steps: [theirs] });
    await open();
    await submit();
    await expect(page.getByText(step.message ?? '工单已由王雪梅处理，填写的内容仍保留')).toBeVisible();
    // Opens the popover again if there is one, to see that the refused attempt has not emptied the
    // form.
    await open();
    await expect(text).toHaveValue('已处理');
    await expect(page.getByLabel('查看图片')).toHaveCount(photos);
  });
}

for (const [name, form] of Object.entries(forms)) {
  test(`${name}: is shown after the record was loaded, and is saved once without undoing changes of others`, async ({
    page,
    backend,
    signIn,
  }) => {
    const [table, where] = form.record;
    // Takes the last matching record, and the colleague's change below goes to the same one by its
    // id.
    const record = (await backend.records<Row>(table, where)).at(-1)!;
    await standInCamera(page);
    await signIn(page);
    // The first read fails once, so the form must offer to load again instead of letting the user
    // write over unknown data.
    if (form.read) await backend.fail({ path: form.read, reply: { status: 500, msg: '系统维护中' }, times: 1 });
    await page.goto(form.url(record));
    if (form.read) {
      await expect(page.getByText('系统维护中').first()).toBeVisible();
      await page.getByText('重新加载').tap();
    }
    await form.write(page);
    // The form has loaded the record before this change. Sending back all the values it holds
    // would undo what the colleague wrote.
    await backend.change(table, { id: record.id }, form.theirs);
    await loseReply(page, form.save, 2000);
    const submit = page.getByText(form.submit, { exact: true });
    await submit.tap();
    await expect(page.getByText('连接错误，请稍后重试')).toBeVisible();
    // Repeats the submission after its reply was lost. The form may only close now, and the stored
    // counts must still show a single save.
    await submit.tap();
    await expect(submit).toBeHidden();
    expect(await form.stored(backend, record)).toEqual(form.expected);
  });
}

// Leaves out forms without a read request, here the new sensor, since they load no record in which
// an earlier submission could be recognised.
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
    // Taken after the form is filled in but before it is sent, so a later difference can only come
    // from the submission.
    const before = await form.stored(backend, record);
    await loseReply(page, form.save, 3000);
    await page.getByText(form.submit, { exact: true }).tap();
    await expect(page.getByText('连接错误，请稍后重试')).toBeVisible();
    await endApp(page);
    // The app may end while the backend is still saving. Without this wait, the new page could
    // read the record too early and find no trace of the submission.
    await expect.poll(() => form.stored(backend, record)).not.toEqual(before);

    // The new page shares the storage of the ended one, but has none of its memory.
    const reopened = await context.newPage();
    await reopened.goto(form.url(record));
    await expect(reopened.getByText('上次提交已经成功')).toBeVisible();
  });
}
