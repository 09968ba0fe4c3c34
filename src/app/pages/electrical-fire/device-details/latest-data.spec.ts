/*
 * Checks the texts and tones derived from a monitor's readings.
 */
import { ElectricalFireDevice } from '@app/services/electrical-fire.service';
import { latestData } from './latest-data';

it('compares readings with their limits as numbers, and shows no value without a reading', () => {
  // Compared as texts, '100' would be below '80' and '9' above it, which would swap their tones.
  const texts = { tempValue1: '80', tempValue2: '100', tempValue3: '9', currentValue1: '63.1' };
  const limits = { tempAlarmValue1: '80', tempAlarmValue2: '80', tempAlarmValue3: '80', tempAlarmValue4: '80' };
  const device = { ...texts, ...limits, currentAlarmValue1: '63', leakageCurrValue: 0 } as unknown as ElectricalFireDevice;
  const [leakage, temperatures, currents] = latestData(device).map(({ readings }) => readings);
  expect(leakage).toEqual([{ text: '漏电值:0mA' }]);
  expect(temperatures).toEqual([
    { text: '温度1:80℃', tone: 'normal' },
    { text: '温度2:100℃', tone: 'fault' },
    { text: '温度3:9℃', tone: 'normal' },
    { text: '温度4:' },
  ]);
  // 63.1 is above 63, while phases 2 and 3 have neither reading nor limit and so no tone.
  expect(currents.map(({ tone }) => tone)).toEqual(['fault', undefined, undefined]);
});
