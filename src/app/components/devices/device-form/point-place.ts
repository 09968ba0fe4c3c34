import { inject } from '@angular/core';
import { Observable, Subscription, catchError, firstValueFrom, map, of } from 'rxjs';
import type { PickedLocation } from '@app/components/maps/select-location.page';
import { MapPoint, fromStored } from '@app/services/coordinates';
import { CheckPointInfo } from '@app/services/device';
import { DeviceService } from '@app/services/device.service';
import { Missing, isMissing, missingBy } from '@app/services/request/readers';
import { ReplyEnvelope, isSuccess } from '@app/services/request/reply-envelope';

/** The fields of a check point that the backend needs in each request that changes it. */
const fields = ['id', 'qrNo', 'pointName', 'orgId', 'manageRegion', 'buildingId', 'buildingFloorId'] as const;

/** A check point's address, and its coordinates: 0 for an address that is not marked on the map. */
export type Place = Pick<CheckPointInfo, 'pointLocation' | 'lng' | 'lat' | 'baiduLng' | 'baiduLat'>;

const placeOf = ({ pointLocation, lng, lat, baiduLng, baiduLat }: Partial<CheckPointInfo> = {}): Place => ({
  pointLocation: pointLocation || '',
  lng: lng || 0,
  lat: lat || 0,
  baiduLng: baiduLng || 0,
  baiduLat: baiduLat || 0,
});

/** The place of a check point in a form, which can be typed or picked on a map. */
export class PointPlace {
  value = placeOf();
  private stored = this.value;
  private loading?: Subscription;
  private readonly deviceService = inject(DeviceService);

  get text(): string {
    return this.value.pointLocation ?? '';
  }

  get point(): MapPoint | undefined {
    return fromStored(this.value);
  }

  read(id: number): Observable<Place | Missing> {
    return this.deviceService.findCheckPointDetails({ id }).pipe(
      map((point) => placeOf(point)),
      catchError((failure: unknown) => of(missingBy(failure))),
    );
  }

  /** Shows the place of another check point, or of none. */
  find(id?: number): void {
    this.loading?.unsubscribe();
    this.show(placeOf());
    if (id) this.loading = this.read(id).subscribe((place) => isMissing(place) || this.show(place));
  }

  show(place: Place): void {
    this.value = this.stored = place;
  }

  type(pointLocation: string): void {
    this.value = pointLocation === this.stored.pointLocation ? this.stored : { ...placeOf(), pointLocation };
  }

  take({ address, point }: PickedLocation): void {
    this.value = { ...placeOf(), pointLocation: address, ...point };
  }

  /** Saves a place in the newest record of its check point. */
  async save(id: number, place: Place): Promise<ReplyEnvelope> {
    const point = await firstValueFrom(this.deviceService.findCheckPointDetails({ id }));
    if (!point) return { msg: '修改失败' };
    const others = Object.fromEntries(fields.map((field) => [field, point[field] || '']));
    const reply = await firstValueFrom(this.deviceService.modifyCheckPoint({ ...others, ...place }));
    return isSuccess(reply) || reply.msg ? reply : { ...reply, msg: '修改失败' };
  }
}
