import { Injectable, inject } from '@angular/core';
import { EMPTY, Observable, catchError, distinctUntilChanged, firstValueFrom, lastValueFrom, map, startWith, tap } from 'rxjs';
import { askOnce } from './request/ask-once';
import { BackendService } from './request/backend.service';
import { list, reply } from './request/readers';
import { ObjectReply } from './request/reply-envelope';
import { generateTree } from './check-point-tree';
import { mapPerson, mapPersonUnshift } from './organisation-tree';
import { Project, StateKey, User } from './session/signed-in-state';
import { ThemeService } from './theme.service';
import * as utilities from './utilities';

const noPhotoPermission = 'photo_graph_manage_edit';

/** Who is signed in, in which project he works, what he may do there, and the small tools that every screen needs. */
@Injectable({ providedIn: 'root' })
export class CommonService extends BackendService {
  private readonly themeService = inject(ThemeService);

  resolve?: () => void;

  readonly buildParams = utilities.buildParams;
  readonly formatDate = utilities.formatDate;
  readonly getYearAndMonth = utilities.getYearAndMonth;
  readonly getMonthLastDay = utilities.getMonthLastDay;
  readonly percentageNum = utilities.percentageNum;
  readonly percentageStr = utilities.percentageStr;
  readonly getRequest = utilities.getRequest;
  readonly getBlobFromBase64 = utilities.getBlobFromBase64;
  readonly deepCopy = utilities.deepCopy;
  readonly generateTree = generateTree;
  readonly mapPerson = mapPerson;
  readonly mapPersonUnshift = mapPersonUnshift;

  readonly getAppInfo = this.themeService.getAppInfo;
  readonly updateProject = this.operation('baseUrl2', '/project/orgUser/updateUserProject', reply<number>(), {
    body: (projectId) => ({ projectId }),
    failed: 'throw',
  });
  readonly pcLogin = this.operation('baseUrl1', '/loginUpQrCodeLoginInfo/', reply<Record<string, string>>(), {
    failed: 'throw',
    once: true,
  });
  readonly refreshToken = this.operation('baseUrl1', '/accessRefresh', reply<void, ObjectReply<{ access_token: string }>>(), {
    body: () => ({ accessToRefresh: this.nextToken }),
    failed: 'throw',
  });
  private readonly readPermission = this.operation(
    'baseUrl2',
    '/project/orgUser/findByOrgUserProjectPermission',
    list<string, void>('object'),
    { inProject: true, failed: 'throw' },
  );
  private readonly askPermission = askOnce(this.readPermission, () => this.place);
  /** The permission codes read last, and where they hold. */
  private known?: { place: string; codes: string[] };

  /** A user in a project. */
  private get place(): string {
    return `${this.state.session}/${this.projectId}`;
  }

  private get newest(): Observable<string[]> {
    const { place } = this;
    return this.askPermission().pipe(
      tap((codes) => {
        if (place === this.place) this.known = { place, codes };
      }),
    );
  }

  /** The permission codes read last; empty while those of a new project are on their way. */
  get permissionArr(): string[] {
    return this.known?.place === this.place ? this.known.codes : [];
  }

  get token(): string | null {
    return this.state.token;
  }

  get nextToken(): string | null {
    return this.state.get('refresh_token');
  }

  get projectId(): number | '' {
    return this.state.projectId;
  }

  get user(): Partial<User> {
    return this.state.user;
  }

  get projectName(): string {
    return this.state.get('projectName') ?? '';
  }

  get isNfcCheck(): number {
    return Number(this.state.get('isNfcCheck')) || 0;
  }

  /** Photo taking is switched off, as it is until the permissions of a project say otherwise. */
  get noPermission(): boolean {
    return this.state.get('noPhoto') !== '0';
  }

  get noPhoto(): boolean {
    return this.state.get('noPhoto') === '1';
  }

  setToken(token: string): void {
    this.state.set('token', token);
  }

  /** Keeps the user, and puts on the skin that the backend prescribes or that he chose. */
  async setUser(user: User): Promise<void> {
    this.state.set('user', JSON.stringify(user));
    const chosen = this.themeService.chosen.get(user.id) ?? user.themeImgUrl;
    const skin = (await this.loadDefaultTheme()) || chosen || '';
    void this.themeService.setActiveTheme(skin);
  }

  async loadDefaultTheme(): Promise<string> {
    const [item] = await firstValueFrom(this.getAppInfo({ typeCode: 'DefaultTheme' }));
    return item?.keyword ?? '';
  }

  setProject({ id, projectName = '-', isNfcCheck = 0 }: Project): void {
    this.state.set('projectId', String(id));
    this.setProjectName(projectName);
    this.setIsNfcCheck(isNfcCheck);
    this.updateProject(id).subscribe({ error: () => console.warn('The backend was not told of the project') });
  }

  setProjectName(name: string): void {
    this.state.set('projectName', name);
  }

  setIsNfcCheck(flag: number): void {
    this.state.set('isNfcCheck', String(flag));
  }

  clearData(key: StateKey): void {
    this.state.clear(key);
  }

  /**
   * The permission codes of the current project: at once those that are known, so that nobody waits for them and no button
   * flickers, then the newest, if they are others.
   */
  getPermission(): Observable<string[]> {
    const { newest, permissionArr } = this;
    if (!permissionArr.length) return newest;
    return newest.pipe(
      catchError(() => EMPTY),
      startWith(permissionArr),
      distinctUntilChanged((one, other) => one.join() === other.join()),
    );
  }

  /** The newest codes, for what is decided once: the user may have got the right just now. Fails when they can't be had. */
  permission(): Promise<string[]> {
    return lastValueFrom(this.newest);
  }

  /** Whether the user holds one of these codes in the current project; tells nothing when that can't be read. */
  holds(...codes: (string | undefined)[]): Observable<boolean> {
    return this.getPermission().pipe(
      map((held) => held.some((code) => codes.includes(code))),
      distinctUntilChanged(),
      catchError(() => {
        console.warn('The permissions could not be read');
        return EMPTY;
      }),
    );
  }

  /** Switches photo taking off where the project forbids it. */
  loadSetPermission(): void {
    const project = this.projectId;
    if (!project) return;
    this.getPermission().subscribe({
      next: (codes) => {
        if (project !== this.projectId) return;
        this.state.set('noPhoto', codes.includes(noPhotoPermission) ? '1' : '0');
      },
      error: () => console.warn('The permissions could not be read'),
    });
  }

  saveResolve(resolve: () => void): void {
    this.resolve = resolve;
  }
}
