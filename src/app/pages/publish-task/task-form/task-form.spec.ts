/*
 * Tests the pure functions of the task form first: the check for problems, the conversion for
 * sending and the way back from a stored task. The later tests create the publishing page without
 * a template and with faked services, to check how it recognises a task that was already published
 * and how it deals with device requests that overlap.
 */
import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject, firstValueFrom, from, of } from 'rxjs';
import { RangeCalendarService } from '@app/components/ui/calendar/range-calendar.component';
import { WheelService } from '@app/components/ui/wheel/wheel.component';
import { BasePageService } from '@app/services/base-page.service';
import { OverlayService } from '@app/services/overlay.service';
import { TaskDeviceRow } from '@app/services/published-task';
import { TaskService } from '@app/services/task.service';
import { AddTaskPage } from '../add-task/add-task.page';
import { TaskForm, emptyTask, findProblem, fromStored, toSent } from './task-form';

const device = (id: number, checkPointId: number) => ({ id, checkPointId }) as TaskDeviceRow;
/**
 * Two devices share check point 7, so the expected [7, 5] proves that duplicates are removed and
 * the order is kept.
 */
const devices = [device(1, 7), device(2, 7), device(3, 5)];
const checkPointIds = [7, 5];
const person = { userId: 1, userName: '陈', orgUserId: 9 };
/**
 * A form without problems. The changes are applied last, so each case can spoil or replace single
 * fields.
 */
const complete = (changes: Partial<TaskForm> = {}): TaskForm => ({
  ...emptyTask(),
  taskName: '巡查',
  taskPeriodType: 0,
  periodStartTime: '2024-05-01',
  periodEndTime: '2024-05-31',
  executorUserList: [person],
  reviewUserList: [person],
  checkPointIds,
  ...changes,
});
const daily = { periodType: 1, checkCount: 1, checkStartTime: '08:00', checkEndTime: '17:30', intervalTime: 2 };

describe('task form', () => {
  // Cases with two gaps fix which message wins: the name comes before the executor, the executor
  // before the check points, those before the reviewer, and the reviewer before the cycle.
  it.each<[string, Partial<TaskForm>]>([
    ['', {}],
    ['请完善信息', { taskName: '', executorUserList: [] }],
    ['请完善信息', { periodEndTime: '' }],
    ['请选择执行人', { executorUserList: [], checkPointIds: [] }],
    ['请选择巡查点', { reviewUserList: [], checkPointIds: [] }],
    ['巡查点数据不完整，无法提交', { checkPointIds: [7, undefined as never] }],
    ['请选择审核人', { reviewUserList: [], taskPeriodType: '' }],
    ['', { reviewUserList: [], review: 0 }],
    ['请完善信息', { taskPeriodType: '' }],
    ['请完善信息', { ...daily, checkEndTime: '' }],
    ['', { ...daily, checkCount: 0, checkEndTime: '' }],
    ['', { ...daily, taskPeriodType: '' }],
    ['', { periodType: 2, taskPeriodType: '' }],
  ])('returns "%s" for %j', (missing, changes) => {
    expect(findProblem(complete(changes))).toBe(missing);
  });

  it('sends only the fields of the selected type of period, and each check point once', () => {
    // Expected for each type of period. The forms below also contain fields of other types, which
    // must not be sent.
    const common = {
      taskName: '巡查',
      taskType: 0,
      periodStartTime: '2024-05-01',
      periodEndTime: '2024-05-31',
      remindTime: 0,
      review: 1,
      executorUserList: [person],
      reviewUserList: [person],
      checkPointIds,
    };
    expect(toSent(complete({ ...daily, periodType: 0 }))).toEqual({ ...common, periodType: 0, taskPeriodType: 0 });
    // The daily times are joined with the dates: the start gets the first day and the end gets the
    // last day.
    const window = { checkStartTime: '2024-05-01 08:00:00', checkEndTime: '2024-05-31 17:30:00', intervalTime: 2 };
    expect(toSent(complete(daily))).toEqual({ ...common, periodType: 1, checkCount: 1, ...window });
    // With a single check a day, the times and the interval are left out too.
    expect(toSent(complete({ ...daily, checkCount: 0 }))).toEqual({ ...common, periodType: 1, checkCount: 0 });
    expect(toSent(complete({ ...daily, periodType: 2 }))).toEqual({ ...common, periodType: 2 });
    // One day, 2 hours and 30 minutes are 1440 + 120 + 30 = 1590 minutes.
    expect(toSent(complete({ day: 1, hour: '02', minute: '30' })).remindTime).toBe(1590);
  });

  it.each(['08:00', '08:00:00', '2024-05-01 08:00:00'])('sends a stored task unchanged if its time has the format %s', (time) => {
    const dates = { periodStartTime: '2024-05-01 00:00:00', periodEndTime: '2024-05-31 00:00:00' };
    // The 90 minutes have to be split into 0 days, 1 hour and 30 minutes, and added up to 90 again
    // on sending.
    const stored = { ...toSent(complete(daily)), ...dates, id: 3, remindTime: 90, checkStartTime: time };
    const form = fromStored(stored as TaskForm, devices);
    expect([form.day, form.hour, form.minute]).toEqual([0, '01', '30']);
    // Whatever the stored format, the start time is sent with its date.
    expect(toSent(form)).toEqual({ ...stored, checkStartTime: '2024-05-01 08:00:00' });
  });

  it.each([
    [true, {}],
    [false, { periodEndTime: '2024-04-30 00:00:00' }],
    [false, undefined],
  ])('recognises a published task after a lost response: %s for %j', async (isPublished, changes) => {
    // The stored dates carry a time while the form has only the day, yet the first case has to
    // match. The second differs in its last day, and in the third the list is empty.
    const task = complete({ id: 3, periodStartTime: '2024-05-01 00:00:00', ...changes });
    const taskService = {
      allTaskList: () => of({ rows: changes ? [task] : [], total: 1 }),
      findTaskList: () => of({ task, deviceList: devices }),
    };
    // The page injects these services when it is created, but this test needs nothing from them,
    // so empty objects will do.
    const none = [OverlayService, BasePageService, RangeCalendarService, WheelService].map((provide) => ({
      provide,
      useValue: {},
    }));
    const element = { provide: ElementRef, useValue: new ElementRef(document.createElement('form')) };
    TestBed.configureTestingModule({ providers: [{ provide: TaskService, useValue: taskService }, element, ...none] });
    const page = TestBed.runInInjectionContext(() => new AddTaskPage());
    expect(await firstValueFrom(page.isPublished(complete()))).toBe(isPublished);
  });

  it('shows the devices of the last selected check points, and waits for them before publishing', async () => {
    // Each request gets its own subject, so the test decides when and in which order the answers
    // arrive.
    const replies: Subject<TaskDeviceRow[] | undefined>[] = [];
    // The push returns the new length, so one less is the index of the subject just added.
    const taskDevices = () => replies[replies.push(new Subject()) - 1];
    const answer = (index: number, rows: TaskDeviceRow[]) => {
      replies[index].next(rows);
      replies[index].complete();
    };
    // The submission may fail here, since the test looks only at what was sent.
    const addTask = vi.fn((_task: object) => Promise.resolve({ status: 500 }));
    const modal = vi.fn((_picker: unknown, _inputs: { data: number[] }) => Promise.resolve([7]));
    const basePageService = {
      toast: vi.fn(),
      wayBack: vi.fn(),
      accepted: () => false,
      whileLoading: (work: Promise<unknown>) => firstValueFrom(from(work)),
    };
    TestBed.configureTestingModule({
      providers: [
        { provide: TaskService, useValue: { addTask, taskDevices } },
        { provide: OverlayService, useValue: { modal } },
        { provide: BasePageService, useValue: basePageService },
        { provide: ElementRef, useValue: new ElementRef(document.createElement('form')) },
        ...[RangeCalendarService, WheelService].map((provide) => ({ provide, useValue: {} })),
      ],
    });
    const page = TestBed.runInInjectionContext(() => new AddTaskPage());
    await page.load();
    await page.selectDevice();
    page.clearDevice();
    // The answer arrives after the selection was cleared, so it must not bring the devices back.
    answer(0, devices);
    expect([page.devices, page.isFindingDevices]).toEqual([[], false]);

    await page.selectDevice();
    await page.selectDevice();
    // The second picker already receives the check point of the first selection, although its
    // devices have not arrived.
    expect(modal.mock.lastCall![1]).toEqual({ data: [7] });
    // Fills in the remaining fields but keeps the check points that the page has selected.
    Object.assign(page.task, complete({ checkPointIds: page.task.checkPointIds }));
    // Not awaited yet, because the submission has to wait for the answers given below.
    const published = page.valid();
    // Belongs to the selection that was replaced. Its three devices must not appear, and only the
    // next answer counts.
    answer(1, devices);
    answer(2, [devices[0]]);
    await published;
    expect(addTask.mock.lastCall![0]).toMatchObject({ checkPointIds: [7] });
    expect(page.devices).toEqual([devices[0]]);
  });
});
