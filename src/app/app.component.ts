/*
 * Starts the app around the router outlet and keeps listening to navigation. The constructor
 * subscribes to router events, and ngOnInit hands the outlet to the services that follow the
 * screens. initializeApp then prepares the phone, the font size, the theme and the socket, and
 * waits for the first screen before it loads the remaining start work. Several calls are
 * deliberately not awaited, so a slow one does not hold up the start.
 */
import { Component, Injector, OnInit, ViewChild, inject } from '@angular/core';
import { NavigationEnd, NavigationStart, Router } from '@angular/router';
import { IonApp } from '@ionic/angular/ion-app';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { delay, filter, firstValueFrom } from 'rxjs';
import { PhoneService } from './platform/phone';
import { ScreenService } from './platform/screen';
import { StatusBarService } from './platform/status-bar';
import { BasePageService } from './services/base-page.service';
import { CommonService } from './services/common.service';
import { OpenDialogs } from './services/open-dialogs';
import { ScreenProject } from './services/screen-project';
import { ScreenStack } from './services/screen-stack';
import { JpushService } from './services/session/jpush.service';
import { SessionService } from './services/session/session.service';
import { SocketService } from './services/session/socket.service';
import { SwipeBack } from './services/swipe-back';
import { SystemService } from './services/system.service';
import { BackButtonService } from './start/back-button.service';
import { IncomingCodesService } from './start/incoming-codes.service';
import { TopBarService } from './start/top-bar.service';

/** Time in ms in which a new screen is displayed. Work that can wait begins after it. */
const displayTime = 200;

/** The root component. It starts the services of the app, and contains the current screen. */
@Component({ selector: 'app-root', templateUrl: 'app.component.html', imports: [IonApp, IonRouterOutlet] })
export class AppComponent implements OnInit {
  readonly topBar = inject(TopBarService);
  /**
   * static makes the outlet available in ngOnInit, where it is needed. For this, it must not stand
   * inside a conditional block of the template.
   */
  @ViewChild(IonRouterOutlet, { static: true }) private readonly outlet!: IonRouterOutlet;
  private readonly phone = inject(PhoneService);
  private readonly screen = inject(ScreenService);
  private readonly statusBar = inject(StatusBarService);
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);
  private readonly commonService = inject(CommonService);
  private readonly basePageService = inject(BasePageService);
  private readonly jpushService = inject(JpushService);
  private readonly session = inject(SessionService);
  private readonly socketService = inject(SocketService);
  private readonly systemService = inject(SystemService);
  private readonly incomingCodes = inject(IncomingCodesService);
  private readonly dialogs = inject(OpenDialogs);
  private readonly screens = inject(ScreenStack);
  private readonly screenProject = inject(ScreenProject);
  private readonly swipeBack = inject(SwipeBack);

  constructor() {
    inject(BackButtonService).watch();
    this.logPageViews();
    this.uncoverSignIn();
  }

  ngOnInit(): void {
    // Runs up to its first await before the next line, so it already listens to the outlet when
    // the other services begin to watch it.
    void this.initializeApp();
    this.screens.watch(this.outlet);
    this.swipeBack.watch(this.outlet);
    this.screenProject.left.subscribe((project) => {
      // Must come first: loadSetPermission takes no project, so the new one has to be set before
      // the call.
      this.commonService.setProject(project);
      this.commonService.loadSetPermission();
    });
  }

  /** Starts everything that the first screen needs, and the rest when this screen is shown. */
  private async initializeApp(): Promise<void> {
    // Subscribes now, not at the await below. Otherwise a screen that appears while the phone gets
    // ready would be missed, and the later work would wait for a second one. If the screen appears
    // after 300 ms, this resolves after 500 ms.
    const firstScreen = firstValueFrom(this.outlet.stackDidChange.pipe(delay(displayTime)));
    await this.phone.ready();
    if (this.phone.isNative) this.preparePhone();
    this.basePageService.setFontSize();
    this.screen.followKeyboard();
    void this.incomingCodes.getIetent();
    // Without a project there are no permissions to ask for. A failed request is ignored, so that
    // the app still starts.
    if (this.commonService.projectId) void this.commonService.permission().catch(() => undefined);
    this.topBar.setTheme();
    this.setSocket();
    await firstScreen;
    // The dynamic import keeps this service out of the first download. inject() no longer works
    // after an await, hence the stored injector.
    const { LaterStartService } = await import('./start/later-start.service');
    this.injector.get(LaterStartService).start();
  }

  private preparePhone(): void {
    void this.statusBar.defaultStyle();
    if (this.phone.isIos) void this.statusBar.background('#ffffff');
    else void this.statusBar.overlay(true);
    void this.screen.hideSplash();
    void this.screen.lockPortrait();
    void this.jpushService.initJpush();
  }

  private setSocket(): void {
    // Listens before registering, so that a sign-out reported right after the registration is not
    // missed.
    this.socketService.signedOut.subscribe(() => void this.session.signOut());
    const { user } = this.commonService;
    if (user.loginName) this.socketService.register(user);
  }

  /** Closes all dialogs of the last session when the login screen opens. When the app starts, there are none. */
  private uncoverSignIn(): void {
    this.router.events.subscribe((event) => {
      // Compares the whole URL, so an address such as /login?a=1 does not count. router.navigated
      // is false until the first navigation has succeeded.
      const leadsThere = event instanceof NavigationStart && event.url === '/login';
      if (leadsThere && this.router.navigated) void this.dialogs.closeAll();
    });
  }

  private logPageViews(): void {
    // delay moves each event and drops none: two screens opened 50 ms apart are both counted, each
    // 200 ms after its navigation ended.
    const shown = this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      delay(displayTime),
    );
    shown.subscribe((event) => {
      // The error ends only this one request, and later page views are still sent. Without the
      // handler, RxJS would report it as an uncaught error.
      this.systemService.savePageView(event).subscribe({ error: () => console.warn('A page view was not counted') });
    });
  }
}
