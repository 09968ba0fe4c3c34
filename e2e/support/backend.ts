import type { Failure } from '../../backend/control';
import type { FamilyName } from '../../backend/site/monitoring/families';
import type { RaisedEvent } from '../../backend/site/monitoring/raised-events';

/** Controls a running development backend with the commands of `backend/control.ts`. */
export class BackendControl {
  constructor(readonly url: string) {}

  fail = (failure: Failure) => this.order('fail', failure);
  /** Returns how many phones were notified. */
  signOut = (loginName: string) => this.order<number>('sign-out', { loginName });
  expireTokens = () => this.order('expire-tokens');
  /** Returns the last SMS code that was sent to a phone number. */
  captcha = (phone: string) => this.order<string>('captcha', { phone });
  records = <T>(table: string, where = {}) => this.order<T[]>('records', { table, where });
  change = (table: string, where: object, changes: object) => this.order('change', { table, where, changes });
  /** Simulates a report of a device. A fire takes `seconds`, during which all responses are delayed by `delay` ms. */
  raise = (kind: FamilyName, seconds?: number, delay?: number) => this.order<RaisedEvent>('raise', { kind, seconds, delay });
  /**
   * Closes all live connections, or with `isSilent` keeps them open but stops responding. Then refuses the next
   * `refusals` connections.
   */
  cut = (orders: { isSilent?: boolean; refusals?: number } = {}) => this.order('cut', orders);
  /** "YYYY-MM-DD HH:mm". Pages use the new time after they are reloaded. */
  setClock = (time: string) => this.order('clock', { time });
  strict = (strict = true) => this.order('strict', { strict });
  /** Restores the initial data. `time` ("YYYY-MM-DD HH:mm") sets the clock. */
  reset = (time?: string) => this.order('reset', { time });

  private async order<T = void>(name: string, orders: object = {}): Promise<T> {
    const response = await fetch(`${this.url}/control/${name}`, { method: 'POST', body: JSON.stringify(orders) });
    const { status, object } = (await response.json()) as { status: number; object: T };
    if (status !== 200) throw new Error(`The backend rejected the command "${name}"`);
    return object;
  }
}
