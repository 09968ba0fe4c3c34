import { beforeEach, vi } from 'vitest';

// jsdom doesn't have ResizeObserver.
globalThis.ResizeObserver ??= class {
  readonly observe = () => undefined;
  readonly unobserve = () => undefined;
  readonly disconnect = () => undefined;
};

// Tests take much longer while builds and browsers run at the same time.
vi.setConfig({ testTimeout: 30_000 });

// Test files share one `localStorage`.
beforeEach(() => localStorage.clear());
