import { Component, Input, inject } from '@angular/core';
import { ThresholdValues } from '@app/services/electrical-fire.service';
import { OverlayService } from '@app/services/overlay.service';
import { thresholdGroups, usualThresholds } from './thresholds';

/** Where the user types all thresholds of a monitor. They are taken as they are typed. */
@Component({ selector: 'app-threshold', templateUrl: 'threshold.page.html', standalone: false })
export class ThresholdPage {
  @Input() pointForm: ThresholdValues = usualThresholds();
  readonly groups = thresholdGroups;
  private readonly overlays = inject(OverlayService);

  resect(): void {
    this.pointForm = usualThresholds();
  }

  vaild(): void {
    void this.overlays.close(this.pointForm);
  }

  close(): void {
    void this.overlays.close();
  }
}
