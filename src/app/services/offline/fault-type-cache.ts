import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { KeyValueStore } from '@app/platform/key-value-store';
import { FaultType, SystemService } from '@app/services/system.service';

interface StoredFaultTypes {
  /** When they were stored, in milliseconds. */
  time: number;
  list: FaultType[];
}

const faultTypeKey = 'faultType';
const oneDay = 86_400_000;

/** The fault types of all device types, kept on the phone for work without a network. */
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

  /** A refusal gives no fault types: those that are stored are worth more. */
  async refresh(): Promise<void> {
    const list = await firstValueFrom(this.systemService.loadFaultType());
    if (list.length) await this.store.set(faultTypeKey, { time: Date.now(), list } satisfies StoredFaultTypes);
  }
}
