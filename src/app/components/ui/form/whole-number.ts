/**
 * The whole number that a typed text begins with; 0 where there is none. A field keeps the text as it was typed until the user
 * leaves it: with its point dropped, "2.5" would become 25.
 */
export function wholeNumber(text: string, most: number): number {
  const number = Number.parseInt(text, 10);
  return number > 0 ? Math.min(number, most) : 0;
}
