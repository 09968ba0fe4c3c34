import { Injectable, Type, inject } from '@angular/core';
import type { ModalOptions, PopoverOptions } from '@ionic/angular';
import { ModalController } from '@ionic/angular/modal-controller';
import { PopoverController } from '@ionic/angular/popover-controller';
import { closedByApp } from './open-dialogs';
import { LeaveQuestion } from './leave-question';
import { ScreenStack } from './screen-stack';
import { UnsavedWork, watchInput } from './unsaved-work';

type Overlay = HTMLIonModalElement | HTMLIonPopoverElement;
/** The role of a dialog that was closed with its cancel button. */
const cancelled = 'cancel';

type Inputs<C> = Partial<{ [K in keyof C]: C[K] }>;

interface FormOptions extends Partial<ModalOptions> {
  /** Whether the form has unsaved changes. By default, any input by the user counts as a change. */
  hasChanges?: () => boolean;
}

/** Opens modals and popovers. The promise resolves to their result, or to undefined if the user cancels. */
@Injectable({ providedIn: 'root' })
export class OverlayService {
  /** The open overlays, the topmost last. */
  private readonly opened: Overlay[] = [];
  /** The overlays that are about to open: a second tap does not open them again. */
  private readonly opening = new Set<Type<unknown>>();
  private readonly modals = inject(ModalController);
  private readonly popovers = inject(PopoverController);
  private readonly screens = inject(ScreenStack);
  private readonly work = inject(UnsavedWork);
  private readonly question = inject(LeaveQuestion);

  modal<R, C = unknown>(component: Type<C>, inputs?: Inputs<C>, options?: Partial<ModalOptions>): Promise<R | undefined> {
    const componentProps = inputs as ModalOptions['componentProps'];
    return this.answerOf<R>(component, () => this.modals.create({ component, componentProps, ...options }));
  }

  /** Opens a modal at the bottom edge, as high as its content. */
  sheet<R, C = unknown>(component: Type<C>, inputs?: Inputs<C>): Promise<R | undefined> {
    return this.modal<R, C>(component, inputs, { cssClass: 'app-sheet' });
  }

  /** Opens a sheet with a form. Cancelling it with changes needs confirmation, and notifications open above it. */
  form<R, C = unknown>(
    component: Type<C>,
    inputs?: Inputs<C>,
    { hasChanges, ...options }: FormOptions = { cssClass: 'app-sheet' },
  ): Promise<R | undefined> {
    const componentProps = inputs as ModalOptions['componentProps'];
    return this.answerOf<R>(component, async () => {
      const sheet = await this.modals.create({ component, componentProps, ...options });
      this.guard(sheet, hasChanges);
      return sheet;
    });
  }

  popover<R, C = unknown>(component: Type<C>, event?: Event, inputs?: Inputs<C>): Promise<R | undefined> {
    const componentProps = inputs as PopoverOptions['componentProps'];
    return this.answerOf<R>(component, () => this.popovers.create({ component, event, componentProps }));
  }

  /** Closes the top overlay with a result. Called by the overlay itself. */
  async close(answer?: unknown): Promise<void> {
    await this.opened.at(-1)?.dismiss(answer);
  }

  /** Closes the top sheet when the user cancels. Called by the sheet itself. */
  async cancel(answer?: unknown): Promise<void> {
    await this.opened.at(-1)?.dismiss(answer, cancelled);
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

  private guard(sheet: HTMLIonModalElement, hasChanges = watchInput(sheet)): void {
    // The sheet is outside the element of its screen, so an element inside the screen represents it. The screen itself
    // may also be a form.
    const part = (this.screens.top?.element.firstElementChild as HTMLElement | null) ?? sheet;
    this.work.hold(part, hasChanges);
    sheet.canDismiss = async (answer?: unknown, role?: string) =>
      role === closedByApp || (answer !== undefined && role !== cancelled) || this.question.mayClose(part);
    void sheet.onDidDismiss().then(() => this.work.release(part));
  }

  private async present(create: () => Promise<Overlay>): Promise<Overlay> {
    const overlay = await create();
    this.opened.push(overlay);
    overlay.addEventListener('willPresent', () => nameOverlay(overlay), { once: true });
    await overlay.present();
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
