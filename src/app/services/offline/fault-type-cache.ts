import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { KeyValueStore } from '@app/platform/key-value-store';
import { FaultType, SystemService } from '@app/services/system.service';

interface StoredFaultTypes {
  /** Time of storing, in ms. */
  time: number;
  list: FaultType[];
}

const faultTypeKey = 'faultType';
const oneDay = 86_400_000;

/** Stores the fault types of all device types for offline work. */
@Injectable({ providedIn: 'root' })
export class FaultTypeCache {
  private readonly store = inject(KeyValueStore);
  private readonly systemService = inject(SystemService);

  async ofDeviceType(id?: number): Promise<FaultType[]> {
    const stored = await this.store.get<StoredFaultTypes>(faultTypeKey);
    return stored?.list.filter(({ deviceTypeId }) => deviceTypeId === id) ?? [];
  }

  async refreshDaily(): Promise<void> {
    const stored = await this.store.get<StoredFaultTypes>(faultTypeKey);
    if (!stored || Date.now() - stored.time > oneDay) await this.refresh();
  }

  /** Loads the fault types. If the response is empty, the stored ones are kept. */
  async refresh(): Promise<void> {
    const list = await firstValueFrom(this.systemService.loadFaultType());
    if (list.length) await this.store.set(faultTypeKey, { time: Date.now(), list } satisfies StoredFaultTypes);
  }
}
