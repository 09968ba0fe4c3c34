import { Injectable, Type, inject } from '@angular/core';
import type { ModalOptions, PopoverOptions } from '@ionic/angular';
import { ModalController } from '@ionic/angular/modal-controller';
import { PopoverController } from '@ionic/angular/popover-controller';
import { ScreenStack } from './screen-stack';

type Overlay = HTMLIonModalElement | HTMLIonPopoverElement;
type Inputs<C> = Partial<{ [K in keyof C]: C[K] }>;

/** Opens a screen's own overlays. Each answers with one value, or with nothing when it was left without a choice. */
@Injectable({ providedIn: 'root' })
export class OverlayService {
  /** The topmost last. */
  private readonly opened: Overlay[] = [];
  /** What is about to show: a second tap on the button that opens it does nothing. */
  private readonly opening = new Set<Type<unknown>>();
  private readonly modals = inject(ModalController);
  private readonly popovers = inject(PopoverController);
  private readonly screens = inject(ScreenStack);

  modal<R, C = unknown>(component: Type<C>, inputs?: Inputs<C>, options?: Partial<ModalOptions>): Promise<R | undefined> {
    const componentProps = inputs as ModalOptions['componentProps'];
    return this.answerOf<R>(component, () => this.modals.create({ component, componentProps, ...options }));
  }

  /** A modal that rises from the bottom edge, as high as what it shows. */
  sheet<R, C = unknown>(component: Type<C>, inputs?: Inputs<C>): Promise<R | undefined> {
    return this.modal<R, C>(component, inputs, { cssClass: 'app-sheet' });
  }

  /** A sheet in which the user writes: it rides on the keyboard, and neither a tap beside it nor a notice loses his words. */
  async form<R, C = unknown>(component: Type<C>, inputs?: Inputs<C>): Promise<R | undefined> {
    if (this.opening.has(component)) return undefined;
    const release = this.screens.holdShown();
    return this.modal<R, C>(component, inputs, { cssClass: 'app-sheet', backdropDismiss: false }).finally(release);
  }

  popover<R, C = unknown>(component: Type<C>, event?: Event, inputs?: Inputs<C>): Promise<R | undefined> {
    const componentProps = inputs as PopoverOptions['componentProps'];
    return this.answerOf<R>(component, () => this.popovers.create({ component, event, componentProps }));
  }

  /** Called by the overlay itself to close with its answer. */
  async close(answer?: unknown): Promise<void> {
    await this.opened.at(-1)?.dismiss(answer);
  }

  private async answerOf<R>(component: Type<unknown>, create: () => Promise<Overlay>): Promise<R | undefined> {
    if (this.opening.has(component)) return undefined;
    this.opening.add(component);
    const overlay = await this.present(create).finally(() => this.opening.delete(component));
    try {
      return (await overlay.onDidDismiss<R>()).data;
    } finally {
      this.opened.splice(this.opened.indexOf(overlay), 1);
    }
  }

  private async present(create: () => Promise<Overlay>): Promise<Overlay> {
    const overlay = await create();
    this.opened.push(overlay);
    await overlay.present();
    nameOverlay(overlay);
    return overlay;
  }
}

/** Sets the accessible name of an overlay, and the role that Ionic's popovers lack. */
function nameOverlay(overlay: Overlay): void {
  const dialog = overlay.shadowRoot?.querySelector('[role=dialog]') ?? overlay;
  const heading = overlay.querySelector('ion-title, h1, h2, caption')?.textContent?.trim();
  dialog.setAttribute('role', 'dialog');
  dialog.setAttribute('aria-label', heading || '请选择');
}
