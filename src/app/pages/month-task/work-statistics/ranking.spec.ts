import { failureRate } from './ranking';

it('tells the failure rate of a system only where its devices are counted', () => {
  const systems = [{ deviceCount: 3, faultNum: 2 }, { deviceCount: 0 }, { faultNum: 2 }];
  expect(systems.map((counts) => failureRate({ deviceName: '', ...counts }))).toEqual([67, 0, undefined]);
});
