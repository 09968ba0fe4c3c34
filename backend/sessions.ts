import { randomInt, randomUUID } from 'node:crypto';

interface Session {
  userId: number;
  /** Lifetime of access tokens in ms. */
  life: number;
  refreshToken: string;
  accessTokens: Map<string, number>;
}

interface Captcha {
  phone: string;
  code: string;
  expires: number;
}

const captchaLife = 5 * 60_000;

/** Stores which users are signed in, and the SMS codes that were sent. */
export class Sessions {
  private sessions: Session[] = [];
  private readonly captchas = new Map<string, Captcha>();

  signIn(userId: number, life: number): { access_token: string; refresh_token: string } {
    const session: Session = { userId, life, refreshToken: randomUUID(), accessTokens: new Map() };
    this.sessions.push(session);
    return { access_token: this.newToken(session), refresh_token: session.refreshToken };
  }

  userOf(token: string): number | undefined {
    const session = this.sessions.find(({ accessTokens }) => accessTokens.has(token));
    return session && session.accessTokens.get(token)! > Date.now() ? session.userId : undefined;
  }

  renew(refreshToken: string): string | undefined {
    const session = this.sessions.find((known) => known.refreshToken === refreshToken);
    return session && this.newToken(session);
  }

  signOut(token: string): void {
    this.sessions = this.sessions.filter(({ accessTokens }) => !accessTokens.has(token));
  }

  /** Invalidates all access tokens. Refresh tokens stay valid. */
  expireTokens(): void {
    for (const { accessTokens } of this.sessions) accessTokens.clear();
  }

  sendCaptcha(phone: string): { key: string; code: string } {
    const key = randomUUID();
    const code = String(randomInt(100_000, 1_000_000));
    this.captchas.set(key, { phone, code, expires: Date.now() + captchaLife });
    return { key, code };
  }

  /** Returns the last SMS code that was sent to a phone number. */
  captchaOf(phone: string): string | undefined {
    return [...this.captchas.values()].findLast((captcha) => captcha.phone === phone)?.code;
  }

  /**
   * Returns 200 if the code is correct, 105 if it is wrong, used or expired, and 107 if it was sent to another phone
   * number. A code can be used only once.
   */
  checkCaptcha({ phone, key, captcha }: { phone: string; key?: string; captcha?: string }): 200 | 105 | 107 {
    const sent = this.captchas.get(key ?? '');
    if (!sent || sent.expires < Date.now()) return 105;
    if (sent.phone !== phone) return 107;
    if (sent.code !== String(captcha)) return 105;
    this.captchas.delete(key!);
    return 200;
  }

  private newToken(session: Session): string {
    const token = randomUUID();
    session.accessTokens.set(token, Date.now() + session.life);
    return token;
  }
}
