import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { ViewWillLeave } from '@ionic/angular';
import { firstValueFrom } from 'rxjs';
import { guardWork } from '@app/components/ui/back-button/swipe-back';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { Orders } from '@app/services/orders';
import { PhotoImage, PhotoService } from '@app/services/photo/photo.service';
import { User } from '@app/services/session/signed-in-state';
import { UserService, defaultAvatar } from '@app/services/user.service';

/** The user's name and picture. The tab that opened it shows the profile anew when it is left. */
@Component({
  selector: 'app-modify-user',
  templateUrl: 'modify-user.page.html',
  styleUrl: 'modify-user.page.scss',
  standalone: false,
})
export class ModifyUserPage implements ViewWillLeave {
  readonly user = inject(ActivatedRoute).snapshot.queryParams as Partial<User>;
  userName = this.user.userName ?? '';
  readonly defaultAvatar = defaultAvatar;
  /** A new picture. */
  image?: PhotoImage;
  readonly saving = new OneAtATime();
  private readonly photoService = inject(PhotoService);
  private readonly userService = inject(UserService);
  private readonly commonService = inject(CommonService);
  private readonly basePageService = inject(BasePageService);
  private readonly orders = inject(Orders);

  constructor() {
    guardWork();
  }

  /** A picture that can't be sent is not asked for. */
  get canPick(): boolean {
    return !this.photoService.noPermission;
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
      const saving = () => this.save().catch(() => ({ msg: '图片上传失败' }));
      if (await this.orders.send(saving, { refused: '保存失败' })) back();
    });
  }

  private async save() {
    const [headPortrait] = this.image ? await this.photoService.startUpload([this.image], { packageName: 'photo' }) : [];
    const { userName, user } = this;
    return firstValueFrom(this.userService.modifyUser({ id: user.id, userName, ...(headPortrait && { headPortrait }) }));
  }
}
