/** What every backend service answers with. */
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

export const isSuccess = (reply: ReplyEnvelope | undefined): boolean => reply?.status === 200;

/** Fields of a record as the backend told them, for a request that hands them back: what was null there is null again. */
export function asTold<T extends object, K extends keyof T>(record: T, ...fields: K[]): Partial<T> {
  return Object.fromEntries(
    fields.filter((field) => field in record).map((field) => [field, record[field] ?? null]),
  ) as Partial<T>;
}

/** What has no value comes as null or not at all. Here it is missing either way, so that defaults hold and no text says "null". */
export function forgetNulls<T extends object>(told: T): T {
  const fields = told as Record<string, unknown>;
  for (const name of Object.keys(fields)) {
    const value = fields[name];
    if (value === null) fields[name] = undefined;
    else if (typeof value === 'object') forgetNulls(value as object);
  }
  return told;
}
