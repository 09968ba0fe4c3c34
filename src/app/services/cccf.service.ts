import { Injectable } from '@angular/core';
import { CccfProduct } from './scan.service';

/** The products that the last certification label named, for the screens that show them. */
@Injectable({ providedIn: 'root' })
export class CccfService {
  private cccfDevices: CccfProduct[] = [];

  setDevices(products: CccfProduct[]): void {
    this.cccfDevices = products;
  }

  getDeviceByindex(index: number): CccfProduct {
    return this.cccfDevices[index] ?? {};
  }

  getDevices(): CccfProduct[] {
    return [...this.cccfDevices];
  }

  clearDevices(): void {
    this.cccfDevices = [];
  }
}
