/*
 * Draws the summary ring from sample reports and checks its slices by colour and its texts.
 */
import { drawn } from '../../../../testing/drawn';
import { getCharts } from './summary-chart';

/**
 * Counts the areas for faulty, normal and the grey that is expected alone when the total is 0.
 */
const slices = ({ areas }: ReturnType<typeof drawn>) => ['#fe5741', '#29ab91', '#e0e0e0'].map((color) => areas(color).length);

// In the last case the normal count is missing, so 10 - 3 = 7 is drawn, with 70%.
it.each([
  {
    of: 'many faults',
    report: [24000, 12000, 12000],
    shown: [1, 1, 0],
    texts: ['24000', '50%', '异常设备12000', '正常设备12000'],
  },
  { of: 'no fault', report: [10, 0, 10], shown: [0, 1, 0], texts: ['10', '0%', '异常设备', '100%', '正常设备10'] },
  { of: 'no device', report: [0, 0, 0], shown: [0, 0, 1], texts: ['0'] },
  { of: 'an unknown rest', report: [10, 3, undefined], shown: [1, 1, 0], texts: ['30%', '异常设备3', '70%', '正常设备7'] },
])('a summary of $of is drawn with all its numbers', ({ report, shown, texts }) => {
  const [deviceTotalNum, deviceExceptionNum, deviceNormalNum] = report;
  const ring = drawn(getCharts(1, { deviceTotalNum, deviceExceptionNum, deviceNormalNum }));
  expect(slices(ring)).toEqual(shown);
  expect(ring.texts).toEqual(expect.arrayContaining(texts));
});
