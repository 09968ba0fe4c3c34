import type { KeyValueStore } from '@app/platform/key-value-store';
import { CheckResult, OfflineCheckPoint, OfflineTaskPackage, Task, WaitingRecord } from '@app/services/task';

type Turns = <T>(work: () => Promise<T>) => Promise<T>;

/**
 * The downloaded work orders of one user in one project, and what he found at their check points. The devices and photos of
 * each point have values of their own, and what was inspected is noted apart from the long list of points: to save one costs
 * the same in a work order of ten and of thousands.
 */
export class DownloadedTasks {
  constructor(
    private readonly values: Pick<KeyValueStore, 'get' | 'set' | 'write'>,
    readonly projectId: number | '',
    /** That project and the user. */
    readonly owner: string,
    /** Changes read whole values and write them back: one after another, and reads in between, so that none is lost. */
    private readonly inTurn: Turns,
  ) {}

  /** The rows of the work orders, the newest download first. */
  list(): Promise<Task[]> {
    return this.inTurn(() => this.readList());
  }

  /** Stores a downloaded work order, unless it is on the phone already: what was inspected in it since would be lost. */
  add(row: Task, { task, tcpList = [] }: OfflineTaskPackage): Promise<void> {
    return this.inTurn(async () => {
      const rows = await this.readList();
      if (rows.some(({ id }) => id === row.id)) return;
      const points = tcpList.map((point) =>
        point.taskCheckPointStatus === CheckResult.Undetected ? point : { ...point, checked: true },
      );
      await this.values.write({
        ...(await this.withoutPackage(row.id)),
        ...Object.fromEntries(points.map((point) => [this.pointKey(row.id, point.checkPointId), point])),
        [this.taskKey(row.id)]: { task, tcpList: points.map(rowOf) },
        [this.listKey]: [row, ...rows],
      });
    });
  }

  /** Gives the row of a work order new counters. */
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

  /** Takes work orders off the phone, with the records that were not uploaded. */
  remove(ids: number[]): Promise<void> {
    return this.inTurn(() => this.removeOrders(ids));
  }

  /** Takes uploaded work orders off the phone; one stays in which more was found while it was uploaded. */
  removeUploaded(ids: number[]): Promise<void> {
    return this.inTurn(async () => {
      const waiting = await Promise.all(ids.map((id) => this.readRecords(id)));
      const done = ids.filter((_, index) => !waiting[index].length);
      await this.removeOrders(done);
    });
  }

  /** A work order and its check points, without their devices. */
  package(id: number): Promise<OfflineTaskPackage | undefined> {
    return this.inTurn(() => this.readPackage(id));
  }

  /** A check point with its devices, and with the photos that wait to be uploaded. */
  async point(taskId: number, checkPointId: number): Promise<OfflineCheckPoint | undefined> {
    const point = await this.values.get<OfflineCheckPoint>(this.pointKey(taskId, checkPointId));
    const imgLists = await this.values.get<string[]>(this.photosKey(taskId, checkPointId));
    return point && imgLists ? { ...point, imgLists } : point;
  }

  /**
   * Keeps what was found at a check point until it is uploaded; tells that it can't when the work order is not here any more.
   * Whoever has other changes to store at the same moment writes them all.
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
        [this.addressesKey(taskId, checkPointId)]: undefined,
        [this.recordsKey(taskId)]: [...records.values()],
      });
      return true;
    });
  }

  /** The addresses of a point's first photos, as far as they are uploaded. */
  async photoAddresses(taskId: number, checkPointId: number): Promise<string[]> {
    return (await this.values.get<string[]>(this.addressesKey(taskId, checkPointId))) ?? [];
  }

  /** Keeps the addresses of uploaded photos, so that an upload that fails goes on with the next one. */
  async keepPhotoAddresses(taskId: number, checkPointId: number, addresses: string[]): Promise<void> {
    // A full phone takes no note, but must be able to send what fills it.
    await this.values.set(this.addressesKey(taskId, checkPointId), addresses).catch(() => undefined);
  }

  /** The check points whose records wait to be uploaded, in the order of their first save. */
  records(taskId: number): Promise<WaitingRecord[]> {
    return this.inTurn(() => this.readRecords(taskId));
  }

  /** Notes when all records that wait were sent; without a time, that the backend did not take them. */
  markSent(taskId: number, sentAt?: number): Promise<void> {
    return this.inTurn(async () => {
      const records = await this.readRecords(taskId);
      await this.values.set(
        this.recordsKey(taskId),
        records.map((record) => ({ ...record, sentAt })),
      );
    });
  }

  /** Forgets that these records wait, with their photos, once they are uploaded. */
  removeRecords(taskId: number, uploaded: WaitingRecord[]): Promise<void> {
    return this.inTurn(async () => {
      const stored = await this.readPackage(taskId);
      const ids = uploaded.map(({ checkPointId }) => checkPointId);
      const waiting = (await this.readRecords(taskId)).filter(({ checkPointId }) => !ids.includes(checkPointId));
      await this.values.write({
        ...this.withoutPhotos(taskId, ids),
        [this.recordsKey(taskId)]: waiting.length ? waiting : undefined,
      });
      // The results stay for as long as the work order is listed, if there is room.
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

  private addressesKey(taskId: number, checkPointId: number): string {
    return `${this.photosKey(taskId, checkPointId)}/addresses`;
  }

  private async readList(): Promise<Task[]> {
    return (await this.values.get<Task[]>(this.listKey)) ?? [];
  }

  private async removeOrders(ids: number[]): Promise<void> {
    const packages = await Promise.all(ids.map((id) => this.withoutPackage(id)));
    // On a full phone this makes the room for what is written then.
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

  private async readPackage(id: number): Promise<OfflineTaskPackage | undefined> {
    const stored = await this.values.get<OfflineTaskPackage>(this.taskKey(id));
    if (!stored) return undefined;
    const results = new Map((await this.readRecords(id)).map((record) => [record.checkPointId, record.taskCheckPointStatus]));
    const tcpList = stored.tcpList.map((point) => {
      const taskCheckPointStatus = results.get(point.checkPointId);
      return taskCheckPointStatus === undefined ? point : { ...point, taskCheckPointStatus };
    });
    return { ...stored, tcpList };
  }

  /** All that is stored of a work order, to be removed. */
  private async withoutPackage(taskId: number): Promise<Record<string, undefined>> {
    const stored = await this.values.get<OfflineTaskPackage>(this.taskKey(taskId));
    const points = stored?.tcpList.map(({ checkPointId }) => checkPointId) ?? [];
    const keys = [this.taskKey(taskId), this.recordsKey(taskId), ...points.map((id) => this.pointKey(taskId, id))];
    return { ...Object.fromEntries(keys.map((key) => [key, undefined])), ...this.withoutPhotos(taskId, points) };
  }

  private withoutPhotos(taskId: number, points: number[]): Record<string, undefined> {
    const keys = points.flatMap((id) => [this.photosKey(taskId, id), this.addressesKey(taskId, id)]);
    return Object.fromEntries(keys.map((key) => [key, undefined]));
  }
}

/** What lists show of a check point. */
function rowOf({ checkRecords, imgLists, imageUrls, ...row }: OfflineCheckPoint): OfflineCheckPoint {
  return row;
}
