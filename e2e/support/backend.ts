import type { Failure } from '../../backend/control';
import type { FamilyName } from '../../backend/site/monitoring/families';
import type { Happening } from '../../backend/site/monitoring/happenings';

/** Steers a running development backend. */
export class BackendControl {
  constructor(readonly url: string) {}

  fail = (failure: Failure) => this.order('fail', failure);
  /** Answers how many phones were told. */
  signOut = (loginName: string) => this.order<number>('sign-out', { loginName });
  expireTokens = () => this.order('expire-tokens');
  /** The last SMS code that a phone got. */
  captcha = (phone: string) => this.order<string>('captcha', { phone });
  records = <T>(table: string, where = {}) => this.order<T[]>('records', { table, where });
  change = (table: string, where: object, changes: object) => this.order('change', { table, where, changes });
  /** Lets a device of a kind report something now; a fire takes so many seconds, or none, and each reply `delay` ms meanwhile. */
  raise = (kind: FamilyName, seconds?: number, delay?: number) => this.order<Happening>('raise', { kind, seconds, delay });
  /** Ends the live connections, or lets them die silently; then refuses so many new ones. */
  cut = (orders: { isSilent?: boolean; refusals?: number } = {}) => this.order('cut', orders);
  /** "YYYY-MM-DD HH:mm"; pages opened from then on live in this time. */
  setClock = (time: string) => this.order('clock', { time });
  strict = (strict = true) => this.order('strict', { strict });
  /** Begins the site's life anew, at its usual time or at another, "YYYY-MM-DD HH:mm". */
  reset = (time?: string) => this.order('reset', { time });

  private async order<T = void>(name: string, orders: object = {}): Promise<T> {
    const response = await fetch(`${this.url}/control/${name}`, { method: 'POST', body: JSON.stringify(orders) });
    const { status, object } = (await response.json()) as { status: number; object: T };
    if (status !== 200) throw new Error(`The backend refused "${name}"`);
    return object;
  }
}
