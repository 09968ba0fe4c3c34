import type { StoredFile } from './files';
import type { User } from './site/people';
import type { Site } from './site/site';
import type { Sessions } from './sessions';
import type { LiveChannel } from './live';
import type { Upload } from './wire';

/** A reply; `status` is 200 unless it says otherwise. */
export interface Reply {
  status?: number;
  msg?: string;
  object?: unknown;
  obj?: unknown;
  listObj?: unknown;
  totalCount?: number;
  [field: string]: unknown;
}

export interface OpenCall<Body = unknown> {
  site: Site;
  sessions: Sessions;
  live: LiveChannel;
  body: Body;
  token: string;
  upload?: Upload;
  /** The project that the path or the body names. */
  projectId: number;
  /** What follows the route in the path: mostly the project's id, or a scanned code. */
  tail: string;
  /** Keeps a file and answers the address that serves it. */
  storeFile: (folder: string, file: StoredFile) => string;
  log: (line: string) => void;
}

export interface Call<Body = unknown> extends OpenCall<Body> {
  user: User;
}

type Handler<C> = (call: C) => Reply | Promise<Reply>;

/**
 * Paths of one service, without the project id that ends many of them. POST unless the path begins with "GET ".
 * `never` lets each handler name the fields of its own body.
 */
export type Routes = Record<string, Handler<Call<never>> | { open: Handler<OpenCall<never>> }>;

/** A route that answers without a token. */
export function open<Body>(handler: Handler<OpenCall<Body>>): { open: Handler<OpenCall<Body>> } {
  return { open: handler };
}

export interface Paging {
  pageIndex?: number;
  pageSize?: number;
}

/** One page of the rows; size 0 or none means all. */
export function page<T>(rows: T[], { pageIndex = 1, pageSize = 0 }: Paging): T[] {
  return pageSize > 0 ? rows.slice((pageIndex - 1) * pageSize, pageIndex * pageSize) : rows;
}

/** The usual paged reply. */
export function paged<T>(rows: T[], paging: Paging): Reply {
  return { listObj: page(rows, paging), totalCount: rows.length };
}

/** Whether a text holds what was searched for; an empty search finds everything. */
export function holds(text: string | undefined, search: string | undefined): boolean {
  return !search || (text ?? '').toLowerCase().includes(search.toLowerCase());
}

export interface Found {
  route: Routes[string];
  tail: string;
}

export function findRoute(tables: Routes[], method: string, path: string): Found | undefined {
  const prefix = method === 'GET' ? 'GET ' : '';
  const at = (wanted: string) => tables.find((routes) => Object.hasOwn(routes, wanted))?.[wanted];
  const whole = at(prefix + path.replace(/\/$/, ''));
  if (whole) return { route: whole, tail: '' };
  const cut = path.lastIndexOf('/');
  const route = at(prefix + path.slice(0, cut));
  return route && { route, tail: decodeURIComponent(path.slice(cut + 1)) };
}
