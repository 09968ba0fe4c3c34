import { connectionError } from './reasons';
import { ReplyEnvelope, isNothing, isSuccess } from './reply-envelope';

/** Defines how a response is converted. `R` is the result for the caller, and `Q` the type of the query. */
export interface Reader<Q, R> {
  accepted: (reply: ReplyEnvelope) => R;
  refused: (reply: ReplyEnvelope) => R;
  failed: R;
  /** Only declares the type of the query. */
  readonly asked?: (query: Q) => void;
}

export interface Paging {
  /** Starts at 1. */
  pageIndex: number;
  /** 0 requests all rows. */
  pageSize: number;
}

/** One page of a list, with other data of the response. */
export interface Page<T, M = unknown> {
  rows: T[];
  /** The number of rows on all pages, or Infinity if the backend did not send it. */
  total: number;
  more?: M;
}

/**
 * The result of a request that failed or was rejected, as opposed to an empty result. It is also an empty array, so
 * that code that only needs the rows can use it without a check.
 */
export class Missing extends Array<never> {
  /** The reason, as a message for the user. */
  why = connectionError;
  isGone = false;

  static because(why = connectionError): Missing {
    return Object.assign(new Missing(), { why });
  }

  /** The result if a record no longer exists, so that loading it again would not help. */
  static gone(why: string): Missing {
    return Object.assign(new Missing(), { why, isGone: true });
  }

  override map(): this {
    return this;
  }

  override filter(): this {
    return this;
  }

  override flatMap(): this {
    return this;
  }
}

export const isMissing = (answer: unknown): answer is Missing => answer instanceof Missing;

/** Converts an error to a `Missing`. */
export const missingBy = (failure: unknown): Missing => (isMissing(failure) ? failure : new Missing());

export type PageReply<T, M = unknown> = Page<T, M> | Missing;

const orMissing =
  <R>(none: () => R) =>
  (envelope: ReplyEnvelope): R | Missing =>
    isNothing(envelope) ? none() : Missing.because(envelope.msg || undefined);

/** An object whose fields are all 0. */
export const zeros = new Proxy({}, { get: () => 0 });

/** The field of the response that contains the data. With "|", it is the first field that exists. */
export type Place = 'listObj' | 'object' | 'obj' | `object.${string}` | 'object|listObj';

const fieldOf = (envelope: object, path: string): unknown =>
  path.split('.').reduce<unknown>((found, name) => (found as Record<string, unknown> | undefined)?.[name], envelope);

const at = (envelope: object, place: Place): unknown =>
  place
    .split('|')
    .map((path) => fieldOf(envelope, path))
    .find((found) => found !== undefined);

/** The rows of a list: none if the field is missing, and `Missing` if it holds anything but a list. */
function readRows<T>(envelope: ReplyEnvelope, place: Place): T[] {
  const found = at(envelope, place) ?? [];
  return Array.isArray(found) ? (found as T[]) : new Missing();
}

/** The result of an order without a response. The backend may have executed it, or may still be doing so. */
export class Unanswered implements ReplyEnvelope {
  readonly msg = connectionError;
  constructor(readonly sentAt: number) {}
}

/** Returns the whole response. The caller checks it with `isSuccess` and may show its `msg`. */
export const reply = <Q = object, E extends ReplyEnvelope = ReplyEnvelope>(): Reader<Q, E> => ({
  accepted: (envelope) => envelope as E,
  refused: (envelope) => envelope as E,
  failed: {} as E,
});

/** Returns all rows of a list. `app-no-data` shows whether the list is empty or the request failed. */
export const list = <T, Q = object>(place: Place = 'listObj'): Reader<Q, T[]> => ({
  accepted: (envelope) => readRows<T>(envelope, place),
  refused: orMissing<T[]>(() => []),
  failed: new Missing(),
});

/** Returns one record, or `none` if the backend has no record. */
export const record = <T, Q = object>(place: Place = 'object', none?: T): Reader<Q, T | undefined | Missing> => ({
  accepted: (envelope) => at(envelope, place) as T | undefined,
  refused: orMissing(() => none),
  failed: new Missing(),
});

/**
 * Returns numbers for a screen, or undefined if the request failed. To show the reason of a failure, use `record` with
 * `zeros` instead.
 */
export const figures = <T extends object, Q = object>(place: Place = 'object'): Reader<Q, Partial<T> | undefined> => ({
  accepted: (envelope) => (at(envelope, place) ?? {}) as Partial<T>,
  refused: (envelope) => (isNothing(envelope) ? zeros : undefined),
  failed: undefined,
});

/** Returns one page of a list, or the whole list if the query does not specify a page. */
export const page = <T, Q = object, M = unknown>(place: Place = 'listObj'): Reader<Q & Partial<Paging>, PageReply<T, M>> => ({
  accepted: (envelope) => {
    const rows = readRows<T>(envelope, place);
    if (isMissing(rows)) return rows;
    // The total is in the same object as the rows.
    const total = Number(
      fieldOf(envelope, place.startsWith('object.') ? 'object.totalCount' : 'totalCount') ?? (rows.length && Infinity),
    );
    return { rows, total, more: envelope.object as M };
  },
  refused: orMissing<Page<T, M>>(() => ({ rows: [], total: 0 })),
  failed: new Missing(),
});

/** Returns the result of `pick`, or `otherwise` if the request failed or was rejected. */
export const picked = <Q, R, E extends ReplyEnvelope = ReplyEnvelope>(pick: (reply: E) => R, otherwise: R): Reader<Q, R> => ({
  accepted: (envelope) => pick(envelope as E),
  refused: (envelope) => (isNothing(envelope) ? pick(envelope as E) : otherwise),
  failed: otherwise,
});

export const rowsOf = <T>(reply: PageReply<T>): T[] => (isMissing(reply) ? reply : reply.rows);

export const hasRow = <T>(reply: PageReply<T>, isWanted: (row: T) => boolean): boolean | Missing =>
  isMissing(reply) ? reply : reply.rows.some(isWanted);

export const read = <R>({ accepted, refused }: Reader<never, R>, envelope: ReplyEnvelope): R =>
  isSuccess(envelope) ? accepted(envelope) : refused(envelope);
