/*
 * Reads prefer the copy in memory, which holds only values that `localStorage` did not accept, so
 * a failed write is not hidden by the older stored value.
 */
import { Injectable } from '@angular/core';

/** `localStorage`, with a copy in memory for when it is blocked or full. */
@Injectable({ providedIn: 'root' })
export class LocalStorageService {
  private readonly unstored = new Map<string, string>();

  get(key: string): string | null {
    return this.unstored.get(key) ?? this.attempt(() => localStorage.getItem(key)) ?? null;
  }

  set(key: string, value: string): void {
    this.unstored.set(key, value);
    this.attempt(() => {
      localStorage.setItem(key, value);
      // Reached only if `setItem` did not throw; otherwise the copy stays.
      this.unstored.delete(key);
    });
  }

  remove(key: string): void {
    this.unstored.delete(key);
    this.attempt(() => localStorage.removeItem(key));
  }

  private attempt<T>(step: () => T): T | undefined {
    try {
      return step();
    } catch {
      return undefined;
    }
  }
}
