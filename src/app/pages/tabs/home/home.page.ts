import { Component, OnDestroy, OnInit, ViewChild, inject } from '@angular/core';
import { IonMenu, NavController, ViewDidEnter, ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { Observable, Subject, Subscription, finalize, firstValueFrom, switchMap, tap } from 'rxjs';
import { SlidesComponent } from '@app/components/ui/slides/slides.component';
import { AppInfo } from '@app/services/app-info';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { DragService } from '@app/services/drag.service';
import { EventsService } from '@app/services/events.service';
import { manageRepairs } from '@app/services/fault-repair';
import { HomeCard, HomeCards } from '@app/services/home-cards';
import { HomeService } from '@app/services/home.service';
import { LiveConnection } from '@app/services/live-connection';
import { MessageService } from '@app/services/message.service';
import { CopyingService } from '@app/services/offline/copying.service';
import { ProjectSetupService } from '@app/services/project-setup.service';
import { Missing, isMissing } from '@app/services/request/readers';
import { ignoreRejection } from '@app/services/request/ignore-rejection';
import { Reasons } from '@app/services/request/reasons';
import { Project } from '@app/services/session/signed-in-state';
import { StoreService } from '@app/services/store.service';
import { UserService } from '@app/services/user.service';

/** Home tab: the current project and its figures. */
@Component({ selector: 'app-home', templateUrl: 'home.page.html', styleUrl: 'home.page.scss', standalone: false })
export class HomePage implements OnInit, ViewWillEnter, ViewDidEnter, ViewWillLeave, OnDestroy {
  readonly builtInPictures = ['assets/img/slider/slider2.png'];
  readonly placeholders = ['half', 'half', 'half', 'half', 'wide', 'third', 'third', 'third'];
  /** Undefined while loading. */
  projects?: Project[];
  /** Id of the project that is selected in the menu. */
  projectId = '';
  homeTitle = '';
  picArr: string[] = [];

  cards: Partial<HomeCards> = {};
  /** True until the app knows whether the project has any figures. */
  loading = true;
  /** Error message if the figures could not be loaded. */
  trouble = '';
  /** Error shown below the projects that are already known. */
  missingProjects?: Missing;
  /** Emits whether a request for the figures succeeded. Cancelled requests do not emit. */
  private readonly cardsLoaded = new Subject<boolean>();
  /** Whether the figures were loaded since the user opened the page. */
  areRecent = false;
  /**
   * Whether the data for offline inspections must be copied to the phone. This takes long, so it starts after the figures are
   * loaded.
   */
  private mustCopyData = false;

  iotData: AppInfo[] = [];
  /** Whether only the first solution is shown. */
  programHide = true;

  readonly live = new LiveConnection(() => this.readAnew());
  @ViewChild('projectMenu') private readonly menu?: IonMenu;
  @ViewChild(SlidesComponent) private readonly slides?: SlidesComponent;
  private readonly reasons = inject(Reasons);
  private readonly commonService = inject(CommonService);
  private readonly homeService = inject(HomeService);
  private readonly messageService = inject(MessageService);
  private readonly storeService = inject(StoreService);
  private readonly projectSetupService = inject(ProjectSetupService);
  private readonly userService = inject(UserService);
  private readonly dragService = inject(DragService);
  private readonly copying = inject(CopyingService);
  private readonly basePageService = inject(BasePageService);
  private readonly navigation = inject(NavController);
  private readonly refreshes = inject(EventsService).subscribe('home:refresh', () => {
    // After a login, the page is already loading or about to load.
    if (this.requests.get('projects')?.closed) this.doRefresh();
  });
  private readonly requests = new Map<string, Subscription>();
  private shownProject?: number | '';

  get iotList(): AppInfo[] {
    return this.programHide ? this.iotData.slice(0, 1) : this.iotData;
  }

  get hasCards(): boolean {
    return Object.values(this.cards)
      .flat()
      .some(({ show }) => show);
  }

  /** First shows the stored data, which need no network. */
  ngOnInit(): void {
    const { projectId: id, projectName, isNfcCheck } = this.commonService;
    if (id) this.projects = [{ id, projectName, isNfcCheck }];
    this.showProject();
  }

  ionViewWillEnter(): void {
    this.showProject();
    this.badgeState();
  }

  ionViewDidEnter(): void {
    this.slides?.resume();
    this.loadProjects();
    this.loadIntroduce();
    this.live.open();
  }

  ionViewWillLeave(): void {
    this.areRecent = false;
    this.live.close();
    this.slides?.rest();
    void this.menu?.close();
  }

  ngOnDestroy(): void {
    this.refreshes.unsubscribe();
    this.cancelRequests(...this.requests.keys());
  }

  doRefresh(): void {
    this.loading = true;
    this.live.check();
    this.loadProjects();
    this.loadHomeData();
  }

  changeProject(project: Project): void {
    this.commonService.setProject(project);
    this.showProject();
    this.commonService.loadSetPermission();
    this.mustCopyData = true;
    // Avoids a second request if the figures are already loading.
    if (this.requests.get('cards')?.closed !== false) this.loadHomeData();
    this.badgeState();
    this.getPhotoData();
  }

  async showMenue(): Promise<void> {
    if (this.projects?.length === 0 && !isMissing(this.projects)) {
      return this.basePageService.alert({ message: '您暂无项目，前往pc端完善项目信息可使用更多功能' });
    }
    await this.menu?.open();
  }

  showList(): void {
    this.programHide = !this.programHide;
  }

  openMore(): void {
    this.openScreen(['/drag-app']);
  }

  goSolutionDetail({ typeCode }: AppInfo): void {
    this.openScreen(['/solution-detail', typeCode]);
  }

  gotoPage({ id }: HomeCard): void {
    void this.dragService.gotoPage(id);
    this.basePageService.hideStatusBar();
  }

  private openScreen(route: unknown[]): void {
    void this.navigation.navigateForward(route);
    this.basePageService.hideStatusBar();
  }

  /** Shows the current project. If it has changed, the data of the previous project are removed. */
  private showProject(): void {
    const { projectId, projectName } = this.commonService;
    this.homeTitle = projectName;
    this.projectId = String(projectId);
    if (projectId === this.shownProject) return;
    this.shownProject = projectId;
    this.areRecent = false;
    this.cancelRequests('cards', 'pictures');
    this.loading = true;
    this.picArr = this.homeService.lastPictures();
    this.cards = this.homeService.lastHomeData();
  }

  private loadProjects(): void {
    if (isMissing(this.projects)) this.projects = undefined;
    this.missingProjects = undefined;
    // Loads the figures even if the projects could not be loaded. Otherwise, old figures would stay.
    const loadCurrent = () => {
      this.commonService.loadSetPermission();
      this.loadHomeData();
    };
    const handleError = () => {
      this.missingProjects = Missing.because(this.reasons.latest);
      if (!this.projects?.length) this.projects = this.missingProjects;
      loadCurrent();
    };
    const list = this.homeService.getProjectList().pipe(tap({ error: handleError }));
    this.request('projects', list, (projects) => {
      this.projects = projects;
      const current = this.commonService.projectId;
      const project = current ? projects.find(({ id }) => Number(id) === current) : projects[0];
      if (project) this.changeProject(project);
      else loadCurrent();
    });
  }

  /** Reloads the figures, and resolves to whether that succeeded. If a newer request replaces this one, its result counts. */
  private readAnew(): Promise<boolean> {
    this.badgeState();
    const isRead = firstValueFrom(this.cardsLoaded);
    this.loadHomeData();
    return isRead;
  }

  /** Loads the figures. After an error, only figures that were loaded recently stay. */
  private loadHomeData(): void {
    let isRead: boolean | undefined;
    const show = (cards: Partial<HomeCards>) => {
      this.loading = false;
      if (this.mustCopyData) this.copying.getOfflineData();
      this.mustCopyData = false;
      isRead = Boolean(cards.topCounts);
      this.trouble = isRead ? '' : this.reasons.latest;
      if (this.trouble && this.areRecent) return;
      this.areRecent = isRead;
      this.cards = cards;
    };
    if (!this.commonService.projectId) {
      this.loading = !this.projects;
      this.trouble = isMissing(this.projects) ? this.projects.why : '';
      return this.cardsLoaded.next(true);
    }
    const cards = this.commonService.getPermission().pipe(
      switchMap((codes) =>
        this.homeService.loadHomeData({ permissionAll: codes.includes(manageRepairs), taskStatusArr: [1, 4], taskType: 0 }),
      ),
      tap({ error: () => show({}) }),
    );
    this.request('cards', cards.pipe(finalize(() => isRead !== undefined && this.cardsLoaded.next(isRead))), show);
  }

  private badgeState(): void {
    this.request(
      'unread',
      this.messageService.getUnreadData(),
      ({ obj }) => obj && this.storeService.sender.next(obj.alarmMsgTotal),
    );
  }

  private getPhotoData(): void {
    this.request('pictures', this.projectSetupService.findPhotoData().pipe(ignoreRejection), (stored) => {
      const pictures = Object.entries(stored ?? {}).filter(([name, address]) => name.includes('img') && address);
      const addresses = pictures.map(([, address]) => String(address));
      // Otherwise, the slideshow would start again with the same pictures.
      if (addresses.join() === this.picArr.join()) return;
      this.picArr = addresses;
      this.homeService.rememberPictures(addresses);
    });
  }

  private loadIntroduce(): void {
    this.request('solutions', this.userService.getAppInfoList({ typeCode: 'IOT' }), (entries) => {
      this.iotData = entries.filter(({ typeCode }) => typeCode);
    });
  }

  /** Subscribes to a request, and cancels the previous request with the same name. */
  private request<T>(name: string, source: Observable<T>, take: (value: T) => void): void {
    this.requests.get(name)?.unsubscribe();
    this.requests.set(name, source.subscribe(take));
  }

  private cancelRequests(...names: string[]): void {
    names.forEach((name) => this.requests.get(name)?.unsubscribe());
  }
}
