import { Observable, Subscription, finalize } from 'rxjs';
import { Missing, isMissing } from './request/readers';

/** Figures that are asked for again and again: the newest question is answered, and what an older one brings is not heard. */
export class Newest {
  private asking?: Subscription;

  /** Tells at the end whether all was answered, be it by nothing. */
  ask<T>(source: Observable<T | Missing | undefined>, take: (found: T) => void): Promise<boolean> {
    this.asking?.unsubscribe();
    let isAnswered = true;
    return new Promise((resolve) => {
      this.asking = source.pipe(finalize(() => resolve(isAnswered))).subscribe((found) => {
        if (isMissing(found)) isAnswered = false;
        else if (found !== undefined) take(found);
      });
    });
  }
}
