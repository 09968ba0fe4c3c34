/*
 * Checks what both stores do when the browser refuses to write: `LocalStorageService` falls back
 * to memory, whereas `KeyValueStore` passes the error on. Failures are simulated by replacing
 * `setItem`, the `localStorage` getter or the private `open`.
 */
import { TestBed } from '@angular/core/testing';
import { KeyValueStore } from './key-value-store';
import { LocalStorageService } from './local-storage';

describe('LocalStorageService', () => {
  const storage = () => TestBed.inject(LocalStorageService);

  afterEach(() => vi.restoreAllMocks());

  it('keeps the newest value in memory when storage is full', () => {
    storage().set('theme', 'old');
    const full = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
      throw new DOMException('full', 'QuotaExceededError');
    });
    storage().set('theme', 'new');
    expect(storage().get('theme')).toBe('new');
    full.mockRestore();
    // Once writing works again, the next value replaces `old` in `localStorage`, and the copy in
    // memory is dropped.
    storage().set('theme', '');
    expect([storage().get('theme'), localStorage.getItem('theme')]).toEqual(['', '']);
    storage().remove('theme');
    expect(storage().get('theme')).toBeNull();
  });

  it('keeps values in memory when storage is blocked', () => {
    // Here even reading the property throws, so the service may touch `localStorage` only inside
    // `attempt`.
    vi.spyOn(globalThis, 'localStorage', 'get').mockImplementation(() => {
      throw new DOMException('blocked', 'SecurityError');
    });
    expect(storage().get('agree')).toBeNull();
    storage().set('agree', 'true');
    expect(storage().get('agree')).toBe('true');
    storage().remove('agree');
    expect(storage().get('agree')).toBeNull();
  });
});

describe('KeyValueStore', () => {
  it('rejects when storage is full at the end of the transaction', async () => {
    const store = TestBed.inject(KeyValueStore);
    const full = new DOMException('full', 'QuotaExceededError');
    const values = { put: () => Promise.resolve() };
    // `put` succeeds but `done` rejects, so `write` must wait for both before it resolves.
    const transaction = () => ({ store: values, commit: () => undefined, done: Promise.reject(full) });
    Object.assign(store, { open: () => Promise.resolve({ transaction }) });
    await expect(store.set('tasks', [])).rejects.toBe(full);
  });
});
