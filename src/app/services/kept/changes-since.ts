/** What a user has changed in something that others may have changed meanwhile: only that is put back into his form. */
export function changesSince<T extends object>(before: T, written: T): Partial<T> {
  const isChanged = ([field, value]: [string, unknown]) => JSON.stringify(value) !== JSON.stringify(before[field as keyof T]);
  return Object.fromEntries(Object.entries(written).filter(isChanged)) as Partial<T>;
}
