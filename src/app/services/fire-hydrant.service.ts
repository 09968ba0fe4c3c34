import { Injectable } from '@angular/core';
import { StoredPlace } from './coordinates';
import { ObjectReply } from './request/reply-envelope';
import { picked, record } from './request/readers';
import { WatergageService } from './watergage.service';

/** A check point with a hydrant. */
export interface HydrantCheckPoint extends StoredPlace {
  /** 1 normal, else at fault. */
  deviceStatus: number;
  deviceId: number;
  pointName?: string;
  pointQrNo?: string;
  pointLocationDesc?: string;
}

interface HydrantCheckPoints {
  hydrantDeviceNum?: { failDevice?: number; deviceTotal?: number };
  checkPointList?: HydrantCheckPoint[];
}

/** A place near a point that was looked up; x is the longitude. */
export interface Poi {
  uid: string | number;
  name?: string;
  addr?: string;
  point: { x: number; y: number };
}

export interface Surroundings {
  formatted_address: string;
  pois?: Poi[];
}

const wrapping = 'renderReverse&&renderReverse(';

/** The map service answers with a call for a script. */
function unwrap({ object = '' }: ObjectReply<string>): Surroundings | undefined {
  try {
    return (JSON.parse(object.slice(object.indexOf(wrapping) + wrapping.length, -2)) as { result: Surroundings }).result;
  } catch {
    return undefined;
  }
}

/** Hydrants are kept with the other water devices; their map is their own. */
@Injectable({ providedIn: 'root' })
export class FireHydrantService extends WatergageService {
  readonly findChenckPoint = this.operation(
    'baseUrl6',
    '/water/device/findHydrantDeviceCheckPoints/{projectId}',
    record<HydrantCheckPoints, { deviceStatus?: number; pointQrNo?: string }>(),
  );
  /** The address of a place on the map, and what is around it. */
  readonly getLatLng = this.operation(
    'baseUrl1',
    '/user/getAddressByLngLat',
    picked<{ lat: number; lng: number }, Surroundings | undefined, ObjectReply<string>>(unwrap, undefined),
    { body: ({ lat, lng }) => ({ location: `${lat},${lng}` }) },
  );
}
