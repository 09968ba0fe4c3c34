import { Observable, map, of } from 'rxjs';
import { MonitoredKind } from '@app/kinds/device-kind';
import { Missing, PageReply, Paging, isMissing } from '@app/services/request/readers';
import { ReplyEnvelope } from '@app/services/request/reply-envelope';
import { ScanType } from '@app/services/scanned-code';
import { Device, Floor, SystemDeviceType } from '@app/services/system.service';
import { DeviceRecord, DeviceView } from './device-view';
import { SensorInput } from './sensor-fields/sensor-input';

/** Which device a sensor is bound to. */
export interface BindingPlace {
  checkPointId: number;
  pointQrNo: string;
  deviceId: number;
  deviceTypeId: number;
}

/** What a list is narrowed down by; the kinds know the fields. */
export type DevicesQuery = Record<string, unknown>;

export type Counts = Record<string, number | undefined>;

/**
 * One kind of monitored devices, for all screens of the family: its record, and what they ask its service for. Each screen
 * provides that of its kind.
 */
export abstract class MonitoredDevices<T = unknown> {
  abstract readonly kind: MonitoredKind;
  /** Only devices that a kind's own lookup knows can be bound there; without it all floors are offered. */
  readonly loadFloors?: (buildingId: number) => Observable<Floor[]>;
  /** A device type or a device that is the only one to choose from is chosen by itself. */
  readonly choosesOnlyOnes: boolean = false;

  /** How the labels of its sensors are read. A whole text begins with the ID, up to a ";". */
  readonly sensorLabels: ScanType = ScanType.Code;

  /** What its lists ask for besides what the user looks for. */
  get listed(): DevicesQuery {
    return {};
  }

  abstract find(query: DevicesQuery & Paging): Observable<PageReply<DeviceView<T>>>;
  abstract count(): Observable<Counts | undefined>;
  abstract findRecords(query: DevicesQuery & Paging): Observable<PageReply<DeviceRecord>>;
  /** The events of one device by what they told. */
  abstract countEvents(query: { deviceId: number; createTime: string; endTime: string }): Observable<Counts | undefined>;

  /** What is to be entered for a device of this type; nothing while that depends on a type that is not chosen yet. */
  abstract inputsForType(type?: SystemDeviceType): SensorInput[];
  abstract inputsOf(device: DeviceView<T>): SensorInput[];
  abstract bind(place: BindingPlace, inputs: SensorInput[], device: Device): Observable<ReplyEnvelope>;
  /** Sends nothing for a kind that knows when there is nothing to change. */
  abstract modify(device: DeviceView<T>, inputs: SensorInput[]): Observable<ReplyEnvelope> | undefined;
  abstract unbind(ids: number[]): Observable<ReplyEnvelope>;

  /** Why these IDs can't be had, for a kind whose service is asked before. `device` is the one that is changed. */
  findObjection(_inputs: SensorInput[], _device?: DeviceView<T>): Observable<string | undefined> {
    return of(undefined);
  }

  /**
   * One device by its ID in the registry; nothing when no sensor is bound to it any more. Only the form that changes it names
   * its `kinds`, too.
   */
  findOne(deviceId: number, kinds: DevicesQuery = {}): Observable<DeviceView<T> | undefined | Missing> {
    const found = this.find({ ...kinds, deviceId, pageIndex: 1, pageSize: 0 });
    return found.pipe(map((reply) => (isMissing(reply) ? reply : reply.rows.at(0))));
  }
}

/** A page with each row made into something else. */
export function mapRows<T, R, M>(reply: PageReply<T, M>, change: (row: T) => R): PageReply<R, M> {
  return isMissing(reply) ? reply : { ...reply, rows: reply.rows.map(change) };
}
