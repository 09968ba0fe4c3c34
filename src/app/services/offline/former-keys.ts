import type { KeyValueStore } from '@app/platform/key-value-store';
import { OfflineTaskPackage, Task, WaitingRecord } from '@app/services/task';

type Values = Pick<KeyValueStore, 'get' | 'write'>;

/**
 * Moves the work orders that were downloaded when the keys joined their ids without a separator. Those of user 25 in project
 * 7 and of user 5 in project 72 lay under the same keys: each takes his own.
 */
export async function takeOverFormerKeys(values: Values, projectId: number, userId: number): Promise<void> {
  const formerList = `offlineTask${projectId}${userId}`;
  const list = `offlineTask/${projectId}/${userId}`;
  for (const row of (await values.get<Task[]>(formerList)) ?? []) {
    const former = `${projectId}${userId}${row.id}`;
    const next = `${projectId}/${userId}/${row.id}`;
    const stored = await values.get<OfflineTaskPackage>(`task${former}`);
    if (stored?.task.id !== row.id || (stored.tcpList[0]?.projectId ?? projectId) !== projectId) continue;

    const move = async (names: string[]) => {
      const moved = await Promise.all(names.map(async (name) => [name, await values.get(name.replace('*', former))] as const));
      const there = moved.filter(([, value]) => value !== undefined);
      const entries = there.flatMap(([name, value]) => [
        [name.replace('*', `/${next}`), value],
        [name.replace('*', former), undefined],
      ]);
      return Object.fromEntries(entries) as Record<string, unknown>;
    };
    // One after the other: a full phone has no room for a second copy of all.
    const waiting = (await values.get<WaitingRecord[]>(`checkPoint${former}`)) ?? [];
    for (const { checkPointId } of waiting) await values.write(await move([`checkPoint*/${checkPointId}`]));
    const rows = async (key: string) => (await values.get<Task[]>(key)) ?? [];
    await values.write({
      ...(await move(['task*', 'checkPoint*', ...stored.tcpList.map(({ checkPointId }) => `task*/${checkPointId}`)])),
      [list]: [...(await rows(list)), row],
      [formerList]: (await rows(formerList)).filter(({ id }) => id !== row.id),
    });
  }
}
