import type { KeyValueStore } from '@app/platform/key-value-store';
import type { StorageService } from '@app/services/offline/storage.service';
import { CheckPointRecord } from '@app/services/task';
import { SubmittedRecord } from './check-record-delivery';
import { KeptValue } from './kept-value';

/** A check record as earlier versions stored it, with the URLs of the photos that were uploaded. */
type FormerRecord = CheckPointRecord & { date: string; delivery?: { imageUrls: string[] } };

/** The outbox sends items in the order of their ids, which are timestamps, so the records of earlier versions come first. */
const firstId = Date.UTC(2020, 0);

/**
 * Moves unsent check records of earlier versions to the outbox. `sentAt` makes the outbox first check whether the
 * backend has them.
 */
export async function migrateFormerQueue(storage: StorageService, store: KeyValueStore, prefix: string): Promise<void> {
  const records = (await storage.readAll('prepareSubmissions')) as FormerRecord[];
  for (const [index, { delivery, ...record }] of records.entries()) {
    const imageUrls = [...(delivery?.imageUrls ?? []), ...record.imageUrls.slice(delivery?.imageUrls.length ?? 0)];
    const value: SubmittedRecord = { ...record, taskId: Number(record.taskId) || 0, imageUrls, formerStatus: 0 };
    // The ids are always the same, so that repeating an interrupted migration creates no duplicates.
    const id = firstId + index;
    await new KeptValue(store, prefix + id).write({ id, kind: 'checkRecord', value, sentAt: 0 });
  }
  if (records.length) await storage.deleteAll('prepareSubmissions');
}
