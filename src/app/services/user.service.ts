import { Injectable } from '@angular/core';
import { AppInfo, AppInfoQuery } from './app-info';
import { BackendService } from './request/backend.service';
import { Missing, Reader, list, page, record, reply } from './request/readers';
import { ObjReply, ObjectReply } from './request/reply-envelope';
import { User } from './session/signed-in-state';

/** Shown if a user has no picture or it can't be loaded. */
export const defaultAvatar = 'assets/img/user/head_geren.png';

/** Returns undefined if the response contains no complete user. */
const storedUser: Reader<string, User | undefined | Missing> = {
  ...record<User, string>('obj'),
  accepted: ({ obj }) => ((obj as User | undefined)?.id ? (obj as User) : undefined),
};

export interface AppVersion {
  /** 1 Android, 2 iOS. */
  type?: number;
  versionNum?: string;
  /** HTML. */
  updateContent?: string;
}

interface ProfileChangeRequest {
  id: string;
  userName: string;
  /** URL of a new picture. */
  headPortrait: string | undefined;
}

interface SkinChange {
  id: number;
  /** Name of the skin; '' is the default. */
  themeImgUrl: string;
}

interface SmsCode {
  /** The `object` in the response to `sendCaptcha`, if there was one. */
  key: string | undefined;
  captcha: string;
}

interface PhoneChangeRequest extends SmsCode {
  id: number;
  phone: string;
}

/** The user is identified by `id`, or by `phone` if not logged in. */
export type PasswordChangeRequest = SmsCode & { password: string } & (
    { id: number | undefined; phone?: undefined } | { phone: string; id?: undefined }
  );

export type FeedbackRequest = Record<'userPhone' | `imgUrl${1 | 2 | 3 | 4}`, string | undefined> & { content: string };

/** Requests for the user's account, and for content that editors maintain. */
@Injectable({ providedIn: 'root' })
export class UserService extends BackendService {
  readonly saveFeedback = this.order<FeedbackRequest>('baseUrl1', '/feedback/saveFeedback');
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
  readonly getUser = this.operation('baseUrl1', '/user/getUser', storedUser, {
    body: (loginName) => ({ loginName }),
    always: true,
  });
  readonly modifyUser = this.order<ProfileChangeRequest | SkinChange>('baseUrl1', '/user/modifyUser');
  readonly isExitUser = this.operation('baseUrl1', '/user/getUser', reply<{ phone: string }, ObjReply<User>>());
  readonly sendCaptcha = this.operation('baseUrl1', '/user/modifyUserSendCaptcha', reply<string, ObjectReply<string>>(), {
    body: (phone) => ({ phone }),
    once: true,
  });
  readonly modifyUserPhone = this.order<PhoneChangeRequest>('baseUrl1', '/user/modifyUserPhone');
  readonly modifyUserPassword = this.order<PasswordChangeRequest>('baseUrl1', '/user/modifyUserPassword');
}
