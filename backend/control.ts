import { setTimeout as wait } from 'node:timers/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import type { Backend } from './server';
import type { FamilyName } from './site/monitoring/families';
import { happen, type Happening } from './site/monitoring/happenings';
import { setClock } from './site/time';

/** How to answer calls whose path holds a text, in place of what the backend would say. */
export interface Failure {
  path: string;
  /** HTTP status; 200 when only a reply is given. */
  status?: number;
  reply?: unknown;
  /** Milliseconds that the answer takes. Alone, the call is carried out as ever, and at once. */
  delay?: number;
  /** Breaks the connection off. */
  broken?: boolean;
  /** How many calls; always when absent. */
  times?: number;
}

/** Holds an answer back: what it tells is old by the time that it comes. */
function answerLate(response: ServerResponse, delay: number): void {
  const end = response.end.bind(response) as (content: unknown) => void;
  response.end = (content?: unknown) => {
    setTimeout(() => end(content), delay);
    return response;
  };
}

/** Failures that a test asked for. */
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

  /** Takes over the answer to a call; false when it is to be answered as ever. */
  async answer(path: string, response: ServerResponse): Promise<boolean> {
    const failure = this.list.find((asked) => path.includes(asked.path));
    if (!failure) return false;
    if (failure.times !== undefined && --failure.times <= 0) this.remove(failure);
    const { delay = 0, broken, status, reply = {} } = failure;
    if (!broken && status === undefined && failure.reply === undefined) {
      answerLate(response, delay);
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

/** So many reports come in each second of a fire. */
const firePace = 100 / 60;

interface Orders {
  kind: FamilyName;
  /** How long a fire takes; without it five reports come at once. */
  seconds?: number;
  /** Live connections stay open, but dead. */
  isSilent?: boolean;
  /** How many live connections are refused. */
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

/** Whether a program of this machine asks, and no web page: with a page's POST, browsers send its origin. */
export function isOwn({ method, headers, socket }: IncomingMessage): boolean {
  const isLocal = /^(::1|(::ffff:)?127\..*)$/.test(socket.remoteAddress ?? '');
  return isLocal && method === 'POST' && headers.origin === undefined;
}

/** What tests and demonstrations may ask of the backend, as POST /control/… with a JSON body. */
export const controls: Record<string, (backend: Backend, orders: Orders & Failure) => unknown> = {
  'sign-out': ({ live }, { loginName }) => live.signOut(loginName),
  'expire-tokens': ({ sessions }) => sessions.expireTokens(),
  /** The last SMS code that a phone got. */
  captcha: ({ sessions }, { phone }) => sessions.captchaOf(phone),
  /** Sets the site's clock; pages live in its time from when they are opened. */
  clock: (_backend, { time }) => setClock(time),
  fail: ({ failures }, failure) => failures.add(failure),
  /** Lets a device of a kind report something now; answers what came first. For as long as that takes, replies may be slow. */
  raise: (backend, { kind, seconds = 0, delay }): Happening => {
    const { site, live, failures } = backend;
    if (delay) {
      const slowness = { path: '/', delay };
      failures.add(slowness);
      setTimeout(() => failures.remove(slowness), seconds * 1000).unref();
    }
    const reports = happen(site, kind, seconds ? Math.ceil(seconds * firePace) : undefined);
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
  /** Cuts the live connections. */
  cut: ({ live }, orders) => live.cut(orders),
  /** Lets it cap its pages, answer 220 for nothing, and say no word with an expired token. */
  strict: (backend, { strict = true }) => void (backend.strict = strict),
  /** Data and asked failures back to the start; who is signed in stays so. */
  reset: (backend, { time }) => backend.reset(time),
  /** The rows of one of the site's tables. */
  records: ({ site }, { table, where = {} }) => site.table(table).where(where),
  /** Gives rows other values; answers how many there were. */
  change: ({ site }, { table, where = {}, changes }) => {
    const rows = site.table(table).where(where);
    for (const { id } of rows) site.table(table).change(id, changes);
    return rows.length;
  },
};
