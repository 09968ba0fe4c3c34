import type { Page } from '@playwright/test';
import { OfflineTasks } from '../../src/app/services/offline-tasks';
import type { OfflineTaskPackage } from '../../src/app/services/task';

/** Leaves work orders on the phone of the signed-in user, as their download does. */
export async function download(page: Page, backendUrl: string, ...taskIds: number[]) {
  const { token, projectId, user } = await page.evaluate(() => ({ ...localStorage }) as Record<string, string>);
  const stored = new Map<string, unknown>();
  const write = async (values: Record<string, unknown>) => Object.entries(values).forEach((entry) => stored.set(...entry));
  const store = {
    get: async <T>(key: string) => stored.get(key) as T,
    set: (key: string, value: unknown) => write({ [key]: value }),
    write,
  };
  const tasks = new OfflineTasks(store, `${projectId}${(JSON.parse(user) as { id: number }).id}`, (work) => work());
  for (const id of taskIds) {
    const body = new URLSearchParams({ json: JSON.stringify({ id }) });
    const address = `${backendUrl}/task/task/downloadOfflineTask/${projectId}?access_token=${token}`;
    const { object } = (await (await fetch(address, { method: 'POST', body })).json()) as { object: OfflineTaskPackage };
    await tasks.add(object.task, object);
  }
  await page.evaluate(
    (entries) =>
      new Promise((resolve, reject) => {
        const opening = indexedDB.open('qorvane-values', 1);
        opening.onupgradeneeded = () => opening.result.createObjectStore('values');
        opening.onsuccess = () => {
          const transaction = opening.result.transaction('values', 'readwrite');
          for (const [key, value] of entries) if (value !== undefined) transaction.objectStore('values').put(value, key);
          transaction.oncomplete = resolve;
          transaction.onerror = reject;
        };
      }),
    [...stored],
  );
}
