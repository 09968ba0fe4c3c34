/** Returns the whole number at the start of a text, or 0. Dropping all characters but digits would turn "2.5" into 25. */
export function wholeNumber(text: string, most: number): number {
  const number = Number.parseInt(text, 10);
  return number > 0 ? Math.min(number, most) : 0;
}
