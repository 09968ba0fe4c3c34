import { Observable, interval, map, startWith, take } from 'rxjs';

export const isPhoneNumber = (text: string): boolean => /^1[0-9]{10}$/.test(text);

/** Emits the seconds until another SMS code can be requested, from 60 down to -1. */
export const codeCountdown = (): Observable<number> =>
  interval(1000).pipe(
    map((passed) => 59 - passed),
    startWith(60),
    take(62),
  );
