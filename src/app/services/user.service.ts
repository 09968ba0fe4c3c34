import { Injectable } from '@angular/core';
import { AppInfo, AppInfoQuery } from './app-info';
import { BackendService } from './request/backend.service';
import { list, page, picked, reply } from './request/readers';
import { ObjReply, ObjectReply } from './request/reply-envelope';
import { User } from './session/signed-in-state';

/** Stands for a user without a picture, or one that can't be loaded. */
export const defaultAvatar = 'assets/img/user/head_geren.png';

export interface AppVersion {
  /** 1 Android, 2 iOS. */
  type?: number;
  versionNum?: string;
  /** Rich text. */
  updateContent?: string;
}

/** The user is told by his id, or by his phone when he can't sign in. */
export interface PasswordChangeRequest {
  password: string;
  /** What the SMS code was sent under. */
  key?: string;
  captcha: string;
  id?: number;
  phone?: string;
}

/** The user's own account, and the information that the backend's editors maintain. */
@Injectable({ providedIn: 'root' })
export class UserService extends BackendService {
  readonly saveFeedback = this.order<Record<string, string>>('baseUrl1', '/feedback/saveFeedback');
  readonly getAppInfo = this.operation('baseUrl1', '/cloud/init/findCloudInitList', list<AppInfo, AppInfoQuery>(), {
    failed: 'throw',
  });
  readonly getAppInfoList = this.operation('baseUrl1', '/cloud/init/findCloudInitChildList', list<AppInfo, AppInfoQuery>());
  readonly getAppInfoPaging = this.operation('baseUrl1', '/cloud/init/findCloudInitList', page<AppInfo, AppInfoQuery>());
  readonly getAppVersionList = this.operation(
    'baseUrl1',
    '/version/findVersionList',
    list<AppVersion, { orderCols: string[]; orderDesc: boolean } | void>(),
  );
  readonly logout = this.operation('baseUrl1', '/userLogout', reply<void>(), {
    body: () => ({ loginName: this.state.user.loginName ?? '' }),
  });
  readonly getUser = this.operation(
    'baseUrl1',
    '/user/getUser',
    picked<string, Partial<User>, ObjReply<User>>(({ obj }) => obj ?? {}, {}),
    {
      body: (loginName) => ({ loginName }),
      always: true,
    },
  );
  readonly modifyUser = this.order<Partial<User>, ObjReply<User>>('baseUrl1', '/user/modifyUser');
  readonly isExitUser = this.operation('baseUrl1', '/user/getUser', reply<{ phone: string }, ObjReply<User>>());
  readonly sendCaptcha = this.operation('baseUrl1', '/user/modifyUserSendCaptcha', reply<string, ObjectReply<string>>(), {
    body: (phone) => ({ phone }),
    once: true,
  });
  readonly modifyUserPhone = this.order<{ id: number; phone: string; key?: string; captcha: string }>(
    'baseUrl1',
    '/user/modifyUserPhone',
  );
  readonly modifyUserPassword = this.order<PasswordChangeRequest>('baseUrl1', '/user/modifyUserPassword');
}
