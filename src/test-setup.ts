import { beforeEach, vi } from 'vitest';

// The tests' document is never laid out: no size ever changes in it.
globalThis.ResizeObserver ??= class {
  readonly observe = () => undefined;
  readonly unobserve = () => undefined;
  readonly disconnect = () => undefined;
};

// Beside builds and browsers a test may take long that takes a moment alone.
vi.setConfig({ testTimeout: 30_000 });

// The tests of a run share one phone: none finds what another has left there.
beforeEach(() => localStorage.clear());
