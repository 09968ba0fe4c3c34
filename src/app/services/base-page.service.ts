import { DOCUMENT, Injectable, Injector, NgZone, inject } from '@angular/core';
import { Router } from '@angular/router';
import type { AlertButton, AlertOptions, LoadingOptions, ToastOptions } from '@ionic/angular';
import { NavController } from '@ionic/angular/nav-controller';
import { ObservableInput, firstValueFrom, from } from 'rxjs';
import { IntentService } from '@app/platform/intents';
import { PhoneService } from '@app/platform/phone';
import { StatusBarService } from '@app/platform/status-bar';
import type { Dialogs } from './dialogs';
import { showMissing } from './missing-fields';
import { ReplyEnvelope, isSuccess } from './request/reply-envelope';
import { ScreenStack } from './screen-stack';
import { UnsavedWork } from './unsaved-work';

/** Time in ms after which the loading indicator shows that the request is still running. */
const slowAfter = 10_000;

/** Shows toasts, alerts and loading indicators, and goes back to earlier screens. */
@Injectable({ providedIn: 'root' })
export class BasePageService {
  private readonly injector = inject(Injector);
  private readonly navigation = inject(NavController);
  private readonly router = inject(Router);
  private readonly screens = inject(ScreenStack);
  private readonly work = inject(UnsavedWork);
  private readonly document = inject(DOCUMENT);
  private readonly statusBar = inject(StatusBarService);
  private readonly phone = inject(PhoneService);
  private readonly intents = inject(IntentService);
  private readonly zone = inject(NgZone);
  /** The texts of open questions: a second tap on the same button does not open a second dialog. */
  private readonly asking = new Set<string>();
  /** The texts of the visible toasts, and when they close. */
  private readonly toastEnds = new Map<string, number>();

  /** Also called after the first screen is shown, so that dialogs are available when the network is lost. */
  async loadDialogs(): Promise<Dialogs> {
    const { Dialogs } = await import('./dialogs');
    return this.injector.get(Dialogs);
  }

  /** Shows a toast. Resolves immediately: otherwise, buttons that wait for the promise would stay disabled. */
  toast(options: ToastOptions = {}): Promise<void> {
    void this.showToast(options);
    return Promise.resolve();
  }

  /** Shows the message in a toast, and marks the missing fields of the form. */
  incomplete(message: string): void {
    // The page may have to open the section with the missing field first.
    setTimeout(() => {
      const field = showMissing(this.document);
      void this.toast({ message, duration: 2000, ...this.positionFor(field) });
    });
  }

  /** Whether the backend has executed a request. If not, a toast shows the reason. */
  accepted(reply: ReplyEnvelope, refused = '操作失败'): boolean {
    const isAccepted = isSuccess(reply);
    const reason = reply.msg || (reply.status === undefined ? '' : refused);
    if (!isAccepted && reason) void this.toast({ message: reason, duration: 2000 });
    return isAccepted;
  }

  async alert(options: AlertOptions): Promise<void> {
    await this.showAlert(options);
  }

  async alertCancel(options: AlertOptions, handler: () => void): Promise<void> {
    const question = String(options.message);
    if (this.asking.has(question)) return;
    this.asking.add(question);
    const buttons = [
      { text: '取消', role: 'cancel' },
      { text: '确定', handler: () => handler() },
    ];
    await this.alert({ ...options, buttons }).finally(() => this.asking.delete(question));
  }

  /** Shows a question, and resolves to whether the user has agreed. */
  async confirm(options: AlertOptions): Promise<boolean> {
    const buttons = [
      { text: '取消', role: 'cancel' },
      { text: '确定', role: 'confirm' },
    ];
    const alert = await this.showAlert({ ...options, buttons });
    return (await alert.onDidDismiss()).role === 'confirm';
  }

  /** Shows an alert, and resolves when the user has closed it. */
  async alertAndWait(options: AlertOptions): Promise<void> {
    await (await this.showAlert(options)).onDidDismiss();
  }

  /**
   * Asks the user to hold the phone to an NFC tag. The alert closes when a tag is read, so that it does not cover the
   * next screen.
   */
  async askForTag(): Promise<void> {
    const asking = this.showAlert({ message: '请确认是否打开NFC功能并将手机贴近二维码！' });
    // The tag may be read before the alert has finished opening.
    const reading = this.intents.newAddresses.subscribe(() => void asking.then((alert) => alert.dismiss()));
    void (await asking).onDidDismiss().then(() => reading.unsubscribe());
  }

  alertError(message: string, handler?: () => void): Promise<void> {
    return this.alertAndWait({ header: '错误', message, buttons: [{ text: '确定', handler: () => handler?.() }] });
  }

  alertCameraRefused(): Promise<void> {
    return this.alertError(
      this.phone.isIos ? '请在iPhone的“设置-隐私-相机”选项中，允许Qorvane访问你的相机。' : '请允许Qorvane访问你的相机。',
    );
  }

  /** Shows a loading indicator, without waiting for its animation. */
  async loading(options: LoadingOptions = {}): Promise<HTMLIonLoadingElement> {
    const { loadings } = await this.loadDialogs();
    const loading = await loadings.create({ message: '', duration: 1000, ...options });
    // The indicator closes without animation, so that the user does not wait longer than necessary.
    loading.addEventListener('ionLoadingDidPresent', () => (loading.animated = false));
    void loading.present();
    return loading;
  }

  /** Shows a loading indicator until the request has ended. If this takes long, its message changes to `slowMessage`. */
  async whileLoading<T>(
    request: ObservableInput<T>,
    options: LoadingOptions = {},
    slowMessage = '仍在处理，请稍候...',
  ): Promise<T> {
    const loading = await this.loading({ duration: 0, ...options });
    const slow = setTimeout(() => (loading.message = slowMessage), slowAfter);
    try {
      return await firstValueFrom(from(request));
    } finally {
      clearTimeout(slow);
      await loading.dismiss();
    }
  }

  /**
   * Goes back to the screen below. The browser's history is used only if there is none, because it does not contain all
   * screens.
   */
  back(): void {
    void this.navigation.pop().then((shown) => shown || this.navigation.back());
  }

  /**
   * Returns a function that goes back from the current screen after its form was saved. If another screen is open
   * above, the function waits until the user returns. If the user has closed the screen, it does nothing.
   */
  wayBack(to?: string | unknown[]): () => void {
    const { top } = this.screens;
    const later = this.screens.forThisScreen();
    return () => {
      if (top) this.work.releaseIn(top.element);
      later(() => (to ? void this.navigation.navigateBack(to) : this.back()));
    };
  }

  go(path: string): Promise<boolean> {
    return this.router.navigateByUrl(path);
  }

  /** Moves the screen below the status bar again, after a tab that was drawn behind it. */
  hideStatusBar(): void {
    setTimeout(() => {
      void this.statusBar.overlay(false);
      if (this.phone.isIos) void this.statusBar.background('#ffffff');
    }, 100);
  }

  /** Adapts the rem, the unit of all sizes, to the width of the screen. */
  setFontSize(): void {
    const root = this.document.documentElement;
    const fit = () => (root.style.fontSize = `${(root.clientWidth / 320) * 10}px`);
    fit();
    this.document.defaultView?.addEventListener('resize', fit);
    this.document.addEventListener('DOMContentLoaded', fit);
  }

  /** Shows a toast at the bottom instead of the middle, unless the missing field is there. */
  private positionFor(field?: Element): ToastOptions {
    const isInWay = field && field.getBoundingClientRect().top < this.document.documentElement.clientHeight * 0.6;
    const positionAnchor = field?.closest('.ion-page')?.querySelector('ion-footer') ?? undefined;
    return isInWay ? { position: 'bottom', positionAnchor } : {};
  }

  /** If a toast with the same text is already visible, it stays longer instead. */
  private async showToast(options: ToastOptions): Promise<void> {
    const { toasts } = await this.loadDialogs();
    const message = String(options.message ?? '');
    const { duration = 1000 } = options;
    const isShown = this.toastEnds.has(message);
    const stay = () => this.toastEnds.set(message, performance.now() + duration);
    const timeLeft = () => this.toastEnds.get(message)! - performance.now();
    stay();
    if (isShown) return;
    const toast = await toasts.create({
      message: '提示',
      position: 'middle',
      cssClass: 'app-toast',
      ...options,
      duration: 0,
    });
    // Until the next frame, the toast is hidden and has no height.
    toast.addEventListener('ionToastWillPresent', () => requestAnimationFrame(() => makeRoom(toast)));
    await toast.present();
    stay();
    while (timeLeft() > 0) await new Promise((resolve) => setTimeout(resolve, timeLeft()));
    await toast.dismiss();
    const isSaidAgain = timeLeft() > 0;
    this.toastEnds.delete(message);
    if (isSaidAgain) await this.showToast(options);
  }

  private async showAlert({ buttons = ['确定'], ...options }: AlertOptions): Promise<HTMLIonAlertElement> {
    const { alerts } = await this.loadDialogs();
    const inZone = buttons.map((button) => this.runInZone(button));
    const alert = await alerts.create({ header: '提示', ...options, buttons: inZone });
    await alert.present();
    return alert;
  }

  /** Ionic may call a button's handler outside of Angular's zone. The screen that it opens would not display loaded data. */
  private runInZone(button: AlertButton | string): AlertButton | string {
    if (typeof button === 'string' || !button.handler) return button;
    const { handler } = button;
    return { ...button, handler: (value: unknown) => this.zone.run(() => handler(value)) };
  }
}

/** Moves older toasts up, because most toasts are shown in the same place. */
function makeRoom(toast: HTMLIonToastElement): void {
  const height = toast.shadowRoot?.querySelector('.toast-wrapper')?.clientHeight ?? 0;
  for (const other of document.querySelectorAll<HTMLElement>('ion-toast')) {
    if (other === toast) break;
    const moved = parseFloat(other.style.getPropertyValue('--moved')) || 0;
    other.style.setProperty('--moved', `${moved - height - 8}px`);
  }
}
