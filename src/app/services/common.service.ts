import { Injectable, inject } from '@angular/core';
import { EMPTY, Observable, catchError, distinctUntilChanged, firstValueFrom, lastValueFrom, map, startWith, tap } from 'rxjs';
import { shareRequest } from './request/share-request';
import { BackendService } from './request/backend.service';
import { list, reply } from './request/readers';
import { ObjectReply } from './request/reply-envelope';
import { generateTree } from './check-point-tree';
import { mapPerson, mapPersonUnshift } from './organisation-tree';
import { Project, StateKey, User } from './session/signed-in-state';
import { ThemeService } from './theme.service';
import * as utilities from './utilities';

const noPhotoPermission = 'photo_graph_manage_edit';

/** The current user and project, the user's permissions, and helper functions for all screens. */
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
  private readonly askPermission = shareRequest(this.readPermission, () => this.place);
  /** The permissions that were loaded last, with the session and project to which they belong. */
  private known?: { place: string; codes: string[] };

  /** Identifies the session and the project. */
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

  /** The permissions that were loaded last. Empty while the permissions of a new project are loading. */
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

  /** Whether photos are disabled. They are, until the permissions of the project are loaded. */
  get noPermission(): boolean {
    return this.state.get('noPhoto') !== '0';
  }

  get noPhoto(): boolean {
    return this.state.get('noPhoto') === '1';
  }

  setToken(token: string): void {
    this.state.set('token', token);
  }

  /** Stores the user, and applies the skin that the backend prescribes or that the user has selected. */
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
    this.updateProject(id).subscribe({ error: () => console.warn('The selected project could not be saved') });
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
   * Emits the user's permissions in the current project: first the known ones, so that buttons appear at once, then the
   * latest ones, if they differ.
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

  /** Resolves to the latest permissions, for single decisions. Rejects if the request fails. */
  permission(): Promise<string[]> {
    return lastValueFrom(this.newest);
  }

  /** Emits whether the user has one of these permissions. Emits nothing if the request fails. */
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

  /** Disables photos if the project forbids them. */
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
