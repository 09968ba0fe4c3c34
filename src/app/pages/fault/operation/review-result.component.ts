import { Component, Input } from '@angular/core';

export interface ReviewResult {
  /** 1 yes, 2 no. */
  runSystem: number;
  excludeFault: number;
}

/** Form section for the result of a review: whether the system runs, and whether the fault is gone. */
@Component({
  selector: 'app-review-result',
  template: `
    <div class="ui-field required">
      <span>是否恢复系统运行</span>
      <app-options aria-label="是否恢复系统运行" [options]="answers" [(value)]="result.runSystem" />
    </div>
    <div class="ui-field required">
      <span>是否排除故障</span>
      <app-options aria-label="是否排除故障" [options]="answers" [(value)]="result.excludeFault" />
    </div>
  `,
  standalone: false,
})
export class ReviewResultComponent {
  @Input({ required: true }) result!: ReviewResult;
  readonly answers = [
    { text: '是', value: 1 },
    { text: '否', value: 2 },
  ];
}
