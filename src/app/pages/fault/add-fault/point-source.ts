import { Injectable, inject } from '@angular/core';
import { Observable, firstValueFrom, map } from 'rxjs';
import { DeviceService } from '@app/services/device.service';
import { FaultDevice, FaultPoint } from '@app/services/fault-repair';
import { FaultService } from '@app/services/fault.service';
import { orCopy } from '@app/services/offline/or-copy';
import { StorageService } from '@app/services/offline/storage.service';
import { Missing, isMissing, missingBy } from '@app/services/request/readers';

/** Time in ms after which the copies on the phone are used instead of the response. */
const copyTimeout = 4000;

/** A check point from the backend, or from a copy on the phone, whose fields have other names. */
export type PointDetails = Partial<FaultPoint> & { checkPointId?: number; checkPointName?: string; floorName?: string };

/** The check point of a label, and the device if the label belongs to one. Empty if the label is unknown. */
export interface LabelResult {
  point?: PointDetails;
  deviceQrNo?: string;
}

/** Loads the devices of check points and their possible faults. Without a network, uses the copies on the phone. */
@Injectable()
export class PointSource {
  private readonly faultService = inject(FaultService);
  private readonly deviceService = inject(DeviceService);
  private readonly storageService = inject(StorageService);

  findDevices(checkPointId: number): Promise<FaultDevice[]> {
    return this.loadOrCopy(this.faultService.findDeviceList({ checkPointId }), () =>
      this.storageService.readByIndex('devices', checkPointId, 'checkPointId'),
    );
  }

  /** Returns the parts of a device type that can be reported as faulty. */
  async findParts(deviceTypeId: number): Promise<string[]> {
    const query = { pageSize: 0, pageIndex: 1, deviceTypeId };
    const items = await this.loadOrCopy(this.faultService.findCheckItemList(query), () =>
      this.storageService.readByIndex('checkItems', deviceTypeId, 'deviceTypeId'),
    );
    return isMissing(items) ? items : [...new Set(items.map(({ checkName }) => checkName))];
  }

  /** Finds the check point that has this label, or the check point of the device that has it. */
  async findByLabel(qrNo: string): Promise<LabelResult | Missing> {
    const points = await this.loadOrCopy<PointDetails>(this.faultService.findCheckQrNoList({ qrNo }), () =>
      this.storageService.readByIndex('checkPoints', qrNo, 'qrNo'),
    );
    if (points.length) return { point: points[0] };
    const devices = await this.loadOrCopy<Partial<FaultDevice>>(this.faultService.findDeviceList({ qrNo }), async () =>
      (await this.storageService.readAll('devices')).filter((device) => device.qrNo === qrNo),
    );
    const id = devices[0]?.checkPointId;
    if (!id) return [points, devices].find(isMissing) ?? {};
    const details = this.deviceService.findCheckPointDetails({ id });
    const places = await this.loadOrCopy(details.pipe(map((place) => (place ? [place as PointDetails] : []))), () =>
      this.storageService.readByIndex('checkPoints', id, 'checkPointId'),
    );
    return isMissing(places) ? places : { point: places[0], deviceQrNo: qrNo };
  }

  private loadOrCopy<T>(request: Observable<T[]>, readCopies: () => Promise<T[]>): Promise<T[]> {
    const copies = async () => {
      const rows = await readCopies();
      return rows.length ? rows : undefined;
    };
    return firstValueFrom(orCopy(request, copies, copyTimeout)).catch(missingBy);
  }
}
