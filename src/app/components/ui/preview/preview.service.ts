import { Injectable, inject } from '@angular/core';
import { OverlayService } from '@app/services/overlay.service';

/** An address, or anything that carries one. */
export type PreviewImage = string | { src: string };

@Injectable({ providedIn: 'root' })
export class PreviewService {
  private readonly overlays = inject(OverlayService);

  /** Shows the images full screen, that at `index` first. */
  async open(images: PreviewImage[], index = 0): Promise<void> {
    const { PreviewComponent } = await import('./preview.component');
    await this.overlays.modal(PreviewComponent, { images, index });
  }
}
