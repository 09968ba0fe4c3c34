import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { CommonService } from '@app/services/common.service';
import { CheckPointDevice, CheckPointInfo, DeviceCard } from '@app/services/device';
import { DeviceService } from '@app/services/device.service';
import { changesSince } from '@app/services/kept/changes-since';
import { ReplyEnvelope, isSuccess } from '@app/services/request/reply-envelope';
import { ScanService, labelState } from '@app/services/scan.service';

export type RegisteredPoint = Partial<CheckPointInfo> & { id: number };

/** Why a registration could not be saved; the user has been told already where there is no message. */
export class Refusal extends Error {
  /** Another label would do. */
  constructor(
    message = '',
    readonly isLabel = false,
  ) {
    super(message);
  }
}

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

const withoutNote = ({ sentAs: _, ...card }: DeviceCard): CheckPointDevice => card;
const placedAt = (checkPointId: number, cards: DeviceCard[] = []) =>
  cards.map((card) => ({ ...withoutNote(card), checkPointId }));

/** Gives cards that the backend has got already, though the form does not know it, the ids that they have there. */
function adoptIds(cards: DeviceCard[], stored: CheckPointDevice[]): void {
  const known = new Set(cards.map(({ id }) => id));
  const left = stored.filter(({ id }) => !known.has(id));
  for (const card of cards) {
    const { sentAs } = card;
    const index = card.id || !sentAs ? -1 : left.findIndex((row) => isSame(row, sentAs));
    if (index >= 0) card.id = left.splice(index, 1)[0].id;
  }
}

/** The devices as they are stored now, with what the user had written on their cards, or removed, since they were as `before`. */
export function mergeCards(
  stored: DeviceCard[],
  before: DeviceCard[],
  written: DeviceCard[],
  removed: DeviceCard[],
): DeviceCard[] {
  adoptIds([...written, ...removed], stored);
  const merged = stored
    .filter((card) => !removed.some(({ id }) => id === card.id))
    .map((card) => {
      const [was = {}, mine = {}] = [before, written].map((cards) => cards.find(({ id }) => id === card.id));
      return { ...card, ...changesSince(was, mine) };
    });
  return [...merged, ...written.filter(({ id }) => !id)];
}

/**
 * Saves a check point and then its devices. What was saved before a failure is not done again, so that the user can simply
 * try again.
 */
@Injectable()
export class Registration {
  /** The label that the check point has in the registry; none before it is registered. */
  private registered?: string;
  /** Sent without an answer: the backend may have it. */
  private sentPoint?: RegisteredPoint;
  private readonly deviceService = inject(DeviceService);
  private readonly scanService = inject(ScanService);
  private readonly commonService = inject(CommonService);

  begin(registered?: string): void {
    this.registered = registered;
    this.sentPoint = undefined;
  }

  /** Gives the id under which the check point is registered, which is that of its first label. */
  async savePoint(point: RegisteredPoint): Promise<number> {
    const id = await this.takeLabel(point);
    const { buildingName, buildingFloorName, orgName, ...body } = { ...point, id, card: placedAt(id, point.card) };
    this.sentPoint = body;
    this.check(await firstValueFrom(this.deviceService.modifyCheckPoint(body)));
    this.registered = body.qrNo ?? '';
    this.sentPoint = undefined;
    return id;
  }

  /** What `note` keeps is what tells after a lost answer, or the end of the app, which of them have arrived. */
  async saveDevices(checkPointId: number, cards: DeviceCard[], removed: DeviceCard[], note: () => Promise<void>): Promise<void> {
    const all = [...cards, ...removed];
    // Without those that are stored it is not known which would be there twice: a failure ends it here.
    const mayBeThere = all.some(({ id, sentAs }) => !id && sentAs);
    if (mayBeThere) adoptIds(all, await firstValueFrom(this.deviceService.findDeviceList({ checkPointId })));
    for (const card of all) if (!card.id) card.sentAs = withoutNote(card);
    await note();
    const saveDevices = [...placedAt(checkPointId, cards), ...removed.map(withoutNote)];
    this.check(await firstValueFrom(this.deviceService.saveDevices({ saveDevices })));
  }

  private check(reply: ReplyEnvelope): void {
    if (isSuccess(reply)) return;
    throw new Refusal(reply.msg || (reply.status ? '保存失败，请稍后重试' : ''));
  }

  /** Somebody else may have registered the label since it was scanned, and the user may have typed that of another point. */
  private async takeLabel({ id, qrNo }: RegisteredPoint): Promise<number> {
    if (!qrNo || qrNo === this.registered) return id;
    const reply = await firstValueFrom(this.scanService.findLabel(qrNo));
    switch (labelState(reply, this.commonService.projectId)) {
      case 'free':
        // A new check point takes the place of its label's own record.
        return this.registered === undefined ? reply.object!.id : id;
      case 'foreign':
        throw new Refusal('该二维码不属于本项目', true);
      case 'registered':
        // Its answer may have been lost before the form knew the new label's id.
        if ([id, this.sentPoint?.id].includes(reply.object!.id) && (await this.isOurs(reply.object!.id))) return reply.object!.id;
        throw new Refusal('该二维码已被登记', true);
      default:
        return id;
    }
  }

  private async isOurs(id: number): Promise<boolean> {
    if (this.registered !== undefined) return true;
    if (!this.sentPoint) return false;
    const { pointName, pointLocation, buildingFloorId } = this.sentPoint;
    const stored = await firstValueFrom(this.deviceService.findCheckPointDetails({ id }));
    return (
      stored?.pointName === pointName && stored?.pointLocation === pointLocation && stored?.buildingFloorId === buildingFloorId
    );
  }
}
