import type { KeyValueStore } from '@app/platform/key-value-store';
import type { StorageService } from '@app/services/offline/storage.service';
import { CheckPointRecord } from '@app/services/task';
import { HandedInRecord } from './check-record-delivery';
import { KeptValue } from './kept-value';

/** As earlier versions kept it, with the addresses of the photos that were uploaded. */
type FormerRecord = CheckPointRecord & { date: string; delivery?: { imageUrls: string[] } };

/** Among all that waits they are the oldest: the others are named by the time when they were handed in. */
const firstId = Date.UTC(2020, 0);

/**
 * Takes over the check records that earlier versions kept beside the copies of the work orders. Nobody knows how far they had
 * come, so the backend is asked first.
 */
export async function formerQueue(storage: StorageService, store: KeyValueStore, prefix: string): Promise<void> {
  const records = (await storage.readAll('prepareSubmissions')) as FormerRecord[];
  for (const [index, { delivery, ...record }] of records.entries()) {
    const imageUrls = [...(delivery?.imageUrls ?? []), ...record.imageUrls.slice(delivery?.imageUrls.length ?? 0)];
    const value: HandedInRecord = { ...record, taskId: Number(record.taskId) || 0, imageUrls, formerStatus: 0 };
    // The same one again, should the phone end the app before all are taken over.
    const id = firstId + index;
    await new KeptValue(store, prefix + id).write({ id, kind: 'checkRecord', value, sentAt: 0 });
  }
  if (records.length) await storage.deleteAll('prepareSubmissions');
}
