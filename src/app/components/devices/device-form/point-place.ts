import { inject } from '@angular/core';
import { Observable, Subscription, catchError, firstValueFrom, map, of } from 'rxjs';
import type { PickedLocation } from '@app/components/maps/select-location.page';
import { MapPoint, fromStored } from '@app/services/coordinates';
import { CheckPointInfo, MovedPoint } from '@app/services/device';
import { DeviceService } from '@app/services/device.service';
import { Missing, isMissing, missingBy } from '@app/services/request/readers';
import { ReplyEnvelope, isSuccess } from '@app/services/request/reply-envelope';

/** Address and coordinates of a check point. The coordinates are 0 if the address is not marked on the map. */
export type Place = Pick<MovedPoint, 'pointLocation' | 'lng' | 'lat' | 'baiduLng' | 'baiduLat'>;

const placeOf = ({ pointLocation, lng, lat, baiduLng, baiduLat }: Partial<CheckPointInfo> = {}): Place => ({
  pointLocation: pointLocation || '',
  lng: lng || 0,
  lat: lat || 0,
  baiduLng: baiduLng || 0,
  baiduLat: baiduLat || 0,
});

/** Location of a check point in a form. Users type the address or mark it on a map. */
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

  /** The location that the user has entered, or undefined if the stored one is unchanged. */
  get changed(): Place | undefined {
    return this.value === this.stored ? undefined : this.value;
  }

  read(id: number): Observable<Place | Missing> {
    return this.deviceService.findCheckPointDetails({ id }).pipe(
      map((point) => placeOf(point)),
      catchError((failure: unknown) => of(missingBy(failure))),
    );
  }

  /** Loads the location of another check point; without an `id`, clears it. Shows `changed` instead if the user has entered it. */
  find(id?: number, changed?: Place): void {
    this.loading?.unsubscribe();
    this.show(placeOf(), changed);
    if (id) this.loading = this.read(id).subscribe((place) => isMissing(place) || this.show(place, this.changed));
  }

  show(stored: Place, changed = stored): void {
    this.stored = stored;
    this.value = changed;
  }

  type(pointLocation: string): void {
    this.value = pointLocation === this.stored.pointLocation ? this.stored : { ...placeOf(), pointLocation };
  }

  take({ address, point }: PickedLocation): void {
    this.value = { ...placeOf(), pointLocation: address, ...point };
  }

  /** Saves the location. Loads the check point first, so that its other fields are not overwritten with old values. */
  async save(id: number, place: Place): Promise<ReplyEnvelope> {
    const point = await firstValueFrom(this.deviceService.findCheckPointDetails({ id }));
    if (!point) return { msg: '修改失败' };
    const { qrNo = '', pointName = '', orgId, manageRegion = '', buildingId, buildingFloorId } = point;
    const ids = { id, orgId: orgId || '', buildingId: buildingId || '', buildingFloorId: buildingFloorId || '' } as const;
    const moved = { ...ids, qrNo, pointName, manageRegion, ...place };
    const reply = await firstValueFrom(this.deviceService.modifyCheckPoint(moved));
    return isSuccess(reply) || reply.msg ? reply : { ...reply, msg: '修改失败' };
  }
}
