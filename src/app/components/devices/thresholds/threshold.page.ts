/*
 * Edits `pointForm` and hands it to the opener through the overlay service when the user confirms.
 */
import { Component, Input, inject } from '@angular/core';
import { ThresholdValues } from '@app/services/electrical-fire.service';
import { OverlayService } from '@app/services/overlay.service';
import { thresholdGroups, usualThresholds } from './thresholds';

/** Form for all thresholds of a monitor. The values are not validated. */
@Component({ selector: 'app-threshold', templateUrl: 'threshold.page.html', standalone: false })
export class ThresholdPage {
  @Input() pointForm: ThresholdValues = usualThresholds();
  readonly groups = thresholdGroups;
  private readonly overlays = inject(OverlayService);

  resect(): void {
    // Replaces the whole object with fresh defaults, which still have to be confirmed.
    this.pointForm = usualThresholds();
  }

  vaild(): void {
    void this.overlays.close(this.pointForm);
  }

  close(): void {
    // Closes without a value, which the opener treats as no change.
    void this.overlays.close();
  }
}
