/*
 * Ties scanning to the Ionic view lifecycle. Entering prepares the camera and, if access is
 * granted, waits for one code, which goes to `take`. The subscription then ends, so a subclass
 * must call `scanAgain` or `resumeScanAfter` to read another. Leaving stops the subscription and
 * releases the camera. `stay` records whether the user is done with this screen, and asynchronous
 * steps check it before they act.
 */
import { Directive, ViewChild, inject } from '@angular/core';
import { NavController, ViewDidEnter, ViewDidLeave, ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import type { NavigationOptions } from '@ionic/angular/nav-controller';
import { Subscription, switchMap, take, timer } from 'rxjs';
import { LocalStorageService } from '@app/platform/local-storage';
import { Scanner } from '@app/platform/scanner';
import { BasePageService } from '@app/services/base-page.service';
import { CccfService } from '@app/services/cccf.service';
import { ScanService } from '@app/services/scan.service';
import { labelCode } from '@app/services/scanned-code';
import { Stay } from '@app/services/stay';
import { ScanViewComponent } from './scan-view.component';

/**
 * Base class of screens that scan codes while they are visible. Subclasses provide a `Scanner`, show an `app-scan-view`, and
 * handle each code in `take`.
 */
@Directive()
export abstract class ScannerPage implements ViewWillEnter, ViewDidEnter, ViewWillLeave, ViewDidLeave {
  /**
   * Matches for example 12345aa67890AA; each letter pair must be in one case, so aA fails.
   */
  readonly labelReg = /^\d{5}(aa|AA)\d{5}(aa|AA)$/;
  scaning = false;

  protected readonly basePageService = inject(BasePageService);
  protected readonly scanService = inject(ScanService);
  private readonly cccfService = inject(CccfService);
  private readonly navigation = inject(NavController);
  private readonly scanner = inject(Scanner);
  private readonly storage = inject(LocalStorageService);
  @ViewChild(ScanViewComponent, { static: true }) private readonly view!: ScanViewComponent;
  protected readonly stay = new Stay();
  private codes?: Subscription;

  get islight(): boolean {
    return this.scanner.lit;
  }

  ionViewWillEnter(): void {
    // Stays 'false' until the view has completely left, not just until leaving begins.
    this.storage.set('scanable', 'false');
    void this.scan();
  }

  ionViewDidEnter(): void {
    this.scaning = true;
  }

  ionViewWillLeave(): void {
    // Unsubscribes first, so that no code reaches `take` while the camera is released.
    this.codes?.unsubscribe();
    this.scanner.release();
  }

  ionViewDidLeave(): void {
    this.storage.set('scanable', 'true');
  }

  async enableLight(): Promise<void> {
    await this.scanner.light(!this.islight).catch(() => this.basePageService.toast({ message: '手电筒不可用' }));
  }

  back(): void {
    // Makes a second call harmless, so one visit does not navigate back twice.
    if (this.stay.over) return;
    this.stay.end();
    this.basePageService.back();
  }

  protected abstract take(text: string): void;

  /** Waits a second, so that the user can point the camera at another code. */
  protected scanAgain(): void {
    this.scanSubscribe(1000);
  }

  /** Opens the products of a certification label. */
  async getData(text: string): Promise<void> {
    const code = labelCode(text);
    if (!this.labelReg.test(code)) {
      void this.basePageService.toast({ message: '无法识别的二维码' });
      return this.back();
    }
    const products = await this.basePageService.whileLoading(this.stay.during(this.scanService.getCccf(code)), {
      message: '正在处理，请稍候...',
    });
    // No result ends silently, whereas an empty list is reported to the user. Neither case
    // restarts scanning.
    if (!products) return;
    if (!products.length) return this.basePageService.toast({ message: '没有查询到相关信息' });
    this.cccfService.setDevices(products);
    return this.open(products.length > 1 ? '/cccf-devices' : '/cccf-details', { skipLocationChange: true });
  }

  /** Resumes scanning after `work`, unless the user has left this screen. */
  protected async resumeScanAfter(work: Promise<void>): Promise<void> {
    // Scanning also resumes when `work` fails, and the error still reaches the caller.
    try {
      await work;
    } finally {
      if (!this.stay.over) this.scanAgain();
    }
  }

  protected async open(path: string, options: NavigationOptions): Promise<void> {
    if (this.stay.over) return;
    // A failed navigation counts as not opened, so the stay goes on and scanning can resume.
    const opened = await this.navigation.navigateForward(path, options).catch(() => false);
    if (opened) this.stay.end();
  }

  private async scan(): Promise<void> {
    const access = await this.scanner.prepare(this.view.camera.nativeElement);
    if (access === 'granted') this.scanSubscribe();
    // Results other than 'granted' and 'denied' are ignored without a message.
    if (access === 'denied' && !this.stay.over) await this.basePageService.alertCameraRefused();
  }

  private scanSubscribe(delay = 0): void {
    // Drops the previous wait or scan, so at most one subscription delivers codes. Calling again
    // within the delay starts the delay anew.
    this.codes?.unsubscribe();
    this.codes = timer(delay)
      .pipe(
        switchMap(() => this.scanner.scan()),
        take(1),
      )
      .subscribe((text) => this.take(text));
  }
}
