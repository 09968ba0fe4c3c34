/*
 * Collects a reviewer's opinion, a new end date and optionally new executors, and sends them as a
 * rejection of one work order. RecordForm holds the values: the page opens it with the work
 * order's id, the people picker writes into it, and reviewTask submits it. The submit goes through
 * the form's check and save callbacks to the prepared review, whose arrived check is handed over
 * along with it.
 */
import { Component, OnInit, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { PeopleChoice, TaskSelectDepartmentComponent } from '@app/components/ui/people-picker/task-select-department.component';
import { BasePageService } from '@app/services/base-page.service';
import { RecordForm } from '@app/services/kept/record-form';
import { OverlayService } from '@app/services/overlay.service';
import { OrgUserNode, ReviewStatus, isSubmitted } from '@app/services/task';
import { TaskService } from '@app/services/task.service';

const empty = {
  executorUserList: [] as OrgUserNode[],
  /** "YYYY-MM-DD" */
  periodEndTime: '',
  reviewOpinion: '',
};

/** Form in which a reviewer rejects a work order. */
@Component({
  selector: 'app-reject-job',
  templateUrl: 'reject-job.page.html',
  standalone: false,
})
export class RejectJobPage implements OnInit {
  readonly taskId = Number(inject(ActivatedRoute).snapshot.paramMap.get('taskId'));
  readonly form = new RecordForm('orderRejection', {
    empty,
    // Executors are not checked, so a rejection without any chosen people is accepted.
    findProblem: ({ reviewOpinion, periodEndTime }) => (reviewOpinion && periodEndTime ? undefined : '请完善信息'),
    // The review field is initialized further down. That works because this callback reads it only
    // when the form is saved, not while the form is being created.
    save: (review) => this.review.send({ ...review, reviewStatus: ReviewStatus.Rejected, taskIds: [this.taskId] }),
  });

  private readonly taskService = inject(TaskService);
  /**
   * Must stay below taskService, because field initializers run in order. A work order that no
   * longer counts as submitted is the sign that the rejection took effect.
   */
  private readonly review = this.taskService.prepareReview(this.taskId, (task) => !isSubmitted(task));
  private readonly basePageService = inject(BasePageService);
  private readonly overlays = inject(OverlayService);

  get executor(): string {
    return this.form.value.executorUserList.map(({ orgName }) => orgName).join(';');
  }

  ngOnInit(): void {
    void this.form.open(this.taskId);
  }

  async selectDepartment(): Promise<void> {
    const data = this.form.value.executorUserList.map(({ id }) => id);
    const choice = await this.overlays.modal<PeopleChoice, TaskSelectDepartmentComponent>(TaskSelectDepartmentComponent, {
      data,
    });
    // Closing the picker without a choice keeps the previous executors, whereas a choice replaces
    // the whole list.
    if (choice) this.form.value.executorUserList = choice.selected;
  }

  cancel(): void {
    this.basePageService.back();
  }

  reviewTask(): Promise<void> {
    return this.form.submit({
      done: '驳回成功',
      shownBy: ['DeviceListPage', 'TaskListPage'],
      isRepeatable: true,
      arrived: this.review.arrived,
    });
  }
}
