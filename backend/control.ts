import { setTimeout as wait } from 'node:timers/promises';
import type { ServerResponse } from 'node:http';
import type { Backend } from './server';
import type { FamilyName } from './site/monitoring/families';
import { happen, type Happening } from './site/monitoring/happenings';

/** How to answer calls whose path holds a text, in place of what the backend would say. */
export interface Failure {
  path: string;
  /** HTTP status; 200 when only a reply is given. */
  status?: number;
  reply?: unknown;
  /** Milliseconds to wait first. Alone, the call is then answered as ever. */
  delay?: number;
  /** Breaks the connection off. */
  broken?: boolean;
  /** How many calls; always when absent. */
  times?: number;
}

/** Failures that a test asked for. */
export class Failures {
  private list: Failure[] = [];

  add(failure: Failure): void {
    this.list.push(failure);
  }

  clear(): void {
    this.list = [];
  }

  /** Takes over the answer to a call; false when it is to be answered as ever. */
  async answer(path: string, response: ServerResponse): Promise<boolean> {
    const failure = this.list.find((asked) => path.includes(asked.path));
    if (!failure) return false;
    if (failure.times !== undefined && --failure.times <= 0) this.list = this.list.filter((other) => other !== failure);
    if (failure.delay) await wait(failure.delay);
    if (failure.broken) {
      response.destroy();
      return true;
    }
    if (failure.status === undefined && failure.reply === undefined) return false;
    const reply = failure.reply ?? {};
    response.writeHead(failure.status ?? 200, { 'Content-Type': 'application/json; charset=utf-8' });
    response.end(typeof reply === 'string' ? reply : JSON.stringify(reply));
    return true;
  }
}

interface Orders {
  kind: FamilyName;
  /** How long a fire takes; without it all is reported at once. */
  seconds?: number;
  loginName: string;
  phone: string;
  table: string;
  where?: object;
  changes: object;
  strict?: boolean;
}

/** What tests and demonstrations may ask of the backend, as POST /control/… with a JSON body. */
export const controls: Record<string, (backend: Backend, orders: Orders & Failure) => unknown> = {
  'sign-out': ({ live }, { loginName }) => live.signOut(loginName),
  'expire-tokens': ({ sessions }) => sessions.expireTokens(),
  /** The last SMS code that a phone got. */
  captcha: ({ sessions }, { phone }) => sessions.captchaOf(phone),
  fail: ({ failures }, failure) => failures.add(failure),
  /** Lets a device of a kind report something now; answers what came first. */
  raise: (backend, { kind, seconds = 0 }): Happening => {
    const { site, live } = backend;
    const reports = happen(site, kind);
    const [first] = reports.map((report, index) => {
      const make = () => {
        const happening = report();
        live.announceChange();
        return happening;
      };
      const wait = (seconds * 1000 * index) / reports.length;
      if (!wait) return make();
      setTimeout(() => backend.site === site && make(), wait).unref();
      return undefined;
    });
    return first!;
  },
  /** Lets it cap its pages, answer 220 for nothing, and say no word with an expired token. */
  strict: (backend, { strict = true }) => void (backend.strict = strict),
  /** Data and asked failures back to the start; who is signed in stays so. */
  reset: (backend) => backend.reset(),
  /** The rows of one of the site's tables. */
  records: ({ site }, { table, where = {} }) => site.table(table).where(where),
  /** Gives rows other values; answers how many there were. */
  change: ({ site }, { table, where = {}, changes }) => {
    const rows = site.table(table).where(where);
    for (const { id } of rows) site.table(table).change(id, changes);
    return rows.length;
  },
};
