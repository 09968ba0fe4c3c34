import { Injectable } from '@angular/core';
import { StoredPlace } from './coordinates';
import { Reader, record } from './request/readers';
import { ReplyEnvelope } from './request/reply-envelope';
import { WatergageService } from './watergage.service';

export interface HydrantCheckPoint extends StoredPlace {
  /** 1 normal, otherwise faulty. */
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

/** A place near the requested coordinates. x is the longitude. */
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

/** Parses the response of the map service, which is JSONP. */
function unwrap({ object }: ReplyEnvelope): Surroundings | undefined {
  const text = String(object);
  try {
    return (JSON.parse(text.slice(text.indexOf(wrapping) + wrapping.length, -2)) as { result: Surroundings }).result;
  } catch {
    return undefined;
  }
}

/** The status is ignored: the request was successful if the response can be parsed. */
const surroundings: Reader<{ lat: number; lng: number }, Surroundings | undefined> = {
  accepted: unwrap,
  refused: unwrap,
  failed: undefined,
};

/** Requests for hydrants, which the backend stores together with the other water devices. */
@Injectable({ providedIn: 'root' })
export class FireHydrantService extends WatergageService {
  readonly findChenckPoint = this.operation(
    'baseUrl6',
    '/water/device/findHydrantDeviceCheckPoints/{projectId}',
    record<HydrantCheckPoints, { deviceStatus?: number; pointQrNo?: string }>(),
  );
  /** Loads the address of a location, and places nearby. */
  readonly getLatLng = this.operation('baseUrl1', '/user/getAddressByLngLat', surroundings, {
    body: ({ lat, lng }) => ({ location: `${lat},${lng}` }),
  });
}
