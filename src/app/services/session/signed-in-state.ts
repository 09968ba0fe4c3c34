import { Injectable, inject } from '@angular/core';
import { EmptyError } from 'rxjs';
import { LocalStorageService } from '@app/platform/local-storage';

export interface User {
  id: number;
  loginName: string;
  socketId?: string;
  themeImgUrl?: string;
  userName?: string;
  phone?: string;
  headPortrait?: string;
}

export interface Project {
  id: number;
  projectName: string;
  isNfcCheck?: number;
}

export const stateKeys = ['token', 'refresh_token', 'projectId', 'user', 'projectName', 'isNfcCheck', 'noPhoto'] as const;
export type StateKey = (typeof stateKeys)[number];

/** The login data as strings, in memory and in the local storage. */
@Injectable({ providedIn: 'root' })
export class SignedInState {
  private readonly storage = inject(LocalStorageService);
  private readonly memory = new Map<StateKey, string>();
  private parsed: { text: string; user: User } | undefined;
  private ended = 0;

  /** Number of the current session since the app started; undefined if nobody is logged in. */
  get session(): number | undefined {
    return this.token ? this.ended : undefined;
  }

  /** Throws the error of a cancelled request if a session has ended, so that nothing is sent in the next user's name. */
  assertSession(session: number | undefined): void {
    if (this.session !== session) throw new EmptyError();
  }

  get token(): string | null {
    return this.get('token');
  }

  get projectId(): number | '' {
    return Number(this.get('projectId')) || '';
  }

  get user(): Partial<User> {
    const text = this.get('user');
    if (!text) return {};
    if (this.parsed?.text !== text) this.parsed = { text, user: JSON.parse(text) as User };
    return this.parsed.user;
  }

  get(key: StateKey): string | null {
    return this.memory.get(key) ?? this.storage.get(key);
  }

  set(key: StateKey, value: string): void {
    this.memory.set(key, value);
    this.storage.set(key, value);
  }

  clear(key: StateKey): void {
    if (key === 'token' && this.token) this.ended++;
    this.memory.delete(key);
    this.storage.remove(key);
  }
}
