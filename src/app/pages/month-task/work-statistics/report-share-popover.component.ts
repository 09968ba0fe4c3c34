/*
 * Offers to share a monthly report to a WeChat chat, the WeChat timeline or QQ. Both clients go
 * through `share`, which first checks that the app is installed and then passes the link to the
 * given function. The link is built from the three inputs, which the opener of the popover
 * supplies.
 */
import { Component, Input, inject } from '@angular/core';
import { QqService } from '@app/platform/qq';
import { SharedLink, WeChatScene, WeChatService } from '@app/platform/we-chat';
import { BasePageService } from '@app/services/base-page.service';
import { OverlayService } from '@app/services/overlay.service';
import { environment } from '../../../../environments/environment';

/** Popover to share the link to a monthly report. The link contains no access token. */
@Component({
  selector: 'app-share',
  template: `
    <div>
      <button type="button" (click)="weChatShare(scene.Session)"><img src="assets/svg/share-chat.svg" alt="" />微信</button>
      <button type="button" (click)="weChatShare(scene.Timeline)">
        <img src="assets/svg/share-timeline.svg" alt="" />朋友圈
      </button>
      <button type="button" (click)="qqShare()"><img src="assets/svg/share-qq.svg" alt="" />QQ</button>
    </div>
    <button type="button" class="cancel" (click)="cancel()">取消</button>
  `,
  styleUrl: 'report-share-popover.component.scss',
  standalone: false,
})
export class ReportSharePopoverComponent {
  @Input() projectId: number | '' = '';
  /** "YYYY-MM" */
  @Input() date = '';
  @Input() projectName = '';
  /**
   * Templates can reach only members of the class, so the enum is exposed as a field.
   */
  readonly scene = WeChatScene;
  private readonly weChat = inject(WeChatService);
  private readonly qq = inject(QqService);
  private readonly basePageService = inject(BasePageService);
  private readonly overlays = inject(OverlayService);

  weChatShare(scene: WeChatScene): Promise<void> {
    return this.share(this.weChat, (link) => this.weChat.shareLink(link, scene));
  }

  qqShare(): Promise<void> {
    return this.share(this.qq, (link) => this.qq.shareLink(link));
  }

  cancel(): void {
    void this.overlays.close();
  }

  /**
   * Computed on each access from the current inputs. `Number` drops the leading zero of the month,
   * so `2024-05` appears as 5 in the description, while the address keeps the full date.
   */
  private get link(): SharedLink {
    const { projectId, date, projectName } = this;
    const { reportWebUrl } = environment;
    return {
      title: `一份来自${projectName}的维保月报，请查收`,
      description: `${Number(date.split('-')[1])}月份维保月报，请及时查看`,
      thumbnail: `${reportWebUrl}/img/share.png`,
      url: `${reportWebUrl}/record/share5.html?projectId=${projectId}&date=${date}`,
    };
  }

  /**
   * Takes the sending step as a function because the WeChat call needs a scene and the QQ call
   * doesn't.
   */
  private async share(client: { isInstalled: () => Promise<boolean> }, send: (link: SharedLink) => Promise<void>): Promise<void> {
    // Without the client the user gets a hint to install it, and nothing is sent.
    if (!(await client.isInstalled())) return this.basePageService.toast({ message: '请先安装客户端' });
    // A failed share is only logged, so the user sees no message from here.
    await send(this.link).catch((error: unknown) => console.warn('Nothing was shared', error));
  }
}
