import { type Page, expect } from '@playwright/test';

/**
 * Finds a database of the app by the beginning of its name. Waits until the app has created it, because opening it
 * earlier would create an empty one.
 */
async function databaseOf(page: Page, beginning: string): Promise<string> {
  let found: string | undefined;
  const find = async (wanted: string) => (await indexedDB.databases()).find(({ name }) => name?.startsWith(wanted))?.name;
  await expect.poll(async () => (found = await page.evaluate(find, beginning))).toBeTruthy();
  return found!;
}

/** Returns all keys and values of an object store. */
export async function read<T>(page: Page, database: string, store: string): Promise<{ keys: string[]; values: T[] }> {
  return page.evaluate(
    async ([name, storeName]) => {
      const opening = indexedDB.open(name);
      await new Promise((done) => (opening.onsuccess = done));
      const records = opening.result.transaction(storeName).objectStore(storeName);
      const keys = records.getAllKeys();
      const values = records.getAll();
      await new Promise((done) => (values.onsuccess = done));
      opening.result.close();
      return { keys: keys.result.map(String), values: values.result as T[] };
    },
    [await databaseOf(page, database), store],
  );
}

export async function put(page: Page, database: string, store: string, records: (readonly [value: unknown, key?: string])[]) {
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
    [await databaseOf(page, database), store, records] as const,
  );
}

/** Keys of the stored drafts and their photos. */
export async function keptForms(page: Page) {
  const { keys } = await read(page, 'qorvane-values', 'values');
  return keys.filter((key) => /^(photo\/)?begun\//.test(key));
}

type FormWindow = Window & { isTakenUp?: boolean };

/** Returns a function that waits until a form has restored its draft. Must be called before the app is opened. */
export async function watchForm(page: Page) {
  await page.addInitScript(() => {
    const { getAll } = IDBObjectStore.prototype;
    IDBObjectStore.prototype.getAll = function (query, count) {
      const reading = getAll.call(this, query, count);
      // Photos are the last part of a draft that a form reads.
      if (query instanceof IDBKeyRange && String(query.lower).startsWith('photo/begun/')) {
        reading.addEventListener('success', () => setTimeout(() => ((window as FormWindow).isTakenUp = true)));
      }
      return reading;
    };
  });
  return () => page.waitForFunction(() => (window as FormWindow).isTakenUp);
}

/** Closes a page. Repeats the command, because a busy browser can ignore it. */
export async function closePage(page: Page) {
  await expect
    .poll(async () => {
      await page.close({ runBeforeUnload: true }).catch(() => undefined);
      return page.isClosed();
    })
    .toBe(true);
}

/** Simulates that the phone suspends the app and then ends it. */
export async function endApp(page: Page) {
  await page.evaluate(() => {
    Object.defineProperty(document, 'visibilityState', { get: () => 'hidden' });
    document.dispatchEvent(new Event('visibilitychange'));
  });
  // Waits until the app's pending writes are finished.
  await put(page, 'qorvane-values', 'values', []);
  await closePage(page);
}

/** Whether the phone has an offline copy of a check point, or of the fault types for a device type. */
export async function isCopied(page: Page, wanted: { qrNo: string } | { deviceTypeId: number }) {
  const [[field, value]] = Object.entries(wanted);
  const { values } = await read<Record<string, unknown>>(page, 'task', field === 'qrNo' ? 'checkPoints' : 'checkItems');
  return values.some((row) => row[field] === value);
}
