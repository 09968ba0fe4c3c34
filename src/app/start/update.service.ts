import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { environment } from '../../environments/environment';
import { PhoneService } from '@app/platform/phone';
import { OverlayService } from '@app/services/overlay.service';
import { UserService } from '@app/services/user.service';
import { isOlder } from '@app/services/version';

/** Offers a newer version of the app, if there is one for this platform. */
@Injectable({ providedIn: 'root' })
export class UpdateService {
  private readonly userService = inject(UserService);
  private readonly phone = inject(PhoneService);
  private readonly overlays = inject(OverlayService);

  async checkVersion(): Promise<void> {
    const versions = await firstValueFrom(this.userService.getAppVersionList({ orderCols: ['createTime'], orderDesc: true }));
    const latest = versions.find(({ type }) => type === (this.phone.isIos ? 2 : 1));
    if (!latest?.versionNum || !isOlder(environment.version, latest.versionNum)) return;
    await this.openUpdate(latest.versionNum, latest.updateContent ?? '');
  }

  private async openUpdate(version: string, content: string): Promise<void> {
    const { UpdateComponent } = await import('./update.component');
    await this.overlays.modal(UpdateComponent, { version, content }, { cssClass: 'ui-dialog' });
  }
}
