/*
 * Fetches the advert's address from the app info, loads the picture and the component side by
 * side, and opens them as a modal. Without an address, or after a failure, the app starts without
 * an advert.
 */
import { Injectable, inject } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { quotedPieces } from '@app/services/app-info';
import { OverlayService } from '@app/services/overlay.service';
import { UserService } from '@app/services/user.service';
import { isAtStart } from './at-start';

/** Shows an advert when the app starts, if there is one. */
@Injectable({ providedIn: 'root' })
export class AdvertService {
  private readonly userService = inject(UserService);
  private readonly router = inject(Router);
  private readonly overlays = inject(OverlayService);

  async getADImage(): Promise<void> {
    let isInUse = false;
    // Capturing on the document notices a touch even if a handler further down stops the event.
    document.addEventListener('pointerdown', () => (isInUse = true), { capture: true, once: true });
    try {
      const [item] = await firstValueFrom(this.userService.getAppInfo({ typeCode: 'AD' }));
      const img = quotedPieces(item?.content ?? '')[1];
      if (!img) return;
      const [{ AdComponent }] = await Promise.all([import('./ad.component'), load(img)]);
      // Checked only after loading, because the user may have touched or left the screen
      // meanwhile.
      if (!isInUse && isAtStart(this.router)) await this.overlays.modal(AdComponent, { img }, { animated: false });
    } catch {
      console.warn('The advert could not be loaded');
    }
  }
}

/** Loads an image in advance, so that it appears at once. */
async function load(address: string): Promise<void> {
  const picture = new Image();
  picture.src = address;
  // Rejects for a broken picture, so getADImage ends in its catch and opens no empty modal.
  await picture.decode();
}
