import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { PeopleChoice, TaskSelectDepartmentComponent } from '@app/components/ui/people-picker/task-select-department.component';
import { BasePageService } from '@app/services/base-page.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { Orders } from '@app/services/orders';
import { OverlayService } from '@app/services/overlay.service';
import { OrgUserNode, ReviewStatus } from '@app/services/task';
import { TaskService } from '@app/services/task.service';
import { holdWork } from '@app/services/unsaved-work';

/** Form in which a reviewer rejects a work order. */
@Component({
  selector: 'app-reject-job',
  templateUrl: 'reject-job.page.html',
  standalone: false,
})
export class RejectJobPage {
  readonly taskId = Number(inject(ActivatedRoute).snapshot.paramMap.get('taskId'));
  executorUserList: OrgUserNode[] = [];
  /** "YYYY-MM-DD" */
  periodEndTime = '';
  reviewOpinion = '';
  readonly saving = new OneAtATime();

  private readonly taskService = inject(TaskService);
  private readonly basePageService = inject(BasePageService);
  private readonly orders = inject(Orders);
  private readonly overlays = inject(OverlayService);

  constructor() {
    holdWork();
  }

  get executor(): string {
    return this.executorUserList.map(({ orgName }) => orgName).join(';');
  }

  async selectDepartment(): Promise<void> {
    const data = this.executorUserList.map(({ id }) => id);
    const choice = await this.overlays.modal<PeopleChoice, TaskSelectDepartmentComponent>(TaskSelectDepartmentComponent, {
      data,
    });
    if (choice) this.executorUserList = choice.selected;
  }

  cancel(): void {
    this.basePageService.back();
  }

  async reviewTask(): Promise<void> {
    if (!this.reviewOpinion || !this.periodEndTime) return this.basePageService.incomplete('请完善信息');
    await this.saving.run(async () => {
      const { reviewOpinion, periodEndTime, executorUserList } = this;
      const back = this.basePageService.wayBack();
      const review = {
        reviewStatus: ReviewStatus.Rejected,
        taskIds: [this.taskId],
        reviewOpinion,
        executorUserList,
        periodEndTime,
      };
      const arrived = () => this.taskService.hasChanged(this.taskId, { isReview: 1 });
      const outcome = { done: '驳回成功', shownBy: ['DeviceListPage', 'TaskListPage'], arrived };
      if (await this.orders.send(this.taskService.reviewTask(review), outcome)) back();
    });
  }
}
