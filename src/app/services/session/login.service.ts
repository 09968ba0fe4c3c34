import { Injectable } from '@angular/core';
import { BackendService, Operation, OperationOptions, patience } from '@app/services/request/backend.service';
import { connectionError } from '@app/services/request/http-error-handler';
import { ObjectReply } from '@app/services/request/reply-envelope';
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

type SignInReply = ObjectReply<LoginResult>;

/** What the user has been told already, so that a caller who shows the reply's message adds nothing. */
const failed = { msg: connectionError };

/** The sign-in calls; each is sent once. */
@Injectable({ providedIn: 'root' })
export class LoginService extends BackendService {
  readonly login = this.signIn<Credentials>('/login');
  readonly loginByCaptcha = this.signIn<{ phone: string; captcha: string; key?: string }>('/loginCaptcha');
  readonly loginByWeChat = this.signIn<string>('/we/chat/loginWeChatCallback', { body: (code) => ({ code }), failed });
  readonly loginWeChatBindUser = this.signIn<{ openid: string; phone: string }>('/we/chat/loginWeChatBindUser', {
    always: true,
    failed,
  });
  readonly sendCaptcha: Operation<string, ObjectReply<string>> = this.operation('baseUrl1', '/loginSendCaptcha', {
    body: (phone) => ({ phone }),
    within: patience,
  });

  loginSetStorage(result: LoginResult): void {
    this.state.set(JWT_KEY, result.access_token);
    this.state.set('refresh_token', result.refresh_token || result[' refresh_token'] || '');
    this.state.set(USER_KEY, JSON.stringify(result.user));
  }

  private signIn<Q>(path: string, options: OperationOptions<Q, SignInReply, SignInReply> = {}): Operation<Q, SignInReply> {
    return this.operation('baseUrl1', path, { within: patience, ...options });
  }
}
