import { Injectable, inject } from '@angular/core';
import { firstValueFrom, tap } from 'rxjs';
import { CommonService } from '@app/services/common.service';
import { CheckPointDevice, CheckPointInfo, DeviceCard, deletedDevice } from '@app/services/device';
import { DeviceService } from '@app/services/device.service';
import { Orders } from '@app/services/orders';
import { Unanswered } from '@app/services/request/readers';
import { ReplyEnvelope } from '@app/services/request/reply-envelope';
import { ScanService, labelState } from '@app/services/scan.service';

export type RegisteredPoint = Partial<CheckPointInfo> & { id: number };

/** A check point that was sent without getting a response. */
export interface LostPoint {
  point: RegisteredPoint;
  sentAt: number;
}

const foreignLabel = '该二维码不属于本项目';

/** Error if a check point could not be saved. With a message, the user can solve the problem by using another label. */
export class Refusal extends Error {}

const cardFields = [
  'deviceTypeId',
  'deviceName',
  'num',
  'memo',
  'brand',
  'model',
  'spec',
  'expiryDate',
  'sendModifyTime',
] as const;
const isSame = (one: CheckPointDevice, other: CheckPointDevice) =>
  cardFields.every((field) => String(one[field] ?? '') === String(other[field] ?? ''));

export const withoutSentAs = ({ sentAs: _, ...card }: DeviceCard): CheckPointDevice => card;

/** Sets the ids of new cards whose devices have been stored, and adds these cards to `before` as they were sent. */
export function adoptIds(cards: DeviceCard[], stored: CheckPointDevice[], before: CheckPointDevice[]): void {
  const known = new Set(cards.map(({ id }) => id));
  const left = stored.filter(({ id }) => !known.has(id));
  for (const card of cards) {
    const { sentAs } = card;
    const index = card.id || !sentAs ? -1 : left.findIndex((row) => isSame(row, sentAs));
    if (index < 0) continue;
    const [{ id }] = left.splice(index, 1);
    Object.assign(card, { id, sentAs: undefined });
    before.push({ ...sentAs!, id });
  }
}

/** Saves a check point and its devices. */
@Injectable()
export class Registration {
  /** The label of the check point in the backend; undefined before it is registered. */
  private registered?: string;
  /** The check point as it was last sent, while the result is unknown. */
  lost?: LostPoint;
  private readonly deviceService = inject(DeviceService);
  private readonly scanService = inject(ScanService);
  private readonly commonService = inject(CommonService);
  private readonly orders = inject(Orders);

  begin(registered?: string): void {
    this.registered = registered;
    this.lost = undefined;
  }

  /** Saves a check point, and returns its id, which is the id of its first label. */
  async savePoint(point: RegisteredPoint): Promise<number> {
    const id = await this.findPointId(point);
    const body = { ...point, id };
    const { lost } = this;
    const request = this.deviceService.modifyCheckPoint(body).pipe(
      tap((reply) => {
        this.lost = reply instanceof Unanswered ? { point: body, sentAt: reply.sentAt } : undefined;
      }),
    );
    const previous = lost && { ...this.orderFor(lost.point), sentAt: lost.sentAt };
    const order = { ...this.orderFor(body), refused: '保存失败，请稍后重试', inBackground: true, previous };
    if (!(await this.orders.send(request, order))) throw new Refusal();
    this.begin(body.qrNo ?? '');
    return id;
  }

  saveDevices(checkPointId: number, cards: DeviceCard[], stored: DeviceCard[]): Promise<ReplyEnvelope> {
    const isLeft = ({ id }: DeviceCard) => cards.some((card) => card.id === id);
    const removed = stored.filter((card) => !isLeft(card)).map((card) => ({ ...card, status: deletedDevice }));
    const saveDevices = [...cards.map((card) => ({ ...card, checkPointId })), ...removed].map(withoutSentAs);
    return firstValueFrom(this.deviceService.saveDevices({ saveDevices }));
  }

  /**
   * Returns the id for the check point. Throws if its label is in use, because a colleague may have registered it since the scan.
   */
  private async findPointId({ id, qrNo }: RegisteredPoint): Promise<number> {
    if (qrNo === this.registered) return id;
    if (!qrNo) throw new Refusal(foreignLabel);
    const reply = await firstValueFrom(this.scanService.findLabel(qrNo));
    switch (labelState(reply, this.commonService.projectId)) {
      case 'free':
        // A new check point gets the id of its label.
        return this.registered === undefined ? reply.object!.id : id;
      case 'registered':
        // The label may be in use because the previous request succeeded although its reply was lost.
        if ([id, this.lost?.point.id].includes(reply.object!.id) && (await this.isSamePoint(reply.object!.id)))
          return reply.object!.id;
        throw new Refusal('该二维码已被登记');
      default:
        throw new Refusal(reply.msg || foreignLabel);
    }
  }

  private orderFor(point: RegisteredPoint) {
    const arrived = () => this.isStored(point);
    return { record: `checkPoint/${point.id}`, content: point, isUpdate: true, isRepeatable: true, arrived };
  }

  private async isSamePoint(id: number): Promise<boolean> {
    if (this.registered !== undefined) return true;
    return !!this.lost && this.isStored({ ...this.lost.point, id });
  }

  private async isStored(point: RegisteredPoint): Promise<boolean> {
    const stored = await firstValueFrom(this.deviceService.findCheckPointDetails({ id: point.id })).catch(() => undefined);
    const isSame = ([field, value]: [string, unknown]) =>
      String(stored?.[field as keyof CheckPointInfo] || '') === String(value || '');
    return Object.entries(point).every(isSame);
  }
}
