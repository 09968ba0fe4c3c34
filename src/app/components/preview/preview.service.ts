import { Injectable, inject } from '@angular/core';
import { ModalController } from '@ionic/angular';

/** An address, or anything that carries one. */
export type PreviewImage = string | { src: string };

@Injectable({ providedIn: 'root' })
export class PreviewService {
  private readonly modals = inject(ModalController);

  /** Shows the images full screen, that at `index` first. */
  async open(images: PreviewImage[], index = 0): Promise<void> {
    const { PreviewComponent } = await import('./preview.component');
    const gallery = await this.modals.create({ component: PreviewComponent, componentProps: { images, index } });
    await gallery.present();
  }
}
