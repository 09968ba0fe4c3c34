import { Injectable, inject } from '@angular/core';
import { firstValueFrom, tap } from 'rxjs';
import { CommonService } from '@app/services/common.service';
import { CheckPointDevice, CheckPointInfo, RegisteredPoint, SentDevice, deletedDevice } from '@app/services/device';
import { DeviceService } from '@app/services/device.service';
import { Orders } from '@app/services/orders';
import { Unanswered } from '@app/services/request/readers';
import { ReplyEnvelope } from '@app/services/request/reply-envelope';
import { ScanService, labelState } from '@app/services/scan.service';

/** A device in the form. */
export interface DeviceCard extends CheckPointDevice {
  /** The device as it was sent before it had an id: the backend may have saved it. */
  sentAs?: CheckPointDevice;
  /** Id of the registered device whose card the user has reset. That device stays, but its own card is hidden. */
  replaces?: number;
}

/** All fields of a stored check point that the form does not edit. They are sent back unchanged. */
export type OtherFields = Pick<RegisteredPoint, 'baiduLng' | 'baiduLat'>;
type EditedPoint = Omit<RegisteredPoint, 'card' | keyof OtherFields>;

/** A check point that was sent without getting a response. */
export interface LostPoint {
  point: EditedPoint;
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

export const deviceOf = ({ sentAs: _sent, replaces: _replaces, ...device }: DeviceCard): CheckPointDevice => device;

/** Returns what the form has in the place of a card after it was edited. */
export const replaceCard = (card: DeviceCard, edited: DeviceCard): DeviceCard[] =>
  card.id && !edited.id ? [card, { ...edited, replaces: card.id }] : [{ ...edited, replaces: card.replaces }];

export const shownCards = (cards: DeviceCard[]): DeviceCard[] =>
  cards.filter(({ id }) => !id || !cards.some(({ replaces }) => replaces === id));

const toSent = (cards: DeviceCard[], checkPointId: number): SentDevice[] =>
  cards.map((card) => ({ ...deviceOf(card), checkPointId }));

/** Sets the ids of new cards whose devices have been stored, and adds these cards to `before` as they were sent. */
export function adoptIds(cards: DeviceCard[], stored: CheckPointDevice[], before: CheckPointDevice[]): void {
  const known = new Set(cards.map(({ id }) => id));
  const left = stored.filter(({ id }) => !known.has(id));
  for (const card of cards) {
    const { sentAs } = card;
    const index = card.id || !sentAs ? -1 : left.findIndex((row) => isSame(row, sentAs));
    if (index < 0) continue;
    const [{ id }] = left.splice(index, 1);
    Object.assign(card, { id, sentAs: undefined, replaces: undefined });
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
  async savePoint(point: EditedPoint, others: OtherFields, cards: DeviceCard[]): Promise<number> {
    const id = await this.findPointId(point);
    const edited = { ...point, id };
    const { lost } = this;
    const card = toSent(shownCards(cards), id);
    const request = this.deviceService.modifyCheckPoint({ ...others, ...edited, card }).pipe(
      tap((reply) => {
        this.lost = reply instanceof Unanswered ? { point: edited, sentAt: reply.sentAt } : undefined;
      }),
    );
    const previous = lost && { ...this.orderFor(lost.point), sentAt: lost.sentAt };
    const order = { ...this.orderFor(edited), refused: '保存失败，请稍后重试', inBackground: true, previous };
    if (!(await this.orders.send(request, order))) throw new Refusal();
    this.begin(edited.qrNo);
    return id;
  }

  saveDevices(checkPointId: number, cards: DeviceCard[], stored: DeviceCard[]): Promise<ReplyEnvelope> {
    const isLeft = ({ id }: DeviceCard) => cards.some((card) => card.id === id);
    const removed = stored.filter((card) => !isLeft(card)).map((card) => ({ ...card, status: deletedDevice }));
    const saveDevices = toSent([...shownCards(cards), ...removed], checkPointId);
    return firstValueFrom(this.deviceService.saveDevices({ saveDevices }));
  }

  /**
   * Returns the id for the check point. Throws if its label is in use, because a colleague may have registered it since the scan.
   */
  private async findPointId({ id, qrNo }: EditedPoint): Promise<number> {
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

  private orderFor(point: EditedPoint) {
    const arrived = () => this.isStored(point);
    return { record: `checkPoint/${point.id}`, content: point, isUpdate: true, isRepeatable: true, arrived };
  }

  private async isSamePoint(id: number): Promise<boolean> {
    if (this.registered !== undefined) return true;
    return !!this.lost && this.isStored({ ...this.lost.point, id });
  }

  private async isStored(point: EditedPoint): Promise<boolean> {
    const stored = await firstValueFrom(this.deviceService.findCheckPointDetails({ id: point.id })).catch(() => undefined);
    const isSame = ([field, value]: [string, unknown]) =>
      String(stored?.[field as keyof CheckPointInfo] || '') === String(value || '');
    return Object.entries(point).every(isSame);
  }
}
