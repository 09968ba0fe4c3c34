import { Injectable, inject } from '@angular/core';
import { Observable, firstValueFrom, map, timer } from 'rxjs';
import { DeviceService } from '@app/services/device.service';
import { FaultDevice, FaultPoint } from '@app/services/fault-repair';
import { FaultService } from '@app/services/fault.service';
import { StorageService } from '@app/services/offline/storage.service';

/** After so many milliseconds without an answer the phone's copies will do. */
const shortPatience = 4000;

/** A check point as the registry tells it, or as a work order does. */
export type ToldPoint = Partial<FaultPoint> & { checkPointId?: number; checkPointName?: string; floorName?: string };

/** Nothing, when nobody knows the label. */
export interface Labelled {
  point?: ToldPoint;
  deviceQrNo?: string;
}

/** What stands at check points and what can break there; without a network, as far as the phone has copies. */
@Injectable()
export class PointSource {
  private readonly faultService = inject(FaultService);
  private readonly deviceService = inject(DeviceService);
  private readonly storageService = inject(StorageService);

  findDevices(checkPointId: number): Promise<FaultDevice[] | undefined> {
    return this.ask(this.faultService.findDeviceList({ checkPointId }), () =>
      this.storageService.readByIndex('devices', checkPointId, 'checkPointId'),
    );
  }

  /** The parts of a device type that can be faulty. */
  async findParts(deviceTypeId: number): Promise<string[] | undefined> {
    const query = { pageSize: 0, pageIndex: 1, deviceTypeId };
    const items = await this.ask(this.faultService.findCheckItemList(query), () =>
      this.storageService.readByIndex('checkItems', deviceTypeId, 'deviceTypeId'),
    );
    return items && [...new Set(items.map(({ checkName }) => checkName))];
  }

  /** The check point that a label stands for, and the device if it is that of one. */
  async findByLabel(qrNo: string): Promise<Labelled | undefined> {
    const points = await this.ask<ToldPoint>(this.faultService.findCheckQrNoList({ qrNo }), () =>
      this.storageService.readByIndex('checkPoints', qrNo, 'qrNo'),
    );
    if (points?.length) return { point: points[0] };
    const devices = await this.ask<Partial<FaultDevice>>(this.faultService.findDeviceList({ qrNo }), async () =>
      (await this.storageService.readAll('devices')).filter((device) => device.qrNo === qrNo),
    );
    const id = devices?.[0]?.checkPointId;
    if (!id) return points && devices && {};
    const details = this.deviceService.findCheckPointDetails({ id });
    const places = await this.ask(details.pipe(map((place) => (place ? [place as ToldPoint] : []))), () =>
      this.storageService.readByIndex('checkPoints', id, 'checkPointId'),
    );
    return places && { point: places[0], deviceQrNo: qrNo };
  }

  private async ask<T>(request: Observable<T[]>, readCopies?: () => Promise<T[]>): Promise<T[] | undefined> {
    const copies = async () => (await readCopies?.().catch(() => undefined)) ?? [];
    const answer = firstValueFrom(request).catch(() => undefined);
    const first = await Promise.race([answer, firstValueFrom(timer(shortPatience)).then(copies)]);
    if (first?.length) return first;
    const kept = (await answer) ?? (await copies());
    return kept.length || (await answer) ? kept : undefined;
  }
}
