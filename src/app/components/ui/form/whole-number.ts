/** Returns the whole number at the start of a text, or 0. "2.5" becomes 2, not 25. */
export function wholeNumber(text: string, most = Number.MAX_SAFE_INTEGER): number {
  const number = Number.parseInt(text, 10);
  return number > 0 ? Math.min(number, most) : 0;
}
