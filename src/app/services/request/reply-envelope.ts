/** The format of all responses of the backend. */
export interface ReplyEnvelope<O = unknown, L = unknown, B = unknown> {
  status?: number;
  msg?: string;
  object?: O;
  obj?: B;
  listObj?: L[];
  totalCount?: number;
}

export type ObjectReply<O> = ReplyEnvelope<O>;
export type ObjReply<B> = ReplyEnvelope<unknown, unknown, B>;
export type ListReply<L> = ReplyEnvelope<unknown, L>;

/** The response of the backend if there are no data. */
export const nothing: ReplyEnvelope = { status: 220 };

export const isSuccess = (reply: ReplyEnvelope | undefined): boolean => reply?.status === 200;
export const isNothing = (reply: ReplyEnvelope): boolean => reply.status === nothing.status;
/** Whether the backend has rejected the request. Status 220 is no rejection. */
export const isRefused = (reply: ReplyEnvelope): boolean => !isSuccess(reply) && !isNothing(reply);

/** Whether the response reports an invalid access token. The status may be a number or a string. */
export const isTokenRejected = (body: unknown): boolean =>
  ['401', '600', '603', '606'].includes(String((body as ReplyEnvelope | null | undefined)?.status));

/** Replaces undefined by null, because some requests must contain all fields of a record. */
export const undefinedToNulls = <T extends object>(record: T): T =>
  JSON.parse(JSON.stringify(record, (_, value: unknown) => value ?? null)) as T;

const isRows = (value: object): value is (object | null)[] =>
  Array.isArray(value) && value.every((row) => typeof row === 'object');

/**
 * Replaces null by undefined, so that default values apply and templates never show "null", and removes null from lists of objects,
 * unless `keepsRows` is set. Lists of numbers keep it, because charts need the gaps.
 */
export function forgetNulls<T extends object>(value: T, keepsRows = false): T {
  const fields = (!keepsRows && isRows(value) ? value.filter((row) => row !== null) : value) as Record<string, unknown>;
  for (const name of Object.keys(fields)) {
    const field = fields[name];
    if (field === null) fields[name] = undefined;
    else if (typeof field === 'object') fields[name] = forgetNulls(field, keepsRows);
  }
  return fields as T;
}
