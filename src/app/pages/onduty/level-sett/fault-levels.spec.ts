import { LevelField, changeNum, emptyLevels, findProblem, toLevels, toSettings } from './fault-levels';

const stored = { level5: 2, level4: 5, level3: 9, level2: 14 };

describe('fault levels', () => {
  it('are converted to form values and back', () => {
    const levels = toLevels(stored);
    expect(levels).toEqual({ level5: 2, level4: 3, level44: 5, level3: 6, level33: 9, level2: 10, level22: 14, level1: 15 });
    expect(toSettings(levels)).toEqual(stored);
    expect(toLevels({ level5: 2 })).toEqual({ ...emptyLevels(), level5: 2, level4: 3 });
  });

  it.each<[LevelField, string, LevelField, number | '', number | '']>([
    ['level5', '0', 'level4', 0, 1],
    ['level5', '-1', 'level4', '', ''],
    ['level4', '0', 'level5', '', ''],
    ['level4', '1', 'level5', 1, 0],
    ['level44', '6.8', 'level3', 6, 7],
    ['level44', '1', 'level3', '', ''],
    ['level22', '15', 'level1', 15, 16],
    ['level1', '20', 'level22', 20, 19],
    ['level2', '', 'level33', '', ''],
  ])('setting %s to "%s" adjusts %s', (field, text, partner, own, its) => {
    const levels = toLevels(stored);
    changeNum(levels, field, text);
    expect([levels[field], levels[partner]]).toEqual([own, its]);
  });

  it.each([
    [{ level22: '', level44: 3 } as const, '请完善页面信息'],
    [{ level44: 3 }, '请填写正确数值'],
    [{ level44: 4 }, ''],
  ])('%j results in the message "%s"', (changed, trouble) =>
    expect(findProblem({ ...toLevels(stored), ...changed })).toBe(trouble),
  );
});
