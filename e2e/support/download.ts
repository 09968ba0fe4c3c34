/*
 * Puts work orders on the phone without using the app's download screen. The app's own
 * DownloadedTasks class writes them to a store in memory, whose content is then copied to the
 * page's storage. The page has to be signed in, because token, project and user come from its
 * local storage.
 */
import type { Page } from '@playwright/test';
import { DownloadedTasks } from '../../src/app/services/offline/downloaded-tasks';
import type { OfflineCheckPoint, OfflineTaskPackage } from '../../src/app/services/task';
import { put } from './stores';

/** A store in memory with the same interface as the app's `KeyValueStore`. */
function memory() {
  const values = new Map<string, unknown>();
  // Stores undefined like other values, so a key can be present without content; such keys are
  // dropped before the copy.
  const write = async (changes: Record<string, unknown>) => Object.entries(changes).forEach((entry) => values.set(...entry));
  const store = {
    get: async <T>(key: string) => values.get(key) as T,
    set: (key: string, value: unknown) => write({ [key]: value }),
    write,
  };
  return { values, store };
}

/**
 * Stores downloaded work orders on the phone, like the app's own download. `found` contains results for the unchecked
 * check points.
 */
export async function download(
  page: Page,
  backendUrl: string,
  ...orders: { id: number; found?: Partial<OfflineCheckPoint>[] }[]
) {
  const { token, projectId, user } = await page.evaluate(() => ({ ...localStorage }) as Record<string, string>);
  const { values, store } = memory();
  const owner = `${projectId}/${(JSON.parse(user) as { id: number }).id}`;
  const tasks = new DownloadedTasks(store, Number(projectId), owner, (work) => work());
  for (const { id, found = [] } of orders) {
    const body = new URLSearchParams({ json: JSON.stringify({ id }) });
    const address = `${backendUrl}/task/task/downloadOfflineTask/${projectId}?access_token=${token}`;
    const { object } = (await (await fetch(address, { method: 'POST', body })).json()) as { object: OfflineTaskPackage };
    await tasks.add(object.task, object);
    // Results in `found` are assigned by position among the unchecked points, so there must not be
    // more of them than such points.
    const open = object.tcpList.filter(({ taskCheckPointStatus }) => !taskCheckPointStatus);
    for (const [index, answers] of found.entries()) {
      const checkRecords = open[index].checkRecords.map((device) => ({ ...device, createTime: '2024-06-07 10:00:00' }));
      // The given answers come last and can replace the prepared check records.
      await tasks.save(id, { ...open[index], checkRecords, ...answers });
    }
  }
  const stored = [...values].flatMap(([key, value]) => (value === undefined ? [] : [[value, key] as const]));
  await put(page, 'qorvane-values', 'values', stored);
}
