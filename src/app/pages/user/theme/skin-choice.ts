import { Injectable, inject } from '@angular/core';
import { firstValueFrom, map } from 'rxjs';
import { AppInfo, quotedPieces } from '@app/services/app-info';
import { CommonService } from '@app/services/common.service';
import { Orders } from '@app/services/orders';
import { isMissing, missingBy } from '@app/services/request/readers';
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
  private readonly orders = inject(Orders);
  /** Resolves after the last save. Each save waits for the previous one, so that the profile contains the latest selection. */
  private saved: Promise<void> = Promise.resolve();

  apply(themeImgUrl: string): Promise<void> {
    const { id = 0 } = this.commonService.user;
    void this.themeService.setActiveTheme(themeImgUrl);
    this.themeService.chosen.set(id, themeImgUrl);
    const save = () => this.save(id, themeImgUrl);
    return (this.saved = this.saved.then(save, save));
  }

  private async save(id: number, themeImgUrl: string): Promise<void> {
    const { chosen } = this.themeService;
    const { loginName } = this.commonService.user;
    const profile = () => this.userService.getUser(loginName);
    const order = {
      done: '设置成功',
      record: 'skin',
      inBackground: true,
      content: themeImgUrl,
      isRepeatable: true,
      isUpdate: true,
      arrived: () =>
        profile().pipe(map((user) => (user && !isMissing(user) ? (user.themeImgUrl ?? '') === themeImgUrl : missingBy(user)))),
    };
    const isSaved = await this.orders.send(this.userService.modifyUser({ id, themeImgUrl }), order).finally(() => {
      if (chosen.get(id) === themeImgUrl) chosen.delete(id);
    });
    const user = isSaved ? undefined : await firstValueFrom(profile());
    if (user && !isMissing(user)) await this.commonService.setUser(user);
  }
}
