import { Injectable, inject } from '@angular/core';
import { BehaviorSubject, Observable, firstValueFrom } from 'rxjs';
import { LocalStorageService } from '@app/platform/local-storage';
import { AppInfo, AppInfoQuery, quotedPieces } from './app-info';
import { BackendService } from './request/backend.service';
import { list } from './request/readers';
import { TabIcon, ThemeSkin, builtInSkins, noSkin } from './skins';

const storageKey = 'theme';

/** The active skin, either built in or loaded from the backend. */
@Injectable({ providedIn: 'root' })
export class ThemeService extends BackendService {
  tabsIcons: TabIcon[] = [];
  userBg = '';
  tabBg = '';
  topBg = '';
  topColor = '';
  /** The skins that are being saved, by the ids of their users, whose profiles still name the previous ones. */
  readonly chosen = new Map<number, string>();
  readonly getAppInfo = this.operation('baseUrl1', '/cloud/init/findCloudInitList', {
    ...list<AppInfo, AppInfoQuery>(),
    // If the backend rejects the request, the default skin is used without a message.
    refused: (): AppInfo[] => [{}],
  });
  private readonly storage = inject(LocalStorageService);
  private readonly activeTheme = new BehaviorSubject<string | false>(false);

  get activeName(): string {
    return this.storage.get(storageKey) ?? '';
  }

  getActiveTheme(): Observable<string | false> {
    return this.activeTheme.asObservable();
  }

  /** Applies a skin, and emits its name when its images are known, so that no screen shows the previous ones. */
  async setActiveTheme(name: string): Promise<void> {
    this.storage.set(storageKey, name);
    await this.generateTabsIcons(name);
    if (this.activeName === name) this.activeTheme.next(name);
  }

  async generateTabsIcons(name: string): Promise<void> {
    const skin = builtInSkins[name];
    if (!skin) return this.loadThemeIcon(name);
    this.tabsIcons = skin.tabs;
    this.tabBg = skin.tabBg;
    this.topBg = skin.topBg;
    this.topColor = skin.topColor;
  }

  async getUserBg(): Promise<void> {
    const skin = builtInSkins[this.activeName];
    if (skin) this.userBg = skin.userBg;
    else if (!this.userBg) await this.loadThemeIcon(this.activeName);
  }

  async getTopBg(): Promise<void> {
    const skin = builtInSkins[this.activeName];
    if (skin) {
      this.topBg = skin.topBg;
      this.topColor = skin.topColor;
    } else if (!this.topBg) {
      await this.loadThemeIcon(this.activeName);
    }
  }

  /** Loads a skin from the backend, and applies it unless another one was selected while it was loading. */
  async loadThemeIcon(name: string): Promise<void> {
    const [item] = await firstValueFrom(this.getAppInfo({ infoName: name, parentId: 0 }));
    if (this.activeName !== name) return;
    const skin = readSkin(item ?? {});
    this.tabsIcons = skin.tabs;
    this.userBg = skin.userBg;
    this.tabBg = skin.tabBg;
    this.topBg = skin.topBg;
    this.topColor = skin.topColor;
  }
}

function readSkin({ content, keyword }: AppInfo): ThemeSkin {
  const addresses = quotedPieces(content).filter((piece) => piece.includes('http'));
  if (addresses.length <= 10) return noSkin;
  const tabs = [0, 2, 4, 6, 8].map((index) => ({ icon: addresses[index], selected: addresses[index + 1] }));
  const [userBg, tabBg = '', topBg = ''] = addresses.slice(10);
  return { tabs, userBg, tabBg, topBg, topColor: keyword ?? '' };
}
