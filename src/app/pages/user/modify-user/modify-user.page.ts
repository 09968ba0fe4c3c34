import { Component, inject } from '@angular/core';
import { ViewWillLeave } from '@ionic/angular';
import { firstValueFrom } from 'rxjs';
import { preventSwipeBack } from '@app/components/ui/back-button/swipe-back';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { PhotoImage, PhotoService } from '@app/services/photo/photo.service';
import { isSuccess } from '@app/services/request/reply-envelope';
import { UserService, defaultAvatar } from '@app/services/user.service';

/** The user's name and picture. The tab that opened it shows the profile anew when it is left. */
@Component({
  selector: 'app-modify-user',
  templateUrl: 'modify-user.page.html',
  styleUrl: 'modify-user.page.scss',
  standalone: false,
})
export class ModifyUserPage implements ViewWillLeave {
  private readonly commonService = inject(CommonService);
  readonly user = this.commonService.user;
  userName = this.user.userName ?? '';
  readonly defaultAvatar = defaultAvatar;
  /** A new picture. */
  image?: PhotoImage;
  readonly saving = new OneAtATime();
  private readonly photoService = inject(PhotoService);
  private readonly userService = inject(UserService);
  private readonly basePageService = inject(BasePageService);

  constructor() {
    preventSwipeBack();
  }

  ionViewWillLeave(): void {
    this.commonService.resolve?.();
  }

  async pickAvatar(): Promise<void> {
    this.image = (await this.photoService.presentActionSheet({ watermark: false })) ?? this.image;
  }

  submit(): Promise<void> {
    return this.saving.run(async () => {
      const back = this.basePageService.wayBack();
      const reply = await this.save().catch(() => ({ msg: '图片上传失败' }));
      if (isSuccess(reply)) back();
      else void this.basePageService.toast({ message: reply.msg || '保存失败' });
    });
  }

  private async save() {
    const [headPortrait] = this.image ? await this.photoService.startUpload([this.image], { packageName: 'photo' }) : [];
    const { userName, user } = this;
    return firstValueFrom(this.userService.modifyUser({ id: String(user.id), userName, ...(headPortrait && { headPortrait }) }));
  }
}
