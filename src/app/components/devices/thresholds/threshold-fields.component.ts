/*
 * Shows one summary line per threshold group and lets the user edit all groups in an overlay. The
 * result is written into the `Thresholds` object received from the parent, so the parent sees it
 * without an output event.
 */
import { Component, Input, inject } from '@angular/core';
import { OverlayService } from '@app/services/overlay.service';
import { ThresholdValues } from '@app/services/electrical-fire.service';
import { ThresholdPage } from './threshold.page';
import { ThresholdGroup, Thresholds, summaryOf, thresholdGroups } from './thresholds';

/** Form rows that show the thresholds of a monitor. Tapping one opens the form for all of them. */
@Component({
  selector: 'app-threshold-fields',
  template: `
    @for (group of groups; track group.title) {
      <app-field class="required" [label]="group.summary" [value]="textOf(group)" (picked)="openYu()" />
    }
  `,
  standalone: false,
})
export class ThresholdFieldsComponent {
  @Input({ required: true }) thresholds!: Thresholds;
  readonly groups = thresholdGroups;
  private readonly overlays = inject(OverlayService);

  /** Allows line breaks after commas. */
  textOf(group: ThresholdGroup): string {
    // The zero-width space is for display only; the stored values stay unchanged.
    return summaryOf(group, this.thresholds.values).replaceAll(',', ',\u200b');
  }

  async openYu(): Promise<void> {
    const { thresholds } = this;
    // A copy, so that typing in the overlay doesn't change the monitor before the user confirms.
    const inputs = { pointForm: { ...thresholds.values } };
    const values = await this.overlays.form<ThresholdValues, ThresholdPage>(ThresholdPage, inputs, {});
    // Closing without a result keeps the old values.
    if (values) thresholds.values = values;
  }
}
