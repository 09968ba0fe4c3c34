import { drawn } from '../../../../testing/drawn';
import { dutyChart } from './duty-chart';

describe('duty chart', () => {
  it.each([
    [[0, null], [0, 0], '15'],
    [[2, 1], [0, 1], '5'],
    [[2, 1], [0, 0], '10'],
  ])('with faults %j and isolations %j has an axis up to %s', (faultList, isolateList, end) =>
    expect(drawn(dutyChart({ timeList: ['1日', '2日'], faultList, isolateList })).texts).toContain(end),
  );

  it('shows the latest half of a month, and no bar for days without a record', () => {
    const timeList = Array.from({ length: 15 }, (_, day) => `${day + 1}日`);
    const { texts, areas } = drawn(
      dutyChart({ timeList, faultList: timeList.map((_, day) => (day % 2 ? day : null)), isolateList: [] }),
    );
    expect(texts).toContain('15日');
    expect(texts).not.toContain('1日');
    expect([areas('#ff5c2a').length, areas('#10aeff').length]).toEqual([4, 0]);
  });
});
