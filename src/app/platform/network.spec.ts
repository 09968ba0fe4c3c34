/*
 * Drives the service with simulated browser events and checks that repeated states are dropped
 * while `connected` stays current.
 */
import { TestBed } from '@angular/core/testing';
import { NetworkService } from './network';

describe('NetworkService', () => {
  const tell = (online: boolean) => {
    // Must come before the event, because the service reads `navigator.onLine` when the event
    // arrives.
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(online);
    window.dispatchEvent(new Event(online ? 'online' : 'offline'));
  };

  afterEach(() => vi.restoreAllMocks());

  it('emits each change once, and is up to date without a subscriber', () => {
    const network = TestBed.inject(NetworkService);
    tell(false);
    expect(network.connected).toBe(false);
    const changes: [string, boolean][] = [];
    const restored = vi.fn();
    network.changes.subscribe((type) => changes.push([type, network.connected]));
    network.restored.subscribe(restored);
    tell(true);
    // The type is still `unknown`, so neither stream emits again.
    tell(true);
    tell(false);
    expect(changes).toEqual([
      ['unknown', true],
      ['none', false],
    ]);
    expect(restored).toHaveBeenCalledOnce();
  });
});
