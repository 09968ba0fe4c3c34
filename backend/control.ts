import { setTimeout as wait } from 'node:timers/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import type { Backend } from './server';
import type { FamilyName } from './site/monitoring/families';
import { prepareEvents, type RaisedEvent } from './site/monitoring/raised-events';
import { setClock } from './site/time';

/** Replaces the responses to requests whose path contains `path`, for tests. */
export interface Failure {
  path: string;
  /** HTTP status; 200 by default. */
  status?: number;
  reply?: unknown;
  /** Delay of the response in ms. Without `status`, `reply` or `broken`, the request is still processed normally. */
  delay?: number;
  /** Closes the connection without a response. */
  broken?: boolean;
  /** Number of requests that fail; by default all of them. */
  times?: number;
}

/** Processes the request immediately, but sends the response after `delay` ms. */
function delayResponse(response: ServerResponse, delay: number): void {
  const end = response.end.bind(response) as (content: unknown) => void;
  response.end = (content?: unknown) => {
    setTimeout(() => end(content), delay);
    return response;
  };
}

/** The failures that tests have requested with `/control/fail`. */
export class Failures {
  private list: Failure[] = [];

  add(failure: Failure): void {
    this.list.push(failure);
  }

  remove(failure: Failure): void {
    this.list = this.list.filter((other) => other !== failure);
  }

  clear(): void {
    this.list = [];
  }

  /** Sends the requested failure. Returns false if the request should be processed normally. */
  async answer(path: string, response: ServerResponse): Promise<boolean> {
    const failure = this.list.find((asked) => path.includes(asked.path));
    if (!failure) return false;
    if (failure.times !== undefined && --failure.times <= 0) this.remove(failure);
    const { delay = 0, broken, status, reply = {} } = failure;
    if (!broken && status === undefined && failure.reply === undefined) {
      delayResponse(response, delay);
      return false;
    }
    await wait(delay);
    if (broken) {
      response.destroy();
      return true;
    }
    response.writeHead(status ?? 200, { 'Content-Type': 'application/json; charset=utf-8' });
    response.end(typeof reply === 'string' ? reply : JSON.stringify(reply));
    return true;
  }
}

/** Reports per second during a simulated fire. */
const reportsPerSecond = 100 / 60;

interface CommandOptions {
  kind: FamilyName;
  /** Duration of a simulated fire. By default, its five reports come at once. */
  seconds?: number;
  /** Keeps the live connections open, but stops responding on them. */
  isSilent?: boolean;
  /** Number of new live connections to refuse. */
  refusals?: number;
  /** "YYYY-MM-DD HH:mm" */
  time?: string;
  loginName: string;
  phone: string;
  table: string;
  where?: object;
  changes: object;
  strict?: boolean;
}

/**
 * Only programs on this machine may use `/control`. Web pages are recognised by the `Origin` header that browsers add
 * to POST requests.
 */
export function isLocalRequest({ method, headers, socket }: IncomingMessage): boolean {
  const isLocal = /^(::1|(::ffff:)?127\..*)$/.test(socket.remoteAddress ?? '');
  return isLocal && method === 'POST' && headers.origin === undefined;
}

/** Commands for tests and demonstrations: POST /control/<name> with a JSON body. */
export const controls: Record<string, (backend: Backend, orders: CommandOptions & Failure) => unknown> = {
  'sign-out': ({ live }, { loginName }) => live.signOut(loginName),
  'expire-tokens': ({ sessions }) => sessions.expireTokens(),
  /** Returns the last SMS code that was sent to a phone number. */
  captcha: ({ sessions }, { phone }) => sessions.captchaOf(phone),
  /** Sets the backend's clock. Pages use the new time after they are reloaded. */
  clock: (_backend, { time }) => setClock(time),
  fail: ({ failures }, failure) => failures.add(failure),
  /** Simulates a report of a device and returns its first event. With `delay`, all responses are slow for `seconds`. */
  raise: (backend, { kind, seconds = 0, delay }): RaisedEvent => {
    const { site, live, failures } = backend;
    if (delay) {
      const slowness = { path: '/', delay };
      failures.add(slowness);
      setTimeout(() => failures.remove(slowness), seconds * 1000).unref();
    }
    const reports = prepareEvents(site, kind, seconds ? Math.ceil(seconds * reportsPerSecond) : undefined);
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
  /** Closes the live connections. */
  cut: ({ live }, orders) => live.cut(orders),
  /** Turns strict mode on or off (see `strictness.ts`). */
  strict: (backend, { strict = true }) => void (backend.strict = strict),
  /** Restores the initial data and removes all requested failures. Users stay signed in. */
  reset: (backend, { time }) => backend.reset(time),
  /** Returns rows of a table. */
  records: ({ site }, { table, where = {} }) => site.table(table).where(where),
  /** Changes rows of a table and returns their number. */
  change: ({ site }, { table, where = {}, changes }) => {
    const rows = site.table(table).where(where);
    for (const { id } of rows) site.table(table).change(id, changes);
    return rows.length;
  },
};
