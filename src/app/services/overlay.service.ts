import { Injectable, Type, inject } from '@angular/core';
import type { ModalOptions, PopoverOptions } from '@ionic/angular';
import { ModalController } from '@ionic/angular/modal-controller';
import { PopoverController } from '@ionic/angular/popover-controller';

type Overlay = HTMLIonModalElement | HTMLIonPopoverElement;
type Inputs<C> = Partial<{ [K in keyof C]: C[K] }>;

/** Opens a screen's own overlays. Each answers with one value, or with nothing when it was left without a choice. */
@Injectable({ providedIn: 'root' })
export class OverlayService {
  /** The topmost last. */
  private readonly opened: Overlay[] = [];
  private readonly modals = inject(ModalController);
  private readonly popovers = inject(PopoverController);

  async modal<R, C = unknown>(component: Type<C>, inputs?: Inputs<C>, options?: Partial<ModalOptions>): Promise<R | undefined> {
    const modal = await this.modals.create({ component, componentProps: inputs as ModalOptions['componentProps'], ...options });
    return this.answerOf<R>(modal);
  }

  /** A modal that rises from the bottom edge, as high as what it shows. */
  sheet<R, C = unknown>(component: Type<C>, inputs?: Inputs<C>): Promise<R | undefined> {
    return this.modal<R, C>(component, inputs, { cssClass: 'app-sheet' });
  }

  async popover<R, C = unknown>(
    component: Type<C>,
    event?: Event,
    inputs?: Inputs<C>,
    options?: Partial<PopoverOptions>,
  ): Promise<R | undefined> {
    const popover = await this.popovers.create({
      component,
      event,
      componentProps: inputs as PopoverOptions['componentProps'],
      ...options,
    });
    return this.answerOf<R>(popover);
  }

  /** Called by the overlay itself to close with its answer. */
  async close(answer?: unknown): Promise<void> {
    await this.opened.at(-1)?.dismiss(answer);
  }

  private async answerOf<R>(overlay: Overlay): Promise<R | undefined> {
    this.opened.push(overlay);
    try {
      await overlay.present();
      return (await overlay.onDidDismiss<R>()).data;
    } finally {
      this.opened.splice(this.opened.indexOf(overlay), 1);
    }
  }
}
