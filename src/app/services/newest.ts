import { Observable, Subscription } from 'rxjs';
import { Missing, isMissing } from './request/readers';

/** Loads the same data repeatedly. A new request cancels the previous one, so that its late response is ignored. */
export class Newest {
  private asking?: Subscription;

  /**
   * Calls `take` with the response. Resolves to false if data are missing, and to true if a newer request has replaced
   * this one.
   */
  ask<T>(source: Observable<T | Missing | undefined>, take: (found: T) => void): Promise<boolean> {
    this.asking?.unsubscribe();
    let isAnswered = true;
    return new Promise((resolve) => {
      this.asking = source.subscribe({
        next: (found) => {
          if (isMissing(found)) isAnswered = false;
          else if (found !== undefined) take(found);
        },
        error: (failure) => {
          console.error(failure);
          resolve(false);
        },
        complete: () => resolve(isAnswered),
      });
      this.asking.add(() => resolve(true));
    });
  }
}
