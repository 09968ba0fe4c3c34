/** A code as records carry it: a number, now and then written as text, or missing. */
export type Code = number | string | null | undefined;

export type Texts = Readonly<Record<string, string>>;

/** What a table has for a code; nothing for a code that it lacks. */
export const textOf = (texts: Texts, code: Code): string | undefined =>
  Object.hasOwn(texts, `${code}`) ? texts[`${code}`] : undefined;
