/*
 * Asks for a text in an overlay and ends that overlay itself through `OverlayService`. The texts
 * around the field are inputs, and `describe` is both the input and the value that confirming
 * passes on.
 */
import { Component, Input, NgModule, inject } from '@angular/core';
import { BasePageService } from '@app/services/base-page.service';
import { OverlayService } from '@app/services/overlay.service';
import { LimitedTextModule } from '@app/components/ui/limited-text/limited-text.component';
import { UiModule } from '@app/components/ui/ui.module';

/** Dialog for entering a reason. Returns the text, or an empty string if the user cancels. */
@Component({
  selector: 'app-textarea-popover',
  templateUrl: 'textarea-popover.component.html',
  styleUrl: '../limited-text/writing-popover.scss',
  standalone: false,
})
export class TextareaPopoverComponent {
  @Input() describe = '';
  @Input() title = '描述';
  @Input() titleIconUrl = '';
  @Input() placeholder = '请输入故障描述(必填）';
  @Input() cancelText = '取消';
  @Input() okText = '确定';
  private readonly overlays = inject(OverlayService);
  private readonly basePageService = inject(BasePageService);

  cancel(): void {
    void this.overlays.cancel('');
  }

  confirm(): void {
    // Since an empty string is falsy, it leaves the dialog open and only shows a brief toast.
    // Confirming therefore can't produce the empty string that `cancel` passes on.
    if (this.describe) void this.overlays.close(this.describe);
    else void this.basePageService.toast({ message: '请输入通过理由', duration: 500 });
  }
}

@NgModule({
  declarations: [TextareaPopoverComponent],
  imports: [LimitedTextModule, UiModule],
  exports: [TextareaPopoverComponent],
})
export class TextareaPopoverModule {}
