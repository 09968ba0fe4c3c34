import { Component, ViewChild, inject } from '@angular/core';
import { NavController, ViewDidEnter } from '@ionic/angular';
import { guardWork } from '@app/components/ui/back-button/swipe-back';
import { PhotoComponent } from '@app/components/ui/photo/photo.component';
import { BasePageService } from '@app/services/base-page.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { Orders } from '@app/services/orders';
import { Stay } from '@app/services/stay';
import { UserService } from '@app/services/user.service';

const mostPhotos = 4;

/** What the user wants to tell those who run the service. It stays as it is until it has arrived. */
@Component({ selector: 'app-feedback', templateUrl: 'feedback.page.html', styleUrl: 'feedback.page.scss', standalone: false })
export class FeedbackPage implements ViewDidEnter {
  suggestion = '';
  telephone = '';
  readonly total = 200;
  readonly mostPhotos = mostPhotos;
  readonly sending = new OneAtATime();
  @ViewChild(PhotoComponent) readonly photoComponent?: PhotoComponent;
  private readonly userService = inject(UserService);
  private readonly basePageService = inject(BasePageService);
  private readonly orders = inject(Orders);
  private readonly navigation = inject(NavController);
  private readonly stay = new Stay();
  private readonly holdWork = guardWork();

  /** How many characters there is room for. */
  get words(): number {
    return this.total - this.suggestion.length;
  }

  /** Who comes back after the first may write a second. */
  ionViewDidEnter(): void {
    this.holdWork(true);
  }

  submit(): Promise<void> {
    return this.sending.run(async () => {
      if (!this.suggestion) return this.basePageService.incomplete('请根据要求完善信息');
      const photos = this.photoComponent;
      if (photos && photos.images.length > mostPhotos) return this.tell('最多上传4张图片');
      const addresses = await photos?.startUpload().catch(() => undefined);
      if (photos && !addresses) return this.tell('图片上传失败');
      const isSent = await this.orders.send(this.userService.saveFeedback(this.request(addresses)), {
        refused: '提交失败',
      });
      if (!isSent) return;
      this.holdWork(false);
      if (!this.stay.over) void this.navigation.navigateForward('/frrdback-success');
    });
  }

  private request(addresses: string[] = []): Record<string, string> {
    const pictures = addresses.map((address, index) => [`imgUrl${index + 1}`, address] as const);
    return {
      content: this.suggestion,
      ...(this.telephone && { userPhone: this.telephone }),
      ...Object.fromEntries(pictures),
    };
  }

  private tell(message: string): void {
    void this.basePageService.toast({ message });
  }
}
