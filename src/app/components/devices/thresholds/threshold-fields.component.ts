import { Component, Input, inject } from '@angular/core';
import { OverlayService } from '@app/services/overlay.service';
import { ThresholdValues } from '@app/services/electrical-fire.service';
import { ThresholdPage } from './threshold.page';
import { Thresholds, summaryOf, thresholdGroups } from './thresholds';

/** Form rows for the thresholds of a monitor; each opens all of them. */
@Component({
  selector: 'app-threshold-fields',
  template: `
    @for (group of groups; track group.title) {
      <button type="button" class="ui-field required" (click)="openYu()">
        <span>{{ group.summary }}</span>
        <span class="value">{{ summaryOf(group, thresholds.values) }}</span>
        <ion-icon name="chevron-forward" />
      </button>
    }
  `,
  styleUrl: '../device-form/device-form.scss',
  standalone: false,
})
export class ThresholdFieldsComponent {
  @Input({ required: true }) thresholds!: Thresholds;
  readonly groups = thresholdGroups;
  readonly summaryOf = summaryOf;
  private readonly overlays = inject(OverlayService);

  async openYu(): Promise<void> {
    const { thresholds } = this;
    const inputs = { pointForm: { ...thresholds.values } };
    const values = await this.overlays.form<ThresholdValues, ThresholdPage>(ThresholdPage, inputs, {});
    if (values) thresholds.values = values;
  }
}
