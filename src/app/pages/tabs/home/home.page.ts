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
import { withoutRefusals } from '@app/services/request/without-refusals';
import { Reasons } from '@app/services/request/reasons';
import { Project } from '@app/services/session/signed-in-state';
import { StoreService } from '@app/services/store.service';
import { UserService } from '@app/services/user.service';

/** What the user sees first and most often: his project and its figures. */
@Component({ selector: 'app-home', templateUrl: 'home.page.html', styleUrl: 'home.page.scss', standalone: false })
export class HomePage implements OnInit, ViewWillEnter, ViewDidEnter, ViewWillLeave, OnDestroy {
  readonly builtInPictures = ['assets/img/slider/slider2.png'];
  readonly placeholders = ['half', 'half', 'half', 'half', 'wide', 'third', 'third', 'third'];
  /** Absent until they are known. */
  projects?: Project[];
  /** The project marked in the menu. */
  projectId = '';
  homeTitle = '';
  picArr: string[] = [];

  topCounts: HomeCard[] = [];
  fireAlarm?: HomeCard;
  iotCounts: HomeCard[] = [];
  veryEarly?: HomeCard;
  eyeAndElectricalCounts: HomeCard[] = [];
  /** Whether this project has figures is not known yet. */
  loading = true;
  /** Why the figures did not come. */
  trouble = '';
  /** Stands below the projects that are known all the same. */
  missingProjects?: Missing;
  /** Tells of each load whether it brought them, unless it gave way to a newer one. */
  private readonly areRead = new Subject<boolean>();
  /** The shown figures were read since the user opened this page. */
  areRecent = false;
  /** What inspections need is to be copied onto the phone: much work, which begins once the figures are there. */
  private isCopyDue = false;

  iotData: AppInfo[] = [];
  /** Only the first solution is shown. */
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
    // After a sign-in the page is loading already, or about to.
    if (this.loads.get('projects')?.closed) this.doRefresh();
  });
  private readonly loads = new Map<string, Subscription>();
  private shownProject?: number | '';

  get iotList(): AppInfo[] {
    return this.programHide ? this.iotData.slice(0, 1) : this.iotData;
  }

  get hasCards(): boolean {
    const { topCounts, fireAlarm, iotCounts, veryEarly, eyeAndElectricalCounts } = this;
    return [...topCounts, fireAlarm, ...iotCounts, veryEarly, ...eyeAndElectricalCounts].some((card) => card?.show);
  }

  /** The page first shows what is known without a network. */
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
    this.dropLoads(...this.loads.keys());
  }

  doRefresh(): void {
    this.loading = true;
    this.live.check();
    this.badgeState();
    this.loadProjects();
    this.loadHomeData();
  }

  changeProject(project: Project): void {
    this.commonService.setProject(project);
    this.showProject();
    this.commonService.loadSetPermission();
    this.isCopyDue = true;
    // Figures that are on their way already are not asked for again.
    if (this.loads.get('cards')?.closed !== false) this.loadHomeData();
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
    this.leaveFor(['/drag-app']);
  }

  goSolutionDetail({ typeCode }: AppInfo): void {
    this.leaveFor(['/solution-detail', typeCode]);
  }

  gotoPage({ id }: HomeCard): void {
    void this.dragService.gotoPage(id);
    this.basePageService.hideStatusBar();
  }

  private leaveFor(route: unknown[]): void {
    void this.navigation.navigateForward(route);
    this.basePageService.hideStatusBar();
  }

  /** Shows which project is current; when it is another one than before, nothing of that one stays. */
  private showProject(): void {
    const { projectId, projectName } = this.commonService;
    this.homeTitle = projectName;
    this.projectId = String(projectId);
    if (projectId === this.shownProject) return;
    this.shownProject = projectId;
    this.areRecent = false;
    this.dropLoads('cards', 'pictures');
    this.loading = true;
    this.picArr = this.homeService.lastPictures();
    this.takeCards(this.homeService.lastHomeData());
  }

  private loadProjects(): void {
    if (isMissing(this.projects)) this.projects = undefined;
    this.missingProjects = undefined;
    // Whatever became of the list, the figures of earlier must not pass for today's.
    const stay = () => {
      this.commonService.loadSetPermission();
      this.loadHomeData();
    };
    const miss = () => {
      this.missingProjects = Missing.because(this.reasons.latest);
      if (!this.projects?.length) this.projects = this.missingProjects;
      stay();
    };
    const list = this.homeService.getProjectList().pipe(tap({ error: miss }));
    this.load('projects', list, (projects) => {
      this.projects = projects;
      const current = this.commonService.projectId;
      const project = current ? projects.find(({ id }) => id === current) : projects[0];
      if (project) this.changeProject(project);
      else stay();
    });
  }

  /** Tells whether the figures came, be it by a newer load that took the place of this one. */
  private readAnew(): Promise<boolean> {
    this.badgeState();
    const isRead = firstValueFrom(this.areRead);
    this.loadHomeData();
    return isRead;
  }

  /** Figures of earlier give way in any case, but not those of a moment ago. */
  private loadHomeData(): void {
    let isRead: boolean | undefined;
    const show = (cards: Partial<HomeCards>) => {
      this.loading = false;
      if (this.isCopyDue) this.copying.getOfflineData();
      this.isCopyDue = false;
      isRead = Boolean(cards.topCounts);
      this.trouble = isRead ? '' : this.reasons.latest;
      if (this.trouble && this.areRecent) return;
      this.areRecent = isRead;
      this.takeCards(cards);
    };
    if (!this.commonService.projectId) {
      this.loading = !this.projects;
      this.trouble = isMissing(this.projects) ? this.projects.why : '';
      return this.areRead.next(true);
    }
    const cards = this.commonService.getPermission().pipe(
      switchMap((codes) =>
        this.homeService.loadHomeData({ permissionAll: codes.includes(manageRepairs), taskStatusArr: [1, 4], taskType: 0 }),
      ),
      tap({ error: () => show({}) }),
    );
    this.load('cards', cards.pipe(finalize(() => isRead !== undefined && this.areRead.next(isRead))), show);
  }

  private takeCards(cards: Partial<HomeCards>): void {
    this.topCounts = cards.topCounts ?? [];
    this.fireAlarm = cards.fireAlarm;
    this.iotCounts = cards.iotCounts ?? [];
    this.veryEarly = cards.veryEarly;
    this.eyeAndElectricalCounts = cards.eyeAndElectricalCounts ?? [];
  }

  private badgeState(): void {
    this.load(
      'unread',
      this.messageService.getUnreadData(),
      ({ obj }) => obj && this.storeService.sender.next(obj.alarmMsgTotal),
    );
  }

  private getPhotoData(): void {
    this.load('pictures', this.projectSetupService.findPhotoData().pipe(withoutRefusals), (stored) => {
      const pictures = Object.entries(stored ?? {}).filter(([name, address]) => name.includes('img') && address);
      const addresses = pictures.map(([, address]) => String(address));
      // The same pictures go on where they are.
      if (addresses.join() === this.picArr.join()) return;
      this.picArr = addresses;
      this.homeService.rememberPictures(addresses);
    });
  }

  private loadIntroduce(): void {
    this.load('solutions', this.userService.getAppInfoList({ typeCode: 'IOT' }), (entries) => {
      this.iotData = entries.filter(({ typeCode }) => typeCode);
    });
  }

  /** A load takes the place of the last one of its name, whose reply no longer counts. */
  private load<T>(name: string, source: Observable<T>, take: (value: T) => void): void {
    this.loads.get(name)?.unsubscribe();
    this.loads.set(name, source.subscribe(take));
  }

  private dropLoads(...names: string[]): void {
    names.forEach((name) => this.loads.get(name)?.unsubscribe());
  }
}
