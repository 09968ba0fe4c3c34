import { Directive, OnDestroy, OnInit, inject } from '@angular/core';
import { ViewWillLeave } from '@ionic/angular';
import { Subscription } from 'rxjs';
import { guardWork } from '@app/components/ui/back-button/swipe-back';
import { RangeCalendarService } from '@app/components/ui/calendar/range-calendar.component';
import { Option } from '@app/components/ui/options/options.component';
import { TaskSelectUserComponent } from '@app/components/ui/people-picker/task-select-user.component';
import { WheelColumn, WheelService } from '@app/components/ui/wheel/wheel.component';
import { BasePageService } from '@app/services/base-page.service';
import { EventsService } from '@app/services/events.service';
import { BegunWork } from '@app/services/kept/begun-work';
import { changesSince } from '@app/services/kept/changes-since';
import { OneAtATime } from '@app/services/one-at-a-time';
import { Orders } from '@app/services/orders';
import { OverlayService } from '@app/services/overlay.service';
import { TaskDeviceRow, TaskUser, taskScreens } from '@app/services/published-task';
import { isMissing } from '@app/services/request/readers';
import { TaskService } from '@app/services/task.service';
import { formatDate } from '@app/services/utilities';
import { TaskSelectDeviceComponent } from '../check-point-picker/task-select-device.component';
import { PeriodType, dayOf, emptyTask, hasRounds, missingIn, pointsOf, toSent, twoDigits } from './task-form';

const column = (label: string, count: number, step = 1): WheelColumn => ({
  label,
  options: Array.from({ length: count }, (_, index) => ({ value: index * step, text: twoDigits(index * step) })),
});

/** What each wheel offers, and the field that it sets. */
const wheels = {
  hour: { field: 'hour', columns: [column('时', 24)] },
  min: { field: 'minute', columns: [column('分', 60)] },
  start: { field: 'checkStartTime', columns: [column('时', 24), column('分', 2, 30)] },
  end: { field: 'checkEndTime', columns: [column('时', 24), column('分', 2, 30)] },
} as const;

const optionsOf = (...texts: string[]): Option<number>[] => texts.map((text, value) => ({ text, value }));
const taskType = { name: '任务类型', field: 'taskType', options: optionsOf('巡查', '检查', '保养') } as const;
const periodType = { name: '周期类型', field: 'periodType', options: optionsOf('周期', '日常', '自定义') } as const;
/** The shortest first. */
const cycles = optionsOf('每两年', '每年', '每半年', '每季度', '每两月', '每月', '每半月', '每周').reverse();
const cycle = { name: '任务周期', field: 'taskPeriodType', options: cycles } as const;

/** The form in which a task is published or changed. */
@Directive()
export abstract class TaskFormPage implements OnInit, OnDestroy, ViewWillLeave {
  abstract readonly title: string;
  /** What the user is told once the task is saved, and when it was refused without a reason. */
  protected abstract readonly outcome: { done: string; refused: string };
  /** Without it the form shows all and changes nothing. */
  permission = true;
  task = emptyTask();
  devices: TaskDeviceRow[] = [];
  /** The task as it was loaded, if it is not a new one. */
  protected currentTask = emptyTask();
  protected currentDevices: TaskDeviceRow[] = [];
  /** A stored task is on its way. */
  isLoading = false;
  /** What came in place of the task. */
  none?: readonly never[];
  /** The chosen check points whose devices are not there yet. */
  awaited: number[] = [];
  /** Why they did not come. */
  trouble = '';
  /** First and last day are picked at once, in the calendar, from today on. */
  readonly picksRange: boolean = false;
  readonly saving = new OneAtATime();
  readonly currentDate = formatDate(new Date());
  readonly hasRounds = hasRounds;
  readonly checkCounts = optionsOf('一日一次', '一日多次');
  readonly reviews = optionsOf('否', '是').reverse();

  protected readonly taskService = inject(TaskService);
  private readonly basePageService = inject(BasePageService);
  private readonly orders = inject(Orders);
  private readonly overlays = inject(OverlayService);
  private readonly wheelService = inject(WheelService);
  private readonly calendar = inject(RangeCalendarService);
  private readonly eventsService = inject(EventsService);
  protected readonly work = new BegunWork('task', {
    read: () => {
      const { currentTask, task, currentDevices, awaited } = this;
      return { currentTask, task, devices: this.devices === currentDevices ? undefined : this.devices, awaited };
    },
    take: ({ currentTask, task, devices, awaited }) => {
      Object.assign(this.task, changesSince(currentTask, task));
      this.devices = devices ?? this.devices;
      if (awaited.length) this.taskDevices(awaited);
    },
  });
  private slot?: Subscription;
  private finding?: Subscription;

  constructor() {
    guardWork();
  }

  get choosers() {
    return this.task.periodType === PeriodType.Cycle ? [taskType, periodType, cycle] : [taskType, periodType];
  }

  get executor(): string {
    return namesOf(this.task.executorUserList);
  }

  get reviewer(): string {
    return namesOf(this.task.reviewUserList);
  }

  get isFindingDevices(): boolean {
    return this.finding?.closed === false;
  }

  get taskDate(): string {
    const { periodStartTime, periodEndTime } = this.task;
    return periodStartTime && `${dayOf(periodStartTime)}/${dayOf(periodEndTime)}`;
  }

  /** What is scanned or chosen while the form is open is meant for nobody. */
  ngOnInit(): void {
    this.slot = this.eventsService.newObservableEvent().subscribe();
  }

  ionViewWillLeave(): void {
    this.slot?.unsubscribe();
  }

  ngOnDestroy(): void {
    this.slot?.unsubscribe();
  }

  /** A new task has nothing to load. */
  loadTask(): Promise<void> {
    return Promise.resolve();
  }

  async openPicker(kind: keyof typeof wheels): Promise<void> {
    const { field, columns } = wheels[kind];
    const chosen = await this.wheelService.choose(() => [...columns]);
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
    const data = this.awaited.length ? this.awaited : pointsOf(this.devices);
    const chosen = await this.overlays.modal<number[], TaskSelectDeviceComponent>(TaskSelectDeviceComponent, { data });
    if (chosen?.length) this.taskDevices(chosen);
  }

  taskDevices(checkPointIds: number[]): void {
    this.clearDevice();
    this.awaited = checkPointIds;
    this.finding = this.taskService.taskDevices(checkPointIds).subscribe((devices) => {
      this.trouble = isMissing(devices) ? devices.why : '';
      if (isMissing(devices)) return;
      this.devices = devices;
      this.awaited = [];
    });
  }

  clearDevice(): void {
    this.finding?.unsubscribe();
    this.devices = [];
    this.awaited = [];
  }

  deleteDevice(index: number): void {
    this.devices = this.devices.filter((_, place) => place !== index);
  }

  reset(): void {
    this.clearDevice();
    this.task = structuredClone(this.currentTask);
    this.devices = this.currentDevices;
  }

  valid(): Promise<void> {
    return this.saving.run(async () => {
      if (!(await this.hasFoundDevices())) return;
      const message = missingIn(this.task, this.devices);
      if (message) this.basePageService.incomplete(message);
      else await this.submitForm();
    });
  }

  /** Who has chosen check points must not be told to choose some, only because their devices are still on the way. */
  private async hasFoundDevices(): Promise<boolean> {
    if (!this.awaited.length) return true;
    if (!this.isFindingDevices) this.taskDevices(this.awaited);
    const found = new Promise<void>((resolve) => this.finding?.add(resolve));
    await this.basePageService.whileLoading(found, { message: '提交中...' });
    if (this.awaited.length) void this.basePageService.toast({ message: this.trouble, duration: 2000 });
    return !this.awaited.length;
  }

  private async submitForm(): Promise<void> {
    const back = this.basePageService.wayBack();
    const request = this.taskService.addTask(toSent(this.task, this.devices));
    if (!(await this.orders.send(request, { ...this.outcome, shownBy: taskScreens }))) return;
    await this.work.end();
    back();
  }

  private async selectPeople(data: TaskUser[], title?: string): Promise<TaskUser[]> {
    const inputs = title ? { data, title } : { data };
    return (await this.overlays.modal<TaskUser[], TaskSelectUserComponent>(TaskSelectUserComponent, inputs)) ?? data;
  }
}

const namesOf = (people: TaskUser[]): string => people.map(({ userName }) => userName).join(';');
