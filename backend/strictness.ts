import type { Paging, Reply } from './routes';

const maxRows = 20;

/**
 * Processes a request like a stricter backend: at most 20 rows per page, the last page instead of an empty one, and
 * status 220 for empty results. If one of several records is rejected, the others are saved nevertheless.
 */
export async function answerStrictly(body: unknown, answer: (body: unknown) => Promise<Reply | undefined>) {
  if (Array.isArray(body)) return answerSingly(body, answer);
  const paging = body as Paging;
  if (!paging.pageSize) return emptyAs220(await answer(body));
  const ask = (pageIndex: number) => answer({ ...paging, pageIndex, pageSize: Math.min(paging.pageSize!, maxRows) });
  let { pageIndex = 1 } = paging;
  let reply = await ask(pageIndex);
  while (pageIndex > 1 && !rowsOf(reply)?.length) reply = await ask(--pageIndex);
  return emptyAs220(reply);
}

async function answerSingly(records: unknown[], answer: (body: unknown) => Promise<Reply | undefined>) {
  const replies = await Promise.all(records.map((record) => answer([record])));
  return replies.find((reply) => reply?.status) ?? {};
}

const rowsOf = ({ listObj, object }: Reply = {}) =>
  [listObj, object, ...Object.values(object ?? {})].find((field): field is unknown[] => Array.isArray(field));

function emptyAs220(reply?: Reply): Reply | undefined {
  const isNothing = reply && !reply.status && rowsOf(reply) && Object.values(reply).every(isEmpty);
  return isNothing ? { status: 220, msg: '暂无数据' } : reply;
}

const isEmpty = (value: unknown): boolean => !value || (typeof value === 'object' && Object.values(value).every(isEmpty));
