import { firstValueFrom, map, race, timer } from 'rxjs';

/** Minimum time between two requests in ms, because a fire causes many changes at once. */
const shortestPause = 300;

/**
 * Pause after failures in a row, in ms. It grows up to twelve seconds, and is random so that not all phones try again at the same
 * moment.
 */
export const pauseAfter = (failures: number) => Math.min(12, 2 ** (failures - 1)) * (750 + Math.random() * 250);

/**
 * Time in ms after which a request counts as failed. It is longer if the previous request took long, because a slow network may need
 * up to 20 seconds.
 */
const longestWait = (previous: number) => Math.min(20_000, Math.max(8000, 2 * previous));

/** Sends one request at a time. Sends another one afterwards if the first has failed, or if `request` was called meanwhile. */
export class PacedRequests {
  private isWanted = false;
  private failures = 0;
  private begunAt = -Infinity;
  /** Duration of the last request in ms. */
  private duration = 0;
  private next?: ReturnType<typeof setTimeout>;
  private current?: object;

  constructor(
    private readonly ready: () => Promise<void>,
    private readonly read: () => Promise<boolean>,
    private readonly done: (isRead: boolean) => void,
  ) {}

  request(pause = shortestPause): void {
    this.isWanted = true;
    if (this.current || this.next) return;
    // If the clock was set back, the pause must not get longer.
    const rest = Math.min(pause, this.begunAt + pause - Date.now());
    this.next = setTimeout(() => void this.begin(), Math.max(0, rest));
  }

  /** Ignores the result of the current request. */
  stop(): void {
    clearTimeout(this.next);
    this.next = this.current = undefined;
  }

  private async begin(): Promise<void> {
    const turn = (this.current = {});
    this.next = undefined;
    await this.ready();
    if (this.current !== turn) return;
    this.isWanted = false;
    this.begunAt = Date.now();
    const reading = this.read().catch(() => false);
    const tooLate = timer(longestWait(this.duration)).pipe(map(() => false));
    const isRead = await firstValueFrom(race(reading, tooLate));
    if (this.current !== turn) return;
    this.current = undefined;
    this.duration = Date.now() - this.begunAt;
    this.failures = isRead ? 0 : this.failures + 1;
    this.done(isRead);
    if (!isRead) this.request(this.duration + pauseAfter(this.failures));
    else if (this.isWanted) this.request();
  }
}
