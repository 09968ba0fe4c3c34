export const commonNames = ['干粉灭火器（CO2）', '室内消火栓', '手报', '警铃'];

/**
 * Returns the four most frequent searches, filled up with common names. With equal counts, numbers come first, then the latest
 * search.
 */
export function rankSearches(searches: string[]): string[] {
  const counts = Object.create(null) as Record<string, number>;
  for (const text of searches) counts[text] = (counts[text] ?? 0) + 1;
  const ranked = Object.keys(counts).sort((one, other) => counts[other] - counts[one]);
  return [...ranked, ...commonNames].slice(0, 4);
}
