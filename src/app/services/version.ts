/** Whether a version is older than another one: 5.9 is older than 5.10. */
export function isOlder(version: string, other: string | number = ''): boolean {
  const [ours, theirs] = [version, String(other)].map((text) => text.split('.').map((number) => parseInt(number, 10) || 0));
  for (let index = 0; index < Math.max(ours.length, theirs.length); index++) {
    const difference = (ours[index] ?? 0) - (theirs[index] ?? 0);
    if (difference) return difference < 0;
  }
  return false;
}
