/*
 * Keeps the user's selection of features as a comma-separated list of ids in the backend, and
 * opens a feature by its id. Opening checks the project first, then the catalogue entry, then the
 * permission, and navigates only if none of them objects.
 */
import { Injectable, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { findApp, hiddenAppIds } from './app-catalogue';
import { BackendService } from './request/backend.service';
import { isMissing, missingBy, picked } from './request/readers';
import { ObjReply, isNothing } from './request/reply-envelope';
import { CommonService } from './common.service';

/**
 * Used when the reply holds no stored selection.
 */
const defaultNavs = [0, 1, 4, 20, 10, 11, 13, 14];
const fixedArr = [24, 25];
const mostNavs = 12;

/** Loads and saves the features that the user has selected, and opens features. */
@Injectable({ providedIn: 'root' })
export class DragService extends BackendService {
  readonly loadNavs = this.operation(
    'baseUrl2',
    '/project/appModule/findByUserProjectAppModule',
    picked<void, number[], ObjReply<{ appModuleType?: string }>>((envelope) => {
      // An empty reply means no features at all, whereas an `obj` without `appModuleType` leads to
      // the defaults in `readNavs`.
      if (isNothing(envelope)) return [];
      const { obj } = envelope;
      if (!obj) throw new Error('No apps in the reply');
      return readNavs(obj.appModuleType);
    }, []),
    { inProject: true },
  );
  readonly saveNavs = this.order<{ appModuleType: string }, string>('baseUrl2', '/project/appModule/saveUserProjectAppModule', {
    body: (appModuleType) => ({ appModuleType }),
    inProject: true,
  });
  readonly saveHomeData = this.order<{ moduleType: string }, string>(
    'baseUrl2',
    '/project/appModule/saveAppHomeUserProjectModule',
    { body: (moduleType) => ({ moduleType }), inProject: true, always: true },
  );
  private readonly commonService = inject(CommonService);
  private readonly navigation = inject(NavController);

  /** Opens a feature if the user has a project and the necessary permission. */
  async gotoPage(id: number): Promise<void> {
    // Feature 0 is the only one that opens without a project.
    if (!this.commonService.projectId && id !== 0) return this.alertProject();
    const entry = findApp(id);
    if (!entry) return;
    const refusal = entry.permission && (await this.findRefusal(entry.permission));
    if (refusal) return this.basePageService.toast({ message: refusal });
    // A feature without its own address opens the blank page, with its name as the title.
    const route = entry.href ? [entry.href, entry.query ?? {}] : ['/blank', { title: entry.text }];
    await this.navigation.navigateForward(route);
  }

  alertProject(): Promise<void> {
    return this.basePageService.alert({ subHeader: '您暂无项目，前往pc端完善项目信息可使用更多功能。' });
  }

  /**
   * Returns an error message if the user does not have a permission. Permissions that are not loaded yet are loaded
   * first.
   */
  private async findRefusal(permission: string): Promise<string | undefined> {
    // A permission that is missing from the known list may have been granted since, so the backend
    // is asked before the user is refused.
    if (this.commonService.permissionArr.includes(permission)) return undefined;
    // `catch` turns a failed request into a value, so that its reason can be shown instead of the
    // message about a missing permission.
    const codes = await this.basePageService.whileLoading(this.commonService.permission().catch(missingBy));
    if (isMissing(codes)) return codes.why;
    return codes.includes(permission) ? undefined : '您暂无权限，请联系管理员';
  }
}

function readNavs(stored?: string): number[] {
  const ids = stored ? stored.split(',').map(Number) : defaultNavs;
  // Filters before cutting, so that removed ids take none of the 12 places: 24 followed by 12
  // permitted ids still yields all 12.
  return ids.filter((id) => !fixedArr.includes(id) && !hiddenAppIds.includes(id)).slice(0, mostNavs);
}
