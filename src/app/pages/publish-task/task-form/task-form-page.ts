/*
 * Drives the form for publishing and editing a task. Pickers and modals write their results
 * straight into the form value, which is checked and converted when it is submitted. The devices
 * on display live outside that value, and setDevices() keeps them in step with the check points in
 * it. Selecting check points starts a request for their devices, and submitting waits for its
 * answer. A subclass that reads a stored task has to set storedDevices before readTask() emits,
 * because load() shows the devices right afterwards.
 */
import { Directive, OnDestroy, OnInit, inject } from '@angular/core';
import { ViewWillLeave } from '@ionic/angular';
import { Observable, Subscription, of } from 'rxjs';
import { RangeCalendarService } from '@app/components/ui/calendar/range-calendar.component';
import { Option } from '@app/components/ui/options/options.component';
import { TaskSelectUserComponent } from '@app/components/ui/people-picker/task-select-user.component';
import { WheelColumn, WheelService } from '@app/components/ui/wheel/wheel.component';
import { BasePageService } from '@app/services/base-page.service';
import { EventsService } from '@app/services/events.service';
import { FormOrder, RecordForm } from '@app/services/kept/record-form';
import { OverlayService } from '@app/services/overlay.service';
import { TaskDeviceRow, TaskUser, taskScreens } from '@app/services/published-task';
import { Missing, isMissing } from '@app/services/request/readers';
import { TaskService } from '@app/services/task.service';
import { formatDate } from '@app/services/utilities';
import { TaskSelectDeviceComponent } from '../check-point-picker/task-select-device.component';
import { PeriodType, TaskForm, dayOf, emptyTask, findProblem, hasRounds, pointsOf, toSent, twoDigits } from './task-form';

/**
 * The values are multiples of the step: column('分', 2, 30) offers 00 and 30.
 */
const column = (label: string, count: number, step = 1): WheelColumn => ({
  label,
  options: Array.from({ length: count }, (_, index) => ({ value: index * step, text: twoDigits(index * step) })),
});

/** The options of each wheel picker, and the form field for the selected value. */
const wheels = {
  hour: { field: 'hour', columns: [column('时', 24)] },
  min: { field: 'minute', columns: [column('分', 60)] },
  start: { field: 'checkStartTime', columns: [column('时', 24), column('分', 2, 30)] },
  end: { field: 'checkEndTime', columns: [column('时', 24), column('分', 2, 30)] },
} as const;

/**
 * The position of a text becomes its value, here 0, 1 and 2 for the task types, so reordering the
 * texts changes what is stored.
 */
const optionsOf = (...texts: string[]): Option<number>[] => texts.map((text, value) => ({ text, value }));
const taskType = { name: '任务类型', field: 'taskType', options: optionsOf('巡查', '检查', '保养') } as const;
/**
 * The positions have to match PeriodType, because choosers compares the selected value with it.
 */
const periodType = { name: '周期类型', field: 'periodType', options: optionsOf('周期', '日常', '自定义') } as const;
/** The shortest cycle comes first. */
const cycles = optionsOf('每两年', '每年', '每半年', '每季度', '每两月', '每月', '每半月', '每周').reverse();
/**
 * The cycles are reversed only after they were numbered, so 每周 is displayed first but keeps the
 * value 7, and 每两年 comes last with 0.
 */
const cycle = { name: '任务周期', field: 'taskPeriodType', options: cycles } as const;

/** Base class of the forms to publish and to edit a task. */
@Directive()
export abstract class TaskFormPage implements OnInit, OnDestroy, ViewWillLeave {
  abstract readonly title: string;
  protected abstract readonly order: FormOrder<TaskForm>;
  /** Whether the user may edit the task; otherwise, the form is read-only. */
  permission = true;
  readonly taskId?: number;
  devices: TaskDeviceRow[] = [];
  /**
   * Devices that came with the stored task. They spare a request as long as its check points are
   * unchanged.
   */
  protected storedDevices: TaskDeviceRow[] = [];
  /** Selected check points whose devices are not loaded yet. */
  pendingPoints: number[] = [];
  /** Error message if the devices could not be loaded. */
  trouble = '';
  /** Whether the first and last day are selected together, in a calendar that starts today. */
  readonly picksRange: boolean = false;
  readonly currentDate = formatDate(new Date());
  readonly hasRounds = hasRounds;
  readonly checkCounts = optionsOf('一日一次', '一日多次');
  /**
   * Reversed after numbering: 是 comes first with the value 1, then 否 with 0.
   */
  readonly reviews = optionsOf('否', '是').reverse();

  protected readonly taskService = inject(TaskService);
  private readonly basePageService = inject(BasePageService);
  private readonly overlays = inject(OverlayService);
  private readonly wheelService = inject(WheelService);
  private readonly calendar = inject(RangeCalendarService);
  private readonly eventsService = inject(EventsService);
  /**
   * The callbacks look up readTask() only when they run, so the override of a subclass is used.
   * The conversion by toSent() happens on saving, and the form keeps its own format.
   */
  readonly form = new RecordForm<TaskForm>('task', {
    empty: emptyTask(),
    read: () => this.readTask(),
    findProblem,
    save: (task) => this.taskService.addTask(toSent(task)),
  });
  private ignoredCodes?: Subscription;
  /**
   * The latest request for devices. A new one replaces it only after clearDevice() has cancelled
   * it.
   */
  private finding?: Subscription;

  get task(): TaskForm {
    return this.form.value;
  }

  get choosers() {
    // A cycle can be chosen only for the period type Cycle.
    return this.task.periodType === PeriodType.Cycle ? [taskType, periodType, cycle] : [taskType, periodType];
  }

  get executor(): string {
    return namesOf(this.task.executorUserList);
  }

  get reviewer(): string {
    return namesOf(this.task.reviewUserList);
  }

  get isFindingDevices(): boolean {
    // Before the first request, finding is undefined, which also counts as not searching.
    return this.finding?.closed === false;
  }

  get taskDate(): string {
    const { periodStartTime, periodEndTime } = this.task;
    return periodStartTime && `${dayOf(periodStartTime)}/${dayOf(periodEndTime)}`;
  }

  /** Receives and ignores scanned codes, so that no other screen reacts to them while the form is open. */
  ngOnInit(): void {
    this.ignoredCodes = this.eventsService.newObservableEvent().subscribe();
    void this.load();
  }

  ionViewWillLeave(): void {
    this.ignoredCodes?.unsubscribe();
  }

  ngOnDestroy(): void {
    // Covers a page that is destroyed without being left first. Unsubscribing a second time has no
    // effect.
    this.ignoredCodes?.unsubscribe();
  }

  /** Emits the stored task, or undefined for a new task. */
  protected readTask(): Observable<TaskForm | undefined | Missing> {
    return of(undefined);
  }

  async load(): Promise<void> {
    // A new task is opened without an argument. The devices have to wait for the form value, since
    // its check points decide which ones to show.
    await this.form.open(...(this.taskId ? [this.taskId] : []));
    this.showDevices();
  }

  async openPicker(kind: keyof typeof wheels): Promise<void> {
    const { field, columns } = wheels[kind];
    const chosen = await this.wheelService.choose(() => [...columns]);
    // The selected values 8 and 30 become "08:30", and a single column such as the hour 5 becomes
    // "05".
    if (chosen) this.task[field] = chosen.map(twoDigits).join(':');
  }

  async openCalendar(): Promise<void> {
    const range = await this.calendar.pickRange({ canBackwardsSelected: false });
    if (range) Object.assign(this.task, { periodStartTime: range.from.string, periodEndTime: range.to.string });
  }

  async selectExecutor(): Promise<void> {
    this.task.executorUserList = await this.selectPeople(this.task.executorUserList);
  }

  async selectReviewer(): Promise<void> {
    this.task.reviewUserList = await this.selectPeople(this.task.reviewUserList, '审核人');
  }

  async selectDevice(): Promise<void> {
    const data = this.task.checkPointIds;
    const chosen = await this.overlays.modal<number[], TaskSelectDeviceComponent>(TaskSelectDeviceComponent, { data });
    // Dismissing the picker or choosing nothing keeps the present devices.
    if (chosen?.length) this.taskDevices(chosen);
  }

  taskDevices(checkPointIds: number[]): void {
    // Has to come first: it cancels the previous request, whose late answer would otherwise
    // replace the new devices, and it also empties checkPointIds, which is then set again below.
    this.clearDevice();
    if (!checkPointIds.length) return;
    this.task.checkPointIds = checkPointIds;
    this.pendingPoints = checkPointIds;
    this.finding = this.taskService.taskDevices(checkPointIds).subscribe((devices) => {
      this.trouble = isMissing(devices) ? devices.why : '';
      // After a failure pendingPoints stays filled, which makes the next submission ask again.
      if (isMissing(devices)) return;
      // Derives the check points anew from the devices found. If 7 and 5 were selected but only 7
      // has devices, 5 is dropped.
      this.setDevices(devices);
      this.pendingPoints = [];
    });
  }

  clearDevice(): void {
    this.finding?.unsubscribe();
    this.setDevices([]);
    this.pendingPoints = [];
  }

  deleteDevice(index: number): void {
    // Several devices can share a check point, which stays selected until its last device is
    // removed. With devices at 7, 7 and 5, deleting the first leaves [7, 5], and deleting the next
    // leaves [5].
    this.setDevices(this.devices.filter((_, place) => place !== index));
  }

  reset(): void {
    // Reverting restores the form value only, so the devices have to be matched to it again.
    this.form.revert();
    this.showDevices();
  }

  async valid(): Promise<void> {
    // The devices come first, because their arrival settles which check points are sent.
    if (await this.waitForDevices()) await this.form.submit({ ...this.order, shownBy: taskScreens });
  }

  private setDevices(devices: TaskDeviceRow[]): void {
    this.devices = devices;
    this.task.checkPointIds = pointsOf(devices);
  }

  private showDevices(): void {
    const { checkPointIds } = this.task;
    // Both sides are empty for a new task without a selection, so no request is made. Any other
    // difference, even in order, loads the devices again.
    const isStored = checkPointIds.join() === pointsOf(this.storedDevices).join();
    if (isStored) this.devices = this.storedDevices;
    else this.taskDevices(checkPointIds);
  }

  /** Waits for the devices of the selected check points. Resolves to false if they can't be loaded. */
  private async waitForDevices(): Promise<boolean> {
    if (!this.pendingPoints.length) return true;
    // No request is running although points are pending, so the last one failed and is repeated.
    if (!this.isFindingDevices) this.taskDevices(this.pendingPoints);
    // A function added to a subscription runs when it completes, fails or is cancelled, and at
    // once if it is already closed, so the wait also ends without a result.
    const found = new Promise<void>((resolve) => this.finding?.add(resolve));
    await this.basePageService.whileLoading(found, { message: '提交中...' });
    // The promise tells only that the request has ended. Whether it succeeded shows in
    // pendingPoints, which is emptied on success.
    if (this.pendingPoints.length) void this.basePageService.toast({ message: this.trouble, duration: 2000 });
    return !this.pendingPoints.length;
  }

  /**
   * A dismissed picker returns the previous people, whereas an empty selection is accepted and
   * clears them.
   */
  private async selectPeople(data: TaskUser[], title?: string): Promise<TaskUser[]> {
    const inputs = title ? { data, title } : { data };
    const chosen = await this.overlays.modal<TaskUser[], TaskSelectUserComponent>(TaskSelectUserComponent, inputs);
    // The picker adds its own fields, which would make unchanged people look changed.
    return chosen?.map((user) => data.find(({ userId }) => userId === user.userId) ?? user) ?? data;
  }
}

const namesOf = (people: TaskUser[]): string => people.map(({ userName }) => userName).join(';');
