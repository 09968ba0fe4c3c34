/** A status or type code from the backend, which sends some numbers as strings. */
export type Code = number | string | null | undefined;

export type Texts = Readonly<Record<string, string>>;

/** Returns the text of a code, or undefined if the code is unknown. */
export const textOf = (texts: Texts, code: Code): string | undefined =>
  Object.hasOwn(texts, `${code}`) ? texts[`${code}`] : undefined;
