import { dutyChart } from './duty-chart';

describe('The chart of duty', () => {
  it.each([
    [[0, null], [0, 0], 15],
    [[2, 1], [0, 1], 5],
    [[2, 1], [0, 0], 10],
  ])('has room for the most faults %j and the most isolations %j: up to %i', (faultList, isolateList, max) =>
    expect(dutyChart({ timeList: ['01', '02'], faultList, isolateList }).yAxis).toMatchObject({ max }),
  );

  it('tells a day, also one that nobody wrote about, and shows the latest half of a month', () => {
    const timeList = Array.from({ length: 15 }, (_, day) => `${day + 1}日`);
    const { tooltip, dataZoom } = dutyChart({ timeList, faultList: [3, null], isolateList: [1, 0] });
    const { formatter } = tooltip as { formatter: (touched: object[]) => string };
    expect(formatter([{ dataIndex: 1 }])).toBe('日期：2日<br>故障数量：暂无<br>隔离数量：0');
    expect(dataZoom).toMatchObject([
      { start: 50, end: 100 },
      { start: 50, end: 100 },
    ]);
  });
});
