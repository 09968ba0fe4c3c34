/*
 * Checks the rounding (2 of 3 gives 67), a total of zero and a missing total.
 */
import { failureRate } from './ranking';

it('calculates the failure rate only if the number of devices is known', () => {
  const systems = [{ deviceCount: 3, faultNum: 2 }, { deviceCount: 0 }, { faultNum: 2 }];
  expect(systems.map((counts) => failureRate({ deviceName: '', ...counts }))).toEqual([67, 0, undefined]);
});
