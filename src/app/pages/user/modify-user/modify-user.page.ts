/*
 * Edits the user's name and picture through a RecordForm that reads the stored profile, uploads
 * the picture and saves the result. The page itself acts as the form's photo box: a picked image
 * replaces the one in the form, and the upload returns its URL for the portraits field. Only a
 * picture that differs from the stored one is sent.
 */
import { Component, OnInit, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { ViewWillLeave } from '@ionic/angular';
import { map } from 'rxjs';
import { CommonService } from '@app/services/common.service';
import { RecordForm } from '@app/services/kept/record-form';
import { PhotoService } from '@app/services/photo/photo.service';
import { isMissing } from '@app/services/request/readers';
import { User } from '@app/services/session/signed-in-state';
import { UserService, defaultAvatar } from '@app/services/user.service';

/** Form to edit the user's name and picture. The profile tab reloads when it closes. */
@Component({
  selector: 'app-modify-user',
  templateUrl: 'modify-user.page.html',
  styleUrl: 'modify-user.page.scss',
  standalone: false,
})
export class ModifyUserPage implements OnInit, ViewWillLeave {
  /**
   * Query parameters are strings, so the id is text here, too.
   */
  readonly user = inject(ActivatedRoute).snapshot.queryParams as Record<keyof User, string>;
  readonly defaultAvatar = defaultAvatar;
  private readonly photoService = inject(PhotoService);
  private readonly userService = inject(UserService);
  private readonly commonService = inject(CommonService);
  readonly form = new RecordForm('profile', {
    empty: { userName: '', portraits: [] as string[] },
    read: () =>
      this.userService.getUser(this.commonService.user.loginName ?? '').pipe(
        map((found) => {
          // A missing result is passed on unchanged, so that the form does not take it for a
          // profile. If the reply is merely empty, the signed-in user's data is used instead.
          if (isMissing(found)) return found;
          const { userName, headPortrait = '' } = found ?? this.commonService.user;
          return { userName, portraits: [headPortrait] };
        }),
      ),
    photos: { box: () => this, field: 'portraits' },
    save: ({ userName, portraits }, stored) => {
      // Finds the first portrait that was not stored before. If a.jpg was stored and b.jpg is now
      // in the list, b.jpg is sent; if a.jpg is still there, headPortrait is undefined.
      const headPortrait = portraits.find((url) => !stored.portraits.includes(url));
      return this.userService.modifyUser({ id: this.user.id, userName, headPortrait });
    },
  });

  /** False if photos are disabled, because a new picture could not be uploaded. */
  get canPick(): boolean {
    return !this.photoService.noPermission;
  }

  ngOnInit(): void {
    void this.form.open();
  }

  ionViewWillLeave(): void {
    this.commonService.resolve?.();
  }

  async pickAvatar(): Promise<void> {
    const image = await this.photoService.presentActionSheet({ watermark: false });
    // Replaces the first image, or inserts one if the list is empty, so picking again does not add
    // a second picture. Cancelling keeps the current one.
    if (image) this.form.images.splice(0, 1, image);
  }

  async startUpload(): Promise<string[]> {
    const { images } = this.form;
    return images.length ? this.photoService.startUpload(images, { packageName: 'photo' }) : [];
  }

  submit(): Promise<void> {
    return this.form.submit({ refused: '保存失败' });
  }
}
