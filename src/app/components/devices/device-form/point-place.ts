import { inject } from '@angular/core';
import { Subscription, firstValueFrom } from 'rxjs';
import type { PickedLocation } from '@app/components/maps/select-location.page';
import { MapPoint, fromStored } from '@app/services/coordinates';
import { CheckPointInfo } from '@app/services/device';
import { DeviceService } from '@app/services/device.service';
import { ReplyEnvelope, isSuccess } from '@app/services/request/reply-envelope';

/** What is saved of a check point: the place, and what the backend wants to be told again. */
const texts = ['id', 'qrNo', 'pointName', 'orgId', 'manageRegion', 'buildingId', 'buildingFloorId', 'pointLocation'] as const;
const unplaced = { lng: 0, lat: 0, baiduLng: 0, baiduLat: 0 };

function savedOf(point: CheckPointInfo): Partial<CheckPointInfo> {
  const { lng, lat, baiduLng, baiduLat } = point;
  const place = { lng: lng || 0, lat: lat || 0, baiduLng: baiduLng || 0, baiduLat: baiduLat || 0 };
  return { ...Object.fromEntries(texts.map((field) => [field, point[field] || ''])), ...place };
}

/** Where a check point is, in words and on the map, while a form changes it. What the user leaves alone is saved as it was read. */
export class PointPlace {
  private id?: number;
  private details?: CheckPointInfo;
  private changes: Partial<CheckPointInfo> = {};
  private loading?: Subscription;
  private readonly deviceService = inject(DeviceService);

  get text(): string {
    return this.changes.pointLocation ?? this.details?.pointLocation ?? '';
  }

  get point(): MapPoint | undefined {
    return fromStored({ ...this.details, ...this.changes });
  }

  /** Begins anew with another check point, or with none. */
  find(id?: number): void {
    this.loading?.unsubscribe();
    this.id = id;
    this.details = undefined;
    this.changes = {};
    if (!id) return;
    this.loading = this.deviceService.findCheckPointDetails({ id }).subscribe({
      next: (details) => (this.details = details),
      error: () => console.warn('The check point could not be read'),
    });
  }

  /** Words that the user typed stand nowhere on the map, unless they are those that stood there. */
  type(pointLocation: string): void {
    this.changes = pointLocation === this.details?.pointLocation ? {} : { pointLocation, ...unplaced };
  }

  take({ address, point }: PickedLocation): void {
    this.changes = { pointLocation: address, ...point };
  }

  /** Answers what went wrong, if anything. Without what the backend knows of the check point nothing is sent. */
  async save(): Promise<ReplyEnvelope | undefined> {
    const { id, changes } = this;
    const details =
      this.details ?? (id && (await firstValueFrom(this.deviceService.findCheckPointDetails({ id })).catch(() => undefined)));
    if (!details) return { msg: '修改失败' };
    const reply = await firstValueFrom(this.deviceService.modifyCheckPoint({ ...savedOf(details), ...changes }));
    if (isSuccess(reply)) return undefined;
    // Of a lost answer the user has been told.
    return reply.status ? { ...reply, msg: reply.msg || '修改失败' } : reply;
  }
}
