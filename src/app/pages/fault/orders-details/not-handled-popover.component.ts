/*
 * Lets the user write a reason and returns it through `OverlayService`. The details page goes on
 * only if the answer contains `auditOpinion`, so confirming an empty text still closes the fault.
 */
import { Component, inject } from '@angular/core';
import { OverlayService } from '@app/services/overlay.service';

/** Popover to close a fault without a repair. The reason is optional. */
@Component({
  selector: 'app-textarea-popver',
  template: `
    <h2>不予处理</h2>
    <app-limited-text placeholder="请输入审核意见" [(text)]="auditOpinion" />
    <div class="buttons">
      <ion-button color="light" (click)="cancel()">取消</ion-button>
      <ion-button (click)="confirm()">确定</ion-button>
    </div>
  `,
  styleUrl: '../../../components/ui/limited-text/writing-popover.scss',
  standalone: false,
})
export class NotHandledPopoverComponent {
  /**
   * The details page passes in the text of an earlier attempt under this name.
   */
  auditOpinion = '';
  private readonly overlays = inject(OverlayService);

  cancel(): void {
    void this.overlays.cancel({});
  }

  confirm(): void {
    const { auditOpinion } = this;
    void this.overlays.close({ auditOpinion });
  }
}
