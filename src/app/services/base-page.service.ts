import { DOCUMENT, Injectable, Injector, inject } from '@angular/core';
import { Router } from '@angular/router';
import type { AlertOptions, LoadingOptions, ToastOptions } from '@ionic/angular';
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

/** Milliseconds after which the loading indicator says that the request is still running. */
const slowAfter = 10_000;

/** One look and one set of words for everything that the app tells its user. */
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
  /** What the user is about to be asked: a second tap on the button that asks does nothing. */
  private readonly asking = new Set<string>();
  /** What toasts say just now, and until when. */
  private readonly said = new Map<string, number>();

  /** The app also loads the dialogs after its first screen, so that they can be shown when the network is lost. */
  async loadDialogs(): Promise<Dialogs> {
    const { Dialogs } = await import('./dialogs');
    return this.injector.get(Dialogs);
  }

  /** Shows a toast, and resolves at once: a button that waited until the toast has closed would do nothing meanwhile. */
  toast(options: ToastOptions = {}): Promise<void> {
    void this.showToast(options);
    return Promise.resolve();
  }

  /** Tells what a form still waits for, and shows where. */
  incomplete(message: string): void {
    // What was folded away may only just come to light.
    setTimeout(() => {
      const field = showMissing(this.document);
      void this.toast({ message, duration: 2000, ...this.clearOf(field) });
    });
  }

  /** Whether the backend has carried out an order. If not, the user is told why. */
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

  /** Asks, and tells whether the user agreed. */
  async confirm(options: AlertOptions): Promise<boolean> {
    const buttons = [
      { text: '取消', role: 'cancel' },
      { text: '确定', role: 'confirm' },
    ];
    const alert = await this.showAlert({ ...options, buttons });
    return (await alert.onDidDismiss()).role === 'confirm';
  }

  /** An alert that lasts until the user has closed it. */
  async tell(options: AlertOptions): Promise<void> {
    await (await this.showAlert(options)).onDidDismiss();
  }

  /** Tells how a tag is read, until one is: what its code opens must not lie below. */
  async askForTag(): Promise<void> {
    const asking = this.showAlert({ message: '请确认是否打开NFC功能并将手机贴近二维码！' });
    // The tag may be there before the alert has come to rest.
    const reading = this.intents.newAddresses.subscribe(() => void asking.then((alert) => alert.dismiss()));
    void (await asking).onDidDismiss().then(() => reading.unsubscribe());
  }

  alertError(message: string, handler?: () => void): Promise<void> {
    return this.tell({ header: '错误', message, buttons: [{ text: '确定', handler: () => handler?.() }] });
  }

  alertCameraRefused(): Promise<void> {
    return this.alertError(
      this.phone.isIos ? '请在iPhone的“设置-隐私-相机”选项中，允许Qorvane访问你的相机。' : '请允许Qorvane访问你的相机。',
    );
  }

  /** Covers the screen from now on; what it waits for need not wait until it has faded in. */
  async loading(options: LoadingOptions = {}): Promise<HTMLIonLoadingElement> {
    const { loadings } = await this.loadDialogs();
    const loading = await loadings.create({ message: '', duration: 1000, ...options });
    // It goes at once: whoever waited for a reply need not wait for a fading indicator too.
    loading.addEventListener('ionLoadingDidPresent', () => (loading.animated = false));
    void loading.present();
    return loading;
  }

  /** Shows the indicator until the request has ended, unless a duration ends it earlier. */
  async whileLoading<T>(request: ObservableInput<T>, options: LoadingOptions = {}): Promise<T> {
    const loading = await this.loading({ duration: 0, ...options });
    const slow = setTimeout(() => (loading.message = '仍在处理，请稍候...'), slowAfter);
    try {
      return await firstValueFrom(from(request));
    } finally {
      clearTimeout(slow);
      await loading.dismiss();
    }
  }

  /** To the screen below on the stack. The address shown before may belong to another one: not all are recorded. */
  back(): void {
    void this.navigation.pop().then((shown) => shown || this.navigation.back());
  }

  /**
   * Returns the way back from the screen that is shown now, to be taken when its form is saved: at once, or when the user comes
   * back to this screen from another one. It leads nowhere if he has left the screen himself.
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

  /** Gives the status bar its room back, once a screen opens over a tab that was drawn below it. */
  hideStatusBar(): void {
    setTimeout(() => {
      void this.statusBar.overlay(false);
      if (this.phone.isIos) void this.statusBar.background('#ffffff');
    }, 100);
  }

  /** Ties the rem, in which every size is given, to the width of the screen. */
  setFontSize(): void {
    const root = this.document.documentElement;
    const fit = () => (root.style.fontSize = `${(root.clientWidth / 320) * 10}px`);
    fit();
    this.document.defaultView?.addEventListener('resize', fit);
    this.document.addEventListener('DOMContentLoaded', fit);
  }

  /** Places a toast above the buttons of the form, unless the field itself is down there. */
  private clearOf(field?: Element): ToastOptions {
    const isInWay = field && field.getBoundingClientRect().top < this.document.documentElement.clientHeight * 0.6;
    const positionAnchor = field?.closest('.ion-page')?.querySelector('ion-footer') ?? undefined;
    return isInWay ? { position: 'bottom', positionAnchor } : {};
  }

  /** The same text is on screen once, from the first toast that says it until the last has had its time. */
  private async showToast(options: ToastOptions): Promise<void> {
    const { toasts } = await this.loadDialogs();
    const message = String(options.message ?? '');
    const { duration = 1000 } = options;
    const isShown = this.said.has(message);
    const stay = () => this.said.set(message, performance.now() + duration);
    const timeLeft = () => this.said.get(message)! - performance.now();
    stay();
    if (isShown) return;
    const toast = await toasts.create({
      message: '提示',
      position: 'middle',
      cssClass: 'app-toast',
      ...options,
      duration: 0,
    });
    // Until the next frame it is hidden and has no height.
    toast.addEventListener('ionToastWillPresent', () => requestAnimationFrame(() => makeRoom(toast)));
    await toast.present();
    stay();
    while (timeLeft() > 0) await new Promise((resolve) => setTimeout(resolve, timeLeft()));
    await toast.dismiss();
    const isSaidAgain = timeLeft() > 0;
    this.said.delete(message);
    if (isSaidAgain) await this.showToast(options);
  }

  private async showAlert(options: AlertOptions): Promise<HTMLIonAlertElement> {
    const { alerts } = await this.loadDialogs();
    const alert = await alerts.create({ header: '提示', buttons: ['确定'], ...options });
    await alert.present();
    return alert;
  }
}

/** Moves older toasts up, since most toasts are shown in the same place. */
function makeRoom(toast: HTMLIonToastElement): void {
  const height = toast.shadowRoot?.querySelector('.toast-wrapper')?.clientHeight ?? 0;
  for (const other of document.querySelectorAll<HTMLElement>('ion-toast')) {
    if (other === toast) break;
    const moved = parseFloat(other.style.getPropertyValue('--moved')) || 0;
    other.style.setProperty('--moved', `${moved - height - 8}px`);
  }
}
