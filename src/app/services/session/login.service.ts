import { Injectable } from '@angular/core';
import { BackendService } from '@app/services/request/backend.service';
import { Reader, reply } from '@app/services/request/readers';
import { connectionError } from '@app/services/request/reasons';
import { ObjectReply } from '@app/services/request/reply-envelope';
import { Project, User } from './signed-in-state';

const JWT_KEY = 'token';
const USER_KEY = 'user';

export interface LoginResult {
  access_token: string;
  refresh_token?: string;
  /** Some responses have this key with a leading space. */
  ' refresh_token'?: string;
  user: User;
  project?: Project;
}

export interface Credentials {
  loginName: string;
  password: string;
  /** 1 for login by password. */
  loginType: 1;
}

type SignInReply = ObjectReply<LoginResult>;

/** The caller shows `msg` in a toast. It equals the message of the error handler, because equal toasts are shown only once. */
const weChatReply = <Q>(): Reader<Q, SignInReply> => ({ ...reply<Q, SignInReply>(), failed: { msg: connectionError } });

/** Login requests. They are never repeated automatically. */
@Injectable({ providedIn: 'root' })
export class LoginService extends BackendService {
  readonly login = this.operation('baseUrl1', '/login', reply<Credentials, SignInReply>(), { once: true });
  readonly loginByCaptcha = this.operation(
    'baseUrl1',
    '/loginCaptcha',
    reply<{ phone: string; captcha: string; key?: string }, SignInReply>(),
    { once: true },
  );
  readonly loginByWeChat = this.operation('baseUrl1', '/we/chat/loginWeChatCallback', weChatReply<string>(), {
    body: (code) => ({ code }),
    once: true,
  });
  readonly loginWeChatBindUser = this.operation(
    'baseUrl1',
    '/we/chat/loginWeChatBindUser',
    weChatReply<{ openid: string; phone: string }>(),
    { once: true },
  );
  readonly sendCaptcha = this.operation('baseUrl1', '/loginSendCaptcha', reply<string, ObjectReply<string>>(), {
    body: (phone) => ({ phone }),
    once: true,
  });

  loginSetStorage(result: LoginResult): void {
    this.state.set(JWT_KEY, result.access_token);
    this.state.set('refresh_token', result.refresh_token || result[' refresh_token'] || '');
    this.state.set(USER_KEY, JSON.stringify(result.user));
  }
}
