/*
 * Keeps one list in memory, which each new scan result replaces as a whole.
 */
import { Injectable } from '@angular/core';
import { CccfProduct } from './scan.service';

/** Stores the products of the last scanned certification label. */
@Injectable({ providedIn: 'root' })
export class CccfService {
  private cccfDevices: CccfProduct[] = [];

  setDevices(products: CccfProduct[]): void {
    this.cccfDevices = products;
  }

  /**
   * An index outside the list gives an empty product instead of undefined, so callers can read its
   * fields.
   */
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
