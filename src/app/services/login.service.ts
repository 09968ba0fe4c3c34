import { Injectable } from '@angular/core';
import { BackendService, Operation } from './backend/backend.service';
import { ObjectReply } from './backend/reply-envelope';
import { Project, User } from './signed-in-state';

const JWT_KEY = 'token';
const USER_KEY = 'user';

export interface LoginResult {
  access_token: string;
  refresh_token?: string;
  /** Some replies carry the key with a leading blank. */
  ' refresh_token'?: string;
  user: User;
  project?: Project;
}

export interface Credentials {
  loginName: string;
  password: string;
  /** 1: by password. */
  loginType: 1;
}

/** Nobody waits longer than this at the front door. */
const within = 20_000;

/** The sign-in calls; each is sent once. */
@Injectable({ providedIn: 'root' })
export class LoginService extends BackendService {
  readonly login: Operation<Credentials, ObjectReply<LoginResult>> = this.operation('baseUrl1', '/login', { within });
  readonly loginByCaptcha: Operation<{ phone: string; captcha: string; key?: string }, ObjectReply<LoginResult>> = this.operation(
    'baseUrl1',
    '/loginCaptcha',
    { within },
  );
  readonly sendCaptcha: Operation<string, ObjectReply<string>> = this.operation('baseUrl1', '/loginSendCaptcha', {
    body: (phone) => ({ phone }),
    within,
  });
  readonly loginByWeChat: Operation<string, ObjectReply<LoginResult>> = this.operation(
    'baseUrl1',
    '/we/chat/loginWeChatCallback',
    {
      body: (code) => ({ code }),
      within,
    },
  );
  readonly loginWeChatBindUser: Operation<{ openid: string; phone: string }, ObjectReply<LoginResult>> = this.operation(
    'baseUrl1',
    '/we/chat/loginWeChatBindUser',
    { within, always: true },
  );

  loginSetStorage(result: LoginResult): void {
    this.state.set(JWT_KEY, result.access_token);
    this.state.set('refresh_token', result.refresh_token || result[' refresh_token'] || '');
    this.state.set(USER_KEY, JSON.stringify(result.user));
  }
}
