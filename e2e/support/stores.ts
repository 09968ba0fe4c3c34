import { type Page, expect } from '@playwright/test';

/** To open one before the app does would make it without its stores. */
const untilMade = (page: Page, database: string) =>
  expect
    .poll(() => page.evaluate(async (wanted) => (await indexedDB.databases()).some(({ name }) => name === wanted), database))
    .toBe(true);

/** Adds records to a store of the app's. */
export async function put(page: Page, database: string, store: string, records: (readonly [value: unknown, key?: string])[]) {
  await untilMade(page, database);
  await page.evaluate(
    ([name, storeName, entries]) =>
      new Promise((resolve, reject) => {
        const opening = indexedDB.open(name);
        opening.onsuccess = () => {
          const transaction = opening.result.transaction(storeName, 'readwrite');
          entries.forEach(([value, key]) => transaction.objectStore(storeName).put(value, key));
          transaction.oncomplete = resolve;
          transaction.onabort = () => reject(transaction.error);
          opening.result.close();
        };
      }),
    [database, store, records] as const,
  );
}

/** What the phone keeps of forms. */
export async function keptForms(page: Page) {
  await untilMade(page, 'qorvane-values');
  return page.evaluate(async () => {
    const opening = indexedDB.open('qorvane-values');
    await new Promise((done) => (opening.onsuccess = done));
    const keys = opening.result.transaction('values').objectStore('values').getAllKeys();
    await new Promise((done) => (keys.onsuccess = done));
    opening.result.close();
    return keys.result.map(String).filter((key) => /^(photo\/)?begun\//.test(key));
  });
}

/** A busy browser may miss it that a page is to close: it is told until it has. */
export async function closePage(page: Page) {
  await expect
    .poll(async () => {
      await page.close({ runBeforeUnload: true }).catch(() => undefined);
      return page.isClosed();
    })
    .toBe(true);
}

/** The phone puts the app away, and ends it once it has written what was open. */
export async function endApp(page: Page) {
  await untilMade(page, 'qorvane-values');
  await page.evaluate(async () => {
    Object.defineProperty(document, 'visibilityState', { get: () => 'hidden' });
    document.dispatchEvent(new Event('visibilitychange'));
    const opening = indexedDB.open('qorvane-values');
    await new Promise((done) => (opening.onsuccess = done));
    // It has to wait for what is being written.
    const last = opening.result.transaction('values', 'readwrite');
    await new Promise((done) => (last.oncomplete = done));
  });
  await closePage(page);
}

/** The phone has a copy of the check point with this label, or of what can break on this type of device. */
export const isCopied = (page: Page, wanted: { qrNo: string } | { deviceTypeId: number }) =>
  page.evaluate(async ([[index, value]]) => {
    const name = (await indexedDB.databases()).find((database) => database.name?.startsWith('task'))?.name;
    if (!name) return false;
    const open = indexedDB.open(name);
    await new Promise((done) => (open.onsuccess = done));
    const store = index === 'qrNo' ? 'checkPoints' : 'checkItems';
    const rows = open.result.transaction(store).objectStore(store).index(index).count(value);
    await new Promise((done) => (rows.onsuccess = done));
    open.result.close();
    return rows.result > 0;
  }, Object.entries(wanted));
