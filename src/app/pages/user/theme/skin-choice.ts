import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppInfo, quotedPieces } from '@app/services/app-info';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { ThemeService } from '@app/services/theme.service';
import { UserService } from '@app/services/user.service';

/** Returns the URLs of a skin's pictures: a thumbnail, and a screenshot. */
export const picturesOf = ({ content }: AppInfo): string[] => quotedPieces(content).filter((piece) => piece.includes('http'));

/** Applies a skin immediately, and saves it in the user's profile for his other phones. */
@Injectable({ providedIn: 'root' })
export class SkinChoice {
  private readonly themeService = inject(ThemeService);
  private readonly userService = inject(UserService);
  private readonly commonService = inject(CommonService);
  private readonly basePageService = inject(BasePageService);
  /** Resolves after the last save. Each save waits for the previous one, so that the profile contains the latest selection. */
  private saved: Promise<void> = Promise.resolve();

  apply(themeImgUrl: string): Promise<void> {
    const { id = 0 } = this.commonService.user;
    void this.themeService.setActiveTheme(themeImgUrl);
    this.themeService.chosen.set(id, themeImgUrl);
    return (this.saved = this.saved.then(() => this.save(id, themeImgUrl)));
  }

  private async save(id: number, themeImgUrl: string): Promise<void> {
    const { chosen } = this.themeService;
    // Without a response, the session has ended.
    const reply = await firstValueFrom(this.userService.modifyUser({ id, themeImgUrl }), { defaultValue: {} });
    if (chosen.get(id) === themeImgUrl) chosen.delete(id);
    if (this.basePageService.accepted(reply)) void this.basePageService.toast({ message: '设置成功' });
  }
}
