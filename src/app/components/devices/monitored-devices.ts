import { Observable, map, of } from 'rxjs';
import { MonitoredKind } from '@app/kinds/device-kind';
import { Missing, PageReply, Paging, isMissing } from '@app/services/request/readers';
import { ReplyEnvelope } from '@app/services/request/reply-envelope';
import { ScanType } from '@app/services/scanned-code';
import { Device, Floor, SystemDeviceType } from '@app/services/system.service';
import { DeviceRecord, DeviceView } from './device-view';
import { SensorInput } from './sensor-fields/sensor-input';

/** Device and check point to which a sensor is bound. */
export interface BindingPlace {
  checkPointId: number;
  pointQrNo: string;
  deviceId: number;
  deviceTypeId: number;
}

/** Search text and filters of a request. The fields depend on the kind of device. */
export type DevicesQuery = Record<string, unknown>;

export type Counts = Record<string, number | undefined>;

/**
 * Loads and changes the devices of one kind. Screens for monitored devices are the same for all kinds; their module provides the
 * subclass for the kind.
 */
export abstract class MonitoredDevices<T = unknown> {
  abstract readonly kind: MonitoredKind;
  /** Loads only the floors with devices that can be bound. If undefined, all floors are shown. */
  readonly loadFloors?: (buildingId: number) => Observable<Floor[]>;
  /** Whether a device or device type is selected automatically if it is the only one. */
  readonly selectsSingleOption: boolean = false;

  /** How the QR codes of the sensors are read. With `ScanType.Text`, the id ends at the first ";". */
  readonly sensorLabels: ScanType = ScanType.Code;

  /** Request fields that all device lists send. */
  get listed(): DevicesQuery {
    return {};
  }

  abstract find(query: DevicesQuery & Paging): Observable<PageReply<DeviceView<T>>>;
  abstract count(): Observable<Counts | undefined>;
  abstract findRecords(query: DevicesQuery & Paging): Observable<PageReply<DeviceRecord>>;
  /** Loads the number of events of one device, by type. */
  abstract countEvents(query: { deviceId: number; createTime: string; endTime: string }): Observable<Counts | undefined>;

  /** Returns empty sensor fields for a device type, or an empty list if the type must be selected first. */
  abstract inputsForType(type?: SystemDeviceType): SensorInput[];
  abstract inputsOf(device: DeviceView<T>): SensorInput[];
  abstract bind(place: BindingPlace, inputs: SensorInput[], device: Device): Observable<ReplyEnvelope>;
  /** Saves the sensors of a device. May return undefined if nothing was changed. */
  abstract modify(device: DeviceView<T>, inputs: SensorInput[]): Observable<ReplyEnvelope> | undefined;
  abstract unbind(ids: number[]): Observable<ReplyEnvelope>;

  /**
   * Checks the sensor ids with the backend before saving. Emits an error message if they can't be used. `device` is undefined
   * for new bindings.
   */
  findObjection(_inputs: SensorInput[], _device?: DeviceView<T>): Observable<string | undefined> {
    return of(undefined);
  }

  /**
   * Loads a device by its id in the registry. Emits undefined if no sensor is bound to it. Only the edit form passes `kinds`.
   */
  findOne(deviceId: number, kinds: DevicesQuery = {}): Observable<DeviceView<T> | undefined | Missing> {
    const found = this.find({ ...kinds, deviceId, pageIndex: 1, pageSize: 0 });
    return found.pipe(map((reply) => (isMissing(reply) ? reply : reply.rows.at(0))));
  }
}

/** Replaces each row of a page by the result of `change`. */
export function mapRows<T, R, M>(reply: PageReply<T, M>, change: (row: T) => R): PageReply<R, M> {
  return isMissing(reply) ? reply : { ...reply, rows: reply.rows.map(change) };
}
