import { Injectable } from '@angular/core';
import { AppInfo, AppInfoQuery } from './app-info';
import { BackendService, Operation, patience } from './request/backend.service';
import { ListReply, ObjReply, ObjectReply } from './request/reply-envelope';
import { User } from './session/signed-in-state';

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

/** A refusal gives one empty item, so that whoever reads the first one finds a record. */
const listOrEmptyItem = <T extends object>() => ({
  pick: (reply: ListReply<T>) => reply.listObj ?? [],
  refused: [{} as T],
  failed: [] as T[],
});

/** The user's own account, and the information that the backend's editors maintain. */
@Injectable({ providedIn: 'root' })
export class UserService extends BackendService {
  readonly saveFeedback: Operation<Record<string, string>, ObjectReply<unknown>> = this.operation(
    'baseUrl1',
    '/feedback/saveFeedback',
  );
  readonly getAppInfo: Operation<AppInfoQuery, AppInfo[]> = this.operation('baseUrl1', '/cloud/init/findCloudInitList', {
    ...listOrEmptyItem<AppInfo>(),
    failed: 'throw',
  });
  readonly getAppInfoList: Operation<AppInfoQuery, AppInfo[]> = this.operation(
    'baseUrl1',
    '/cloud/init/findCloudInitChildList',
    listOrEmptyItem<AppInfo>(),
  );
  readonly getAppInfoPaging: Operation<AppInfoQuery, ListReply<AppInfo>> = this.operation(
    'baseUrl1',
    '/cloud/init/findCloudInitList',
  );
  readonly getAppVersionList: Operation<{ orderCols: string[]; orderDesc: boolean }, AppVersion[]> = this.operation(
    'baseUrl1',
    '/version/findVersionList',
    { ...listOrEmptyItem<AppVersion>(), always: true },
  );
  readonly logout = this.operation('baseUrl1', '/userLogout', {
    body: () => ({ loginName: this.state.user.loginName ?? '' }),
    always: true,
  });
  readonly getUser: Operation<string, Partial<User>> = this.operation('baseUrl1', '/user/getUser', {
    body: (loginName) => ({ loginName }),
    pick: ({ obj }: ObjReply<User>) => obj ?? {},
    refused: {},
    always: true,
  });
  /** The changed user, with the reply's status: without one, nothing was changed. */
  readonly modifyUser = this.operation<Partial<User>, Partial<User> & { status?: number }, ObjReply<User>>(
    'baseUrl1',
    '/user/modifyUser',
    { pick: ({ obj, status }) => ({ ...obj, status }) },
  );
  readonly isExitUser: Operation<{ phone: string }, ObjReply<User>> = this.operation('baseUrl1', '/user/getUser');
  readonly sendCaptcha: Operation<string, ObjectReply<string>> = this.operation('baseUrl1', '/user/modifyUserSendCaptcha', {
    body: (phone) => ({ phone }),
    within: patience,
  });
  readonly modifyUserPhone = this.operation<{ id: number; phone: string; key?: string; captcha: string }>(
    'baseUrl1',
    '/user/modifyUserPhone',
    { within: patience },
  );
  readonly modifyUserPassword = this.operation<PasswordChangeRequest>('baseUrl1', '/user/modifyUserPassword', {
    within: patience,
  });
}
