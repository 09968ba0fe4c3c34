import { Injectable, inject } from '@angular/core';
import { Observable, firstValueFrom, timer } from 'rxjs';
import { DeviceService } from '@app/services/device.service';
import { FaultDevice, FaultPoint } from '@app/services/fault-repair';
import { FaultService } from '@app/services/fault.service';
import { StorageService } from '@app/services/offline/storage.service';

/** After so many milliseconds without an answer the phone's copies will do. */
const shortPatience = 4000;

/** A check point as the registry tells it, or as a work order does. */
export type ToldPoint = Partial<FaultPoint> & { checkPointId?: number; checkPointName?: string; floorName?: string };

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
  async findByLabel(qrNo: string): Promise<{ point: ToldPoint; deviceQrNo?: string } | undefined> {
    const [point] =
      (await this.ask<ToldPoint>(this.faultService.findCheckQrNoList({ qrNo }), () =>
        this.storageService.readByIndex('checkPoints', qrNo, 'qrNo'),
      )) ?? [];
    if (point) return { point };
    const [device] = (await this.ask(this.faultService.findDeviceList({ qrNo }))) ?? [];
    if (!device?.checkPointId) return undefined;
    const place = await firstValueFrom(this.deviceService.findCheckPointDetails({ id: device.checkPointId }));
    return place && { point: place as ToldPoint, deviceQrNo: qrNo };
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
