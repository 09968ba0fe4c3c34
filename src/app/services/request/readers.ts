import { connectionError } from './reasons';
import { ReplyEnvelope, isNothing, isSuccess } from './reply-envelope';

/** How the replies to an operation are read: `R` is what its caller gets, `Q` what the caller asks with. */
export interface Reader<Q, R> {
  accepted: (reply: ReplyEnvelope) => R;
  refused: (reply: ReplyEnvelope) => R;
  failed: R;
  /** Only carries the type of the query. */
  readonly asked?: (query: Q) => void;
}

export interface Paging {
  /** From 1. */
  pageIndex: number;
  /** 0 asks for all rows. */
  pageSize: number;
}

/** One page of a list, with the number of rows on all pages, and what the backend tells besides. */
export interface Page<T, M = unknown> {
  rows: T[];
  total: number;
  more?: M;
}

/**
 * Takes the place of what was refused by the backend or lost by the network: neither means that there is nothing. It is also a
 * list without rows, so that whoever only wants rows need not ask why there are none, and what is made of it is missing as well.
 */
export class Missing extends Array<never> {
  /** In words for the user. */
  why = connectionError;
  isGone = false;

  static because(why = connectionError): Missing {
    return Object.assign(new Missing(), { why });
  }

  /** Stands for a record that no longer exists: to read it again would not help. */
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

/** What stands in place of the rows of a request that failed. */
export const missingBy = (failure: unknown): Missing => (isMissing(failure) ? failure : new Missing());

export type PageReply<T, M = unknown> = Page<T, M> | Missing;

const orMissing =
  <R>(none: () => R) =>
  (envelope: ReplyEnvelope): R | Missing =>
    isNothing(envelope) ? none() : Missing.because(envelope.msg || undefined);

/** The figures of nothing: each of them is 0. */
export const zeros = new Proxy({}, { get: () => 0 });

/** Where the envelope holds what was asked for: in a field of its own, in one of its object's, or in the first of two that is there. */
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

/** Stands in for the reply to an order that got none. The backend may have carried out the order, or may still be doing so. */
export class Unanswered implements ReplyEnvelope {
  readonly msg = connectionError;
  constructor(readonly sentAt: number) {}
}

/** The reply as it came, for orders: the caller asks `isSuccess` and may show its `msg`. */
export const reply = <Q = object, E extends ReplyEnvelope = ReplyEnvelope>(): Reader<Q, E> => ({
  accepted: (envelope) => envelope as E,
  refused: (envelope) => envelope as E,
  failed: {} as E,
});

/** All rows of a list. A screen that shows them hands them to `app-no-data`, which tells an empty list from a missing one. */
export const list = <T, Q = object>(place: Place = 'listObj'): Reader<Q, T[]> => ({
  accepted: (envelope) => readRows<T>(envelope, place),
  refused: orMissing<T[]>(() => []),
  failed: new Missing(),
});

/** One record; undefined, or what stands for it, when the backend has none. */
export const record = <T, Q = object>(place: Place = 'object', none?: T): Reader<Q, T | undefined | Missing> => ({
  accepted: (envelope) => at(envelope, place) as T | undefined,
  refused: orMissing(() => none),
  failed: new Missing(),
});

/**
 * Numbers that a screen shows, with "-" for each that the backend left out; nothing when none of them came. Where a screen says
 * why, they are a `record` that otherwise holds `zeros`.
 */
export const figures = <T extends object, Q = object>(place: Place = 'object'): Reader<Q, Partial<T> | undefined> => ({
  accepted: (envelope) => (at(envelope, place) ?? {}) as Partial<T>,
  refused: (envelope) => (isNothing(envelope) ? zeros : undefined),
  failed: undefined,
});

/** One page of a list; all of it, where the query names none. */
export const page = <T, Q = object, M = unknown>(place: Place = 'listObj'): Reader<Q & Partial<Paging>, PageReply<T, M>> => ({
  accepted: (envelope) => {
    const rows = readRows<T>(envelope, place);
    if (isMissing(rows)) return rows;
    // It stands beside the rows.
    const total = Number(fieldOf(envelope, place.startsWith('object.') ? 'object.totalCount' : 'totalCount') ?? 0);
    return { rows, total, more: envelope.object as M };
  },
  refused: orMissing<Page<T, M>>(() => ({ rows: [], total: 0 })),
  failed: new Missing(),
});

/** What `pick` makes of a reply, be it nothing; `otherwise` stands for one that was refused or never came. */
export const picked = <Q, R, E extends ReplyEnvelope = ReplyEnvelope>(pick: (reply: E) => R, otherwise: R): Reader<Q, R> => ({
  accepted: (envelope) => pick(envelope as E),
  refused: (envelope) => (isNothing(envelope) ? pick(envelope as E) : otherwise),
  failed: otherwise,
});

/** The rows of a page that is wanted for itself, not for a list on the screen. */
export const rowsOf = <T>(reply: PageReply<T>): T[] => (isMissing(reply) ? reply : reply.rows);

/** Whether a page has a row of this kind. */
export const hasRow = <T>(reply: PageReply<T>, isWanted: (row: T) => boolean): boolean | Missing =>
  isMissing(reply) ? reply : reply.rows.some(isWanted);

export const read = <R>({ accepted, refused }: Reader<never, R>, envelope: ReplyEnvelope): R =>
  isSuccess(envelope) ? accepted(envelope) : refused(envelope);
