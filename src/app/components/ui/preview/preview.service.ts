import { Injectable, inject } from '@angular/core';
import { OverlayService } from '@app/services/overlay.service';

/** The URL of an image, or an object that contains it. */
export type PreviewImage = string | { src: string };

@Injectable({ providedIn: 'root' })
export class PreviewService {
  private readonly overlays = inject(OverlayService);

  /** Shows the images full screen, starting with the one at `index`. */
  async open(images: PreviewImage[], index = 0): Promise<void> {
    const { PreviewComponent } = await import('./preview.component');
    await this.overlays.modal(PreviewComponent, { images, index });
  }
}
