import { Observable, Subscription } from 'rxjs';
import { Missing, isMissing } from './request/readers';

/** Figures that are asked for again and again: the newest question is answered, and what an older one brings is not heard. */
export class Newest {
  private asking?: Subscription;

  /** Tells at the end whether all was answered, be it by nothing. Nobody misses what gives way to a newer question. */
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
