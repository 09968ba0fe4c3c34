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
