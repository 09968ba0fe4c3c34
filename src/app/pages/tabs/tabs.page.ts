import { Component, DestroyRef, OnInit, ViewChild, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { IonTabs, NavController, Platform, ViewWillEnter } from '@ionic/angular';
import { LocalStorageService } from '@app/platform/local-storage';
import { PhoneService } from '@app/platform/phone';
import { barBackground } from '@app/services/bar-background';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { MessageService } from '@app/services/message.service';
import { TabIcon } from '@app/services/skins';
import { StoreService } from '@app/services/store.service';
import { ThemeService } from '@app/services/theme.service';

const svg = (name: string): TabIcon => ({
  icon: `assets/svg/tabs/${name}.svg`,
  selected: `assets/svg/tabs/${name}_selected.svg`,
});
/** Icons for home, messages, profile, apps and the centre button, whose second picture is for NFC. */
const defaultIcons: TabIcon[] = [
  svg('home'),
  svg('message'),
  svg('user'),
  svg('app'),
  { icon: 'assets/img/scan.png', selected: 'assets/img/nfc.png' },
];
const exitWindow = 2000;

/** Tab bar with the four main screens. */
@Component({
  selector: 'app-tabs',
  templateUrl: 'tabs.page.html',
  styleUrl: 'tabs.page.scss',
  host: {
    '(ionViewWillLeave)': 'forwardLifecycleEvent($event)',
    '(ionViewDidLeave)': 'forwardLifecycleEvent($event)',
    '(ionViewWillEnter)': 'forwardLifecycleEvent($event)',
    '(ionViewDidEnter)': 'forwardLifecycleEvent($event)',
  },
  standalone: false,
})
export class TabsPage implements OnInit, ViewWillEnter {
  readonly tabs = [
    { name: 'tab1', label: '首页', slot: 0 },
    { name: 'tab2', label: '应用', slot: 3 },
    { name: 'tab3' },
    { name: 'tab4', label: '消息', slot: 1 },
    { name: 'tab5', label: '我', slot: 2 },
  ];
  tabsIcons = defaultIcons;
  tabBg = '';
  badgeNum = 0;
  /** Whether the back button was just pressed. Pressing it again closes the app. */
  backPressed = false;

  @ViewChild(IonTabs, { static: true }) private readonly frame!: IonTabs;
  /** The tab that another screen covers. */
  private covered?: HTMLElement;
  private readonly commonService = inject(CommonService);
  private readonly messageService = inject(MessageService);
  private readonly themeService = inject(ThemeService);
  private readonly storeService = inject(StoreService);
  private readonly basePageService = inject(BasePageService);
  private readonly storage = inject(LocalStorageService);
  private readonly phone = inject(PhoneService);
  private readonly platform = inject(Platform);
  private readonly router = inject(Router);
  private readonly navigation = inject(NavController);
  private readonly destroyed = inject(DestroyRef);

  constructor() {
    this.storeService.sender.pipe(takeUntilDestroyed()).subscribe((count) => (this.badgeNum = count));
  }

  get isNfcCheck(): boolean {
    return this.commonService.isNfcCheck === 1;
  }

  get isSkinned(): boolean {
    return this.themeService.tabsIcons.length > 2;
  }

  ngOnInit(): void {
    const backButton = this.platform.backButton.subscribeWithPriority(0, () => void this.androidBackButtonHandle());
    this.destroyed.onDestroy(() => backButton.unsubscribe());
    this.badgeState();
    this.changeThemeEvent();
  }

  async ionViewWillEnter(): Promise<void> {
    const name = this.storage.get('theme');
    if (!name) return;
    await this.themeService.generateTabsIcons(name);
    await this.applySkin();
  }

  /**
   * Forwards lifecycle events to the current tab: when a screen opens above the tabs, Ionic sends them only to this component.
   */
  protected forwardLifecycleEvent({ type }: Event): void {
    const { outlet } = this.frame;
    const tab = outlet.getLastRouteView(outlet.getActiveStackId())?.element;
    if (type.endsWith('Leave')) this.covered = tab;
    // If another tab opens, its own outlet sends the event.
    if (tab && tab === this.covered) tab.dispatchEvent(new CustomEvent(type));
    if (type === 'ionViewDidEnter') this.covered = undefined;
  }

  selectScan(): void {
    if (this.isNfcCheck) {
      void this.basePageService.askForTag();
      return;
    }
    void this.router.navigateByUrl('/scan', { skipLocationChange: true });
    this.basePageService.hideStatusBar();
  }

  /** Replaces an image that can't be loaded with the default icon. */
  onImgError(slot: number): void {
    this.tabsIcons = this.tabsIcons.map((pair, index) => (index === slot ? defaultIcons[index] : pair));
  }

  private badgeState(): void {
    this.messageService.getUnreadData().subscribe(({ obj }) => obj && this.storeService.sender.next(obj.msgTotal));
  }

  private changeThemeEvent(): void {
    this.themeService
      .getActiveTheme()
      .pipe(takeUntilDestroyed(this.destroyed))
      .subscribe(() => void this.applySkin());
  }

  private async applySkin(): Promise<void> {
    const { tabsIcons, tabBg } = this.themeService;
    this.tabsIcons = this.isSkinned ? tabsIcons : defaultIcons;
    const background = await barBackground(tabBg);
    if (tabBg === this.themeService.tabBg) this.tabBg = background;
  }

  /** Goes back, or closes the app when pressed twice. Called only if no dialog or menu handles the back button. */
  private async androidBackButtonHandle(): Promise<void> {
    if (await this.navigation.pop()) return;
    if (this.backPressed) return this.phone.exit();
    this.backPressed = true;
    setTimeout(() => (this.backPressed = false), exitWindow);
    await this.basePageService.toast({ message: '再按一次退出程序', cssClass: 'back-toast' });
  }
}
