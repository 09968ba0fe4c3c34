import type { StoredFile } from './files';
import type { User } from './site/people';
import type { Site } from './site/site';
import type { Sessions } from './sessions';
import type { LiveChannel } from './live';
import type { Upload } from './wire';

/** A reply body. `status` is 200 by default. */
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
  /** From the path or the body. */
  projectId: number;
  /** Last segment of the path after the route, usually the project's ID or a scanned code. */
  tail: string;
  /** Stores a file and returns its URL. */
  storeFile: (folder: string, file: StoredFile) => string;
  log: (line: string) => void;
}

export interface Call<Body = unknown> extends OpenCall<Body> {
  user: User;
}

export type Handler<C> = (call: C) => Reply | Promise<Reply>;

/**
 * Handlers of a service by path, without the project ID at the end. Routes are for POST unless they start with "GET ".
 * `never` allows each handler to declare the type of its own body.
 */
export type Routes = Record<string, Handler<Call<never>> | { open: Handler<OpenCall<never>> }>;

/** Marks a route that needs no access token. */
export function open<Body>(handler: Handler<OpenCall<Body>>): { open: Handler<OpenCall<Body>> } {
  return { open: handler };
}

const namesIn = (fields: string) => fields.trim().split(/\s+/);

/**
 * Rejects requests that lack one of the fields, whose names are separated by spaces. `fields` is a function if they
 * depend on the request.
 */
export function needs<C extends OpenCall>(fields: string | ((body: C['body']) => string), handler: Handler<C>): Handler<C> {
  return (call) => {
    const names = namesIn(typeof fields === 'string' ? fields : fields(call.body));
    const missing = names.find((name) => lacks(call.body, name.split('.')));
    return missing ? { status: 400, msg: `缺少字段：${missing}` } : handler(call);
  };
}

/** The names of fields that `needs` expects in each row of a list. */
export const inRows = (list: string, fields: string): string =>
  namesIn(fields)
    .map((field) => `${list}.${field}`)
    .join(' ');

function lacks(value: unknown, [field, ...inner]: string[]): boolean {
  if (!field) return false;
  if (Array.isArray(value)) return value.some((row) => lacks(row, [field, ...inner]));
  const fields = Object(value) as Record<string, unknown>;
  return !(field in fields) || lacks(fields[field], inner);
}

/** The fields of a row that a reply contains, with their names separated by spaces. */
export const pick = (row: object, fields: string): Record<string, unknown> =>
  Object.fromEntries(namesIn(fields).map((field) => [field, (row as Record<string, unknown>)[field]]));

export interface Paging {
  pageIndex?: number;
  pageSize?: number;
}

/** Returns one page of the rows. A page size of 0 returns all rows. */
export function page<T>(rows: T[], { pageIndex = 1, pageSize = 0 }: Paging): T[] {
  return pageSize > 0 ? rows.slice((pageIndex - 1) * pageSize, pageIndex * pageSize) : rows;
}

/** Reply body with one page of rows and the total number. `describe` converts the rows of that page. */
export function paged<T>(rows: T[], paging: Paging, describe: (row: T) => unknown = (row) => row): Reply {
  return { listObj: page(rows, paging).map((row) => describe(row)), totalCount: rows.length };
}

/** Case-insensitive search. An empty search text matches everything. */
export function includesText(text: string | undefined, search: string | undefined): boolean {
  return !search || (text ?? '').toLowerCase().includes(search.toLowerCase());
}

export interface FoundRoute {
  route: Routes[string];
  tail: string;
}

export function findRoute(tables: Routes[], method: string, path: string): FoundRoute | undefined {
  const prefix = method === 'GET' ? 'GET ' : '';
  const at = (wanted: string) => tables.find((routes) => Object.hasOwn(routes, wanted))?.[wanted];
  const whole = at(prefix + path.replace(/\/$/, ''));
  if (whole) return { route: whole, tail: '' };
  const cut = path.lastIndexOf('/');
  const route = at(prefix + path.slice(0, cut));
  return route && { route, tail: decodeURIComponent(path.slice(cut + 1)) };
}
