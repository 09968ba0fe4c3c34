import { randomInt, randomUUID } from 'node:crypto';

interface Session {
  userId: number;
  /** How long each access token lives, in ms. */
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

/** Who is signed in, and the SMS codes that were sent. */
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

  /** Lets every access token run out; they can all be renewed. */
  expireTokens(): void {
    for (const { accessTokens } of this.sessions) accessTokens.clear();
  }

  sendCaptcha(phone: string): { key: string; code: string } {
    const key = randomUUID();
    const code = String(randomInt(100_000, 1_000_000));
    this.captchas.set(key, { phone, code, expires: Date.now() + captchaLife });
    return { key, code };
  }

  /** The last code that was sent to a phone, as its owner would read it. */
  captchaOf(phone: string): string | undefined {
    return [...this.captchas.values()].findLast((captcha) => captcha.phone === phone)?.code;
  }

  /** 200 uses the code up; 105 is a wrong, used or old code, 107 another phone than the one that got it. */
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
