import { Directive, OnInit, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { BasePageService } from '@app/services/base-page.service';
import { DeviceCheckRecord, Task, TaskCheckPoint } from '@app/services/task';
import { getTaskName, itemTip } from '@app/components/inspection/check-sheet/check-item-tips';
import { CheckType } from '@app/components/inspection/check-sheet/check-sheet';
import { GestureEvent, RefreshablePage } from '@app/components/lists/refreshable-page';
import { PreviewService } from '@app/components/ui/preview/preview.service';

/** Base class of screens that show the inspection results of a check point in a work order. Subclasses load the record. */
@Directive()
export abstract class CheckRecordPage extends RefreshablePage implements OnInit {
  protected readonly route = inject(ActivatedRoute).snapshot.paramMap;
  readonly taskId = Number(this.route.get('taskId'));
  readonly checkPointId = Number(this.route.get('checkPointId'));
  readonly taskStatus = Number(this.route.get('taskStatus'));
  checkPoint?: TaskCheckPoint;
  task?: Partial<Task>;
  devices: DeviceCheckRecord[] = [];
  imgLists: string[] = [];
  /** Kind of work order, shown in the tips of the check items. */
  title = '';
  /** Set if there is no record to show. `app-no-data` uses it to distinguish a missing record from a failed request. */
  none?: readonly never[];
  /** Route that the back button opens; by default, the previous screen. */
  readonly backTo?: unknown[];
  /** Lets the user select another record of this check point. Undefined if there is only one. */
  chooseRecord?: () => void;
  /** Text before the code of the check point. */
  readonly codeLabel: string = '';
  readonly tip = itemTip;

  protected readonly basePageService = inject(BasePageService);
  private readonly gallery = inject(PreviewService);

  abstract get executors(): string;
  abstract loadData(event?: GestureEvent): void;

  ngOnInit(): void {
    this.loadData();
  }

  doRefresh(event?: GestureEvent): void {
    this.loadData(event);
  }

  preview(index: number): void {
    void this.gallery.open(this.imgLists, index);
  }

  protected show(checkPoint?: TaskCheckPoint, task?: Partial<Task>, devices?: DeviceCheckRecord[], photos?: string[]): void {
    this.checkPoint = checkPoint;
    this.task = task;
    this.title = getTaskName(task?.taskType);
    this.devices = devices ?? [];
    for (const item of this.devices.flatMap((device) => device.checkItemTaskList ?? [])) item.checkType ??= CheckType.Judged;
    this.imgLists = photos ?? [];
  }
}
