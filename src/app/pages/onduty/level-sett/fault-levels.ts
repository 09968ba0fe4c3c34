import { FaultLevelSettings } from '@app/services/duty-record';
import { numberOf } from '@app/services/utilities';

/**
 * The input fields between two ratings: `upper` is the end of the better one, `lower` the start of the next. Empty fields are ''.
 */
const boundaries = [
  { upper: 'level5', lower: 'level4', stored: 'level5' },
  { upper: 'level44', lower: 'level3', stored: 'level4' },
  { upper: 'level33', lower: 'level2', stored: 'level3' },
  { upper: 'level22', lower: 'level1', stored: 'level2' },
] as const;

type Boundary = (typeof boundaries)[number];
export type LevelField = Boundary['upper' | 'lower'];
export type LevelLists = Record<LevelField, number | ''>;

/** The minimum value of a field, 2 by default. */
const lowest: Partial<Record<LevelField, number>> = { level5: 0, level4: 1 };

export const emptyLevels = (): LevelLists => ({
  level5: '',
  level4: '',
  level44: '',
  level3: '',
  level33: '',
  level2: '',
  level22: '',
  level1: '',
});

export function toLevels(settings: Partial<FaultLevelSettings>): LevelLists {
  const levels = emptyLevels();
  for (const { upper, lower, stored } of boundaries) {
    const end = numberOf(settings[stored]);
    if (end === undefined) continue;
    levels[upper] = end;
    levels[lower] = end + 1;
  }
  return levels;
}

/** Sets a limit, and adjusts the field on the other side of the boundary. An invalid number clears both. */
export function changeNum(levels: LevelLists, field: LevelField, text: string): void {
  const { upper, lower } = boundaries.find((boundary) => boundary.upper === field || boundary.lower === field)!;
  const value = text.trim() ? Number(text) : NaN;
  const isLimit = value > (lowest[field] ?? 2) - 1;
  const whole = Math.trunc(value) || 0;
  levels[upper] = isLimit ? whole - (field === lower ? 1 : 0) : '';
  levels[lower] = isLimit ? whole + (field === upper ? 1 : 0) : '';
}

/** Returns a message if the limits can't be saved, or ''. */
export function findProblem(levels: LevelLists): string {
  if (boundaries.some(({ upper }) => levels[upper] === '')) return '请完善页面信息';
  const bands = [
    ['level4', 'level44'],
    ['level3', 'level33'],
    ['level2', 'level22'],
  ] as const;
  return bands.every(([from, to]) => levels[to] > levels[from]) ? '' : '请填写正确数值';
}

/** Converts limits that `findProblem` accepts. */
export const toSettings = ({ level5, level44, level33, level22 }: LevelLists): FaultLevelSettings => ({
  level5: Number(level5),
  level4: Number(level44),
  level3: Number(level33),
  level2: Number(level22),
});
