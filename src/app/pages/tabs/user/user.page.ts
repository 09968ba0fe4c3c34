/*
 * Shows the stored user first and then replaces it with the answer from the backend, which is also
 * stored. This happens whenever the tab is entered; a pull to refresh repeats only the request.
 * The background follows the active theme separately, and the service number is loaded once.
 */
import { Component, OnInit, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavController, ViewDidLeave, ViewWillEnter } from '@ionic/angular';
import { Subscription, finalize } from 'rxjs';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { barBackground } from '@app/services/bar-background';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { Outbox } from '@app/services/kept/outbox';
import { SessionService } from '@app/services/session/session.service';
import { User } from '@app/services/session/signed-in-state';
import { ignoreRejection } from '@app/services/request/ignore-rejection';
import { isMissing } from '@app/services/request/readers';
import { ThemeService } from '@app/services/theme.service';
import { UserService, defaultAvatar } from '@app/services/user.service';

/** Tab with the user's profile, and links to the settings. */
@Component({ selector: 'app-user', templateUrl: 'user.page.html', styleUrl: 'user.page.scss', standalone: false })
export class UserPage implements OnInit, ViewWillEnter, ViewDidLeave {
  /**
   * Empty until the first showUser(), so loadUser() has no login name to send before then.
   */
  user: Partial<User> = {};
  avatar = defaultAvatar;
  userBg = '';
  tel = '';
  /** Whether another screen is opening. Then the background of the status bar is white, as on that screen. */
  borderTop = false;

  private readonly userService = inject(UserService);
  private readonly commonService = inject(CommonService);
  private readonly themeService = inject(ThemeService);
  private readonly session = inject(SessionService);
  private readonly basePageService = inject(BasePageService);
  private readonly outbox = inject(Outbox);
  private readonly navigation = inject(NavController);
  private profile?: Subscription;

  constructor() {
    // The subscription needs no injected DestroyRef, because takeUntilDestroyed() finds it by
    // itself in a constructor.
    this.themeService
      .getActiveTheme()
      .pipe(takeUntilDestroyed())
      .subscribe(() => void this.getUserBg());
  }

  ngOnInit(): void {
    this.loadTel();
  }

  ionViewWillEnter(): void {
    this.getUser();
  }

  ionViewDidLeave(): void {
    this.borderTop = false;
  }

  getUser(): void {
    // Must come before loadUser(), which takes the login name from the user shown here.
    this.showUser(this.commonService.user);
    this.loadUser();
  }

  loadUser(event?: GestureEvent): void {
    // Prevents an older answer from overwriting a newer one. Cancelling also runs finalize, so the
    // refresh gesture of the replaced request still ends.
    this.profile?.unsubscribe();
    this.profile = this.userService
      .getUser(this.user.loginName)
      .pipe(finalize(() => event?.target.complete()))
      .subscribe((user) => {
        // Without a usable answer, the user shown so far stays.
        if (!user || isMissing(user)) return;
        this.showUser(user);
        void this.commonService.setUser(user);
      });
  }

  doRefresh(event: GestureEvent): void {
    this.loadUser(event);
  }

  onimgerror(): void {
    this.avatar = defaultAvatar;
  }

  modifyInfo(): void {
    const { id, loginName, userName, phone, headPortrait } = this.user;
    // Hands over a callback that loads the profile again, so that edited data can appear here.
    this.commonService.saveResolve(() => this.loadUser());
    void this.navigation.navigateForward('/modify-user', { queryParams: { id, loginName, userName, phone, headPortrait } });
    this.basePageService.hideStatusBar();
  }

  goTheme(): void {
    this.goPage('/theme');
  }

  goPage(route: string): void {
    // Stays set until this page has left completely, when ionViewDidLeave() resets it.
    this.borderTop = true;
    void this.navigation.navigateForward(route);
    this.basePageService.hideStatusBar();
  }

  /** Logs out immediately, without waiting for the backend. */
  async logout(): Promise<void> {
    // If the records can't be counted, the number is taken as 0, so logging out goes on without a
    // question.
    const waiting = await this.outbox.count().catch(() => 0);
    const message = `还有${waiting}条记录未提交，将在您下次登录后自动提交。确定退出吗？`;
    // With 3 waiting records the user must confirm, and declining keeps the session. With 0 there
    // is no dialog.
    if (waiting && !(await this.basePageService.confirm({ message }))) return;
    this.userService.logout().subscribe();
    void this.session.signOut();
  }

  private showUser(user: Partial<User>): void {
    this.user = user;
    // An empty address also leads to the default picture, which ?? would not do.
    this.avatar = user.headPortrait || defaultAvatar;
  }

  private async getUserBg(): Promise<void> {
    await this.themeService.getUserBg();
    const picture = this.themeService.userBg;
    const background = await barBackground(picture);
    // The theme may change while the background is prepared. Then the pictures differ, and this
    // outdated result is dropped.
    if (picture === this.themeService.userBg) this.userBg = background;
  }

  /**
   * An empty list or an entry without content gives an empty number.
   */
  private loadTel(): void {
    this.userService
      .getAppInfo({ typeCode: 'SERVICE_TEL' })
      .pipe(ignoreRejection)
      .subscribe(([item]) => (this.tel = item?.content ?? ''));
  }
}
