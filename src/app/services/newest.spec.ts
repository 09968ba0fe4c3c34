import { Subject, throwError } from 'rxjs';
import { Newest } from './newest';
import { Missing } from './request/readers';

it('counts a request as successful if a newer one replaces it', async () => {
  const newest = new Newest();
  const answers = [new Subject<number | Missing>(), new Subject<number | Missing>()];
  const taken: number[] = [];
  const ends = answers.map((answer) => newest.ask(answer, (found) => taken.push(found)));
  answers[0].next(1);
  answers[1].next(2);
  answers[1].next(Missing.because('无权限'));
  answers[1].complete();
  expect(await Promise.all(ends)).toEqual([true, false]);
  expect(taken).toEqual([2]);

  const replaced = newest.ask(answers[0], () => undefined);
  answers[0].next(Missing.because('无权限'));
  void newest.ask(answers[0], () => undefined);
  expect(await replaced).toBe(true);
});

it('returns false for a request that throws', async () => {
  vi.spyOn(console, 'error').mockReturnValueOnce();
  const unreadable = throwError(() => new TypeError());
  expect(await new Newest().ask(unreadable, () => undefined)).toBe(false);
});
