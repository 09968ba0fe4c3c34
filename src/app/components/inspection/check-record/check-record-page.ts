import { Directive, OnInit, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { BasePageService } from '@app/services/base-page.service';
import { DeviceCheckRecord, Task, TaskCheckPoint } from '@app/services/task';
import { getTaskName, itemTip } from '@app/components/inspection/check-sheet/check-item-tips';
import { GestureEvent, RefreshablePage } from '@app/components/lists/refreshable-page';
import { PreviewService } from '@app/components/ui/preview/preview.service';

/** What was found at one check point of a work order. Where the record comes from is said by the screens that derive from it. */
@Directive()
export abstract class CheckRecordPage extends RefreshablePage implements OnInit {
  protected readonly route = inject(ActivatedRoute).snapshot.paramMap;
  readonly taskId = Number(this.route.get('taskId'));
  readonly checkPointId = Number(this.route.get('checkPointId'));
  readonly taskStatus = Number(this.route.get('taskStatus'));
  checkPoint?: TaskCheckPoint;
  task?: Task;
  devices: DeviceCheckRecord[] = [];
  imgLists: string[] = [];
  /** The kind of work order, for the items' tips. */
  title = '';
  /** What came in place of a record. */
  none?: readonly never[];
  /** Where the back button leads, if not to the screen below. */
  readonly backTo?: unknown[];
  /** Lets the user choose among the point's records, where he may. */
  chooseRecord?: () => void;
  /** Stands before the point's code. */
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

  protected show(checkPoint?: TaskCheckPoint, task?: Task, devices?: DeviceCheckRecord[], photos?: string[]): void {
    this.checkPoint = checkPoint;
    this.task = task;
    this.title = getTaskName(task?.taskType);
    this.devices = devices ?? [];
    this.imgLists = photos ?? [];
  }
}
