import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { quotedPieces } from '@app/services/app-info';
import { OverlayService } from '@app/services/overlay.service';
import { UserService } from '@app/services/user.service';

/** The picture that covers the start. Without one, or without an answer, the app simply starts. */
@Injectable({ providedIn: 'root' })
export class AdvertService {
  private readonly userService = inject(UserService);
  private readonly overlays = inject(OverlayService);

  async getADImage(): Promise<void> {
    let began = false;
    document.addEventListener('pointerdown', () => (began = true), { capture: true, once: true });
    try {
      const [item] = await firstValueFrom(this.userService.getAppInfo({ typeCode: 'AD' }));
      const picture = quotedPieces(item?.content ?? '')[1];
      if (!picture) return;
      await load(picture);
      // Who uses the app already has no use for it.
      if (!began) await this.showAD(picture);
    } catch {
      console.warn('No advert');
    }
  }

  private async showAD(img: string): Promise<void> {
    const { AdComponent } = await import('./ad.component');
    await this.overlays.modal(AdComponent, { img }, { animated: false });
  }
}

/** Fetches a picture, so that it is there when it shall be shown. */
async function load(address: string): Promise<void> {
  const picture = new Image();
  picture.src = address;
  await picture.decode();
}
