import type { KeyValueStore } from '@app/platform/key-value-store';
import { CheckPointRow, CheckResult, OfflineCheckPoint, OfflineTaskPackage, Task, WaitingRecord } from '@app/services/task';

/** The result of the last attempt to upload a record. */
export type Attempt = Pick<WaitingRecord, 'sentAt' | 'refusal'>;

type Turns = <T>(work: () => Promise<T>) => Promise<T>;

/**
 * The downloaded work orders of one user in one project, with their results. Each check point is stored separately, so
 * that saving one is equally fast in small and large work orders.
 */
export class DownloadedTasks {
  constructor(
    private readonly values: Pick<KeyValueStore, 'get' | 'set' | 'write'>,
    readonly projectId: number | '',
    /** Identifies the project and the user, for example "5/12". */
    readonly owner: string,
    /** Runs reads and writes one after another, so that no change gets lost. */
    private readonly inTurn: Turns,
  ) {}

  /** Returns the work orders for lists, the newest download first. */
  list(): Promise<Task[]> {
    return this.inTurn(() => this.readList());
  }

  /** Stores a downloaded work order. If the phone already has it, nothing changes, so that its results are kept. */
  add(row: Task, { task, tcpList = [] }: OfflineTaskPackage): Promise<void> {
    return this.inTurn(async () => {
      const rows = await this.readList();
      if (rows.some(({ id }) => id === row.id)) return;
      const points = tcpList.map((point) =>
        point.taskCheckPointStatus ? { ...point, checked: true } : { ...point, taskCheckPointStatus: CheckResult.Undetected },
      );
      await this.values.write({
        ...(await this.withoutPackage(row.id)),
        ...Object.fromEntries(points.map((point) => [this.pointKey(row.id, point.checkPointId), point])),
        [this.taskKey(row.id)]: { task, tcpList: points.map(rowOf) },
        [this.listKey]: [row, ...rows],
      });
    });
  }

  /** Updates the counters of a work order in the list. */
  update(id: number, counters: Partial<Task>): Promise<void> {
    return this.inTurn(async () => {
      const rows = await this.readList();
      const changes = (row: Task) =>
        row.id === id && Object.entries(counters).some(([name, value]) => row[name as keyof Task] !== value);
      if (!rows.some(changes)) return;
      await this.values.set(
        this.listKey,
        rows.map((row) => (row.id === id ? { ...row, ...counters } : row)),
      );
    });
  }

  /** Deletes work orders, including results that are not uploaded yet. */
  remove(ids: number[]): Promise<void> {
    return this.inTurn(() => this.removeOrders(ids));
  }

  /** Deletes uploaded work orders, except those with newer results that are not uploaded yet. */
  removeUploaded(ids: number[]): Promise<void> {
    return this.inTurn(async () => {
      const waiting = await Promise.all(ids.map((id) => this.readRecords(id)));
      const done = ids.filter((_, index) => !waiting[index].length);
      await this.removeOrders(done);
    });
  }

  /** Returns a work order with its check points, but without their devices. */
  package(id: number): Promise<OfflineTaskPackage<CheckPointRow> | undefined> {
    return this.inTurn(() => this.readPackage(id));
  }

  /** Returns a check point with its devices, and with the photos that are not uploaded yet. */
  async point(taskId: number, checkPointId: number): Promise<OfflineCheckPoint | undefined> {
    const point = await this.values.get<OfflineCheckPoint>(this.pointKey(taskId, checkPointId));
    const imgLists = await this.values.get<string[]>(this.photosKey(taskId, checkPointId));
    return point && imgLists ? { ...point, imgLists } : point;
  }

  /**
   * Stores the result of a check point until it is uploaded. Resolves to false if the work order has been deleted.
   * `write` can store other changes in the same transaction.
   */
  save(
    taskId: number,
    { imgLists, ...point }: OfflineCheckPoint,
    write = (changes: Record<string, unknown>) => this.values.write(changes),
  ): Promise<boolean> {
    return this.inTurn(async () => {
      if (!(await this.values.get(this.taskKey(taskId)))) return false;
      const { checkPointId, taskCheckPointStatus } = point;
      const records = new Map((await this.readRecords(taskId)).map((record) => [record.checkPointId, record]));
      records.set(checkPointId, { checkPointId, taskCheckPointStatus, photoCount: imgLists?.length });
      await write({
        [this.pointKey(taskId, checkPointId)]: point,
        [this.photosKey(taskId, checkPointId)]: imgLists,
        [this.photoUrlsKey(taskId, checkPointId)]: undefined,
        [this.recordsKey(taskId)]: [...records.values()],
      });
      return true;
    });
  }

  /** Returns the URLs of the photos of a check point that are already uploaded. */
  async photoUrls(taskId: number, checkPointId: number): Promise<string[]> {
    return (await this.values.get<string[]>(this.photoUrlsKey(taskId, checkPointId))) ?? [];
  }

  /** Stores the URLs of uploaded photos, so that a failed upload continues with the next photo. */
  async storePhotoUrls(taskId: number, checkPointId: number, addresses: string[]): Promise<void> {
    // On a full phone, the upload continues without storing the URLs, because it frees space.
    await this.values.set(this.photoUrlsKey(taskId, checkPointId), addresses).catch(() => undefined);
  }

  /** Returns the results that are not uploaded yet, in the order in which they were first saved. */
  records(taskId: number): Promise<WaitingRecord[]> {
    return this.inTurn(() => this.readRecords(taskId));
  }

  /** Stores when waiting results were sent, or why the backend has rejected them. */
  note(taskId: number, checkPointIds: number[], { sentAt, refusal }: Attempt): Promise<void> {
    return this.inTurn(async () => {
      const records = await this.readRecords(taskId);
      await this.values.set(
        this.recordsKey(taskId),
        records.map((record) => (checkPointIds.includes(record.checkPointId) ? { ...record, sentAt, refusal } : record)),
      );
    });
  }

  /** Deletes the results that were uploaded, together with their photos. */
  removeRecords(taskId: number, ids: number[]): Promise<void> {
    return this.inTurn(async () => {
      const stored = await this.readPackage(taskId);
      const waiting = (await this.readRecords(taskId)).filter(({ checkPointId }) => !ids.includes(checkPointId));
      await this.values.write({
        ...this.withoutPhotos(taskId, ids),
        [this.recordsKey(taskId)]: waiting.length ? waiting : undefined,
      });
      // Keeps the results in the list of check points, if there is enough space.
      await this.values.set(this.taskKey(taskId), stored).catch(() => undefined);
    });
  }

  private get listKey(): string {
    return `offlineTask/${this.owner}`;
  }

  private taskKey(id: number): string {
    return `task/${this.owner}/${id}`;
  }

  private pointKey(taskId: number, checkPointId: number): string {
    return `${this.taskKey(taskId)}/${checkPointId}`;
  }

  private recordsKey(taskId: number): string {
    return `checkPoint/${this.owner}/${taskId}`;
  }

  private photosKey(taskId: number, checkPointId: number): string {
    return `${this.recordsKey(taskId)}/${checkPointId}`;
  }

  private photoUrlsKey(taskId: number, checkPointId: number): string {
    return `${this.photosKey(taskId, checkPointId)}/addresses`;
  }

  private async readList(): Promise<Task[]> {
    return (await this.values.get<Task[]>(this.listKey)) ?? [];
  }

  private async removeOrders(ids: number[]): Promise<void> {
    const packages = await Promise.all(ids.map((id) => this.withoutPackage(id)));
    // Deleting first makes room for writing the list on a full phone.
    await this.values.write(Object.assign({}, ...packages) as Record<string, undefined>);
    const rows = await this.readList();
    await this.values.set(
      this.listKey,
      rows.filter(({ id }) => !ids.includes(id)),
    );
  }

  private async readRecords(taskId: number): Promise<WaitingRecord[]> {
    return (await this.values.get<WaitingRecord[]>(this.recordsKey(taskId))) ?? [];
  }

  private async readPackage(id: number): Promise<OfflineTaskPackage<CheckPointRow> | undefined> {
    const stored = await this.values.get<OfflineTaskPackage<CheckPointRow>>(this.taskKey(id));
    if (!stored) return undefined;
    const records = new Map((await this.readRecords(id)).map((record) => [record.checkPointId, record]));
    const tcpList = stored.tcpList.map((point) => {
      const { taskCheckPointStatus = point.taskCheckPointStatus, refusal } = records.get(point.checkPointId) ?? {};
      return { ...point, taskCheckPointStatus, refusal };
    });
    return { ...stored, tcpList };
  }

  /** Returns the changes that delete all data of a work order. */
  private async withoutPackage(taskId: number): Promise<Record<string, undefined>> {
    const stored = await this.values.get<OfflineTaskPackage>(this.taskKey(taskId));
    const points = stored?.tcpList.map(({ checkPointId }) => checkPointId) ?? [];
    const keys = [this.taskKey(taskId), this.recordsKey(taskId), ...points.map((id) => this.pointKey(taskId, id))];
    return { ...Object.fromEntries(keys.map((key) => [key, undefined])), ...this.withoutPhotos(taskId, points) };
  }

  private withoutPhotos(taskId: number, points: number[]): Record<string, undefined> {
    const keys = points.flatMap((id) => [this.photosKey(taskId, id), this.photoUrlsKey(taskId, id)]);
    return Object.fromEntries(keys.map((key) => [key, undefined]));
  }
}

/** Returns only the fields of a check point that lists show. */
function rowOf({ checkRecords, imgLists, imageUrls, ...row }: OfflineCheckPoint): CheckPointRow {
  return row;
}
