/*
 * Builds the Chinese texts that tell the user what a check item demands and what was entered for
 * it. The check type selects the wording, and the limits pass through `getValue`, so a stored 150
 * appears as 1.5 and a missing limit as "/".
 */
import { CheckItem } from '@app/services/task';
import { CheckType, getValue } from './check-sheet';

const taskNames = ['巡查', '检查', '保养'];

/**
 * Falls back to the first name if the type is missing or unknown: `Number(undefined)` is NaN, and
 * no array element has that index.
 */
export const getTaskName = (taskType?: number | string): string => taskNames[Number(taskType)] ?? taskNames[0];

const sheetWords = { min: '最小值', max: '最大值', unnamed: '' };
const recordWords = { min: '最小标准值', max: '最大标准值', unnamed: '暂无数据' };

const nameOf = (title: string, { checkName }: CheckItem) => `${title}任务项：${checkName ?? ''}`;

/** Returns the standard by which a check item is judged, as text for the user. */
export function itemTip(title: string, item: CheckItem, { min, max, unnamed } = sheetWords): string {
  const name = nameOf(title, item);
  switch (item.checkType) {
    case CheckType.Judged:
      return `${name}\n检查标准：${item.checkSpecification || '暂无'}`;
    case CheckType.Measured:
      return `${name}\n${min}：${getValue(item.minValue)}，${max}：${getValue(item.maxValue)}，单位：${item.unit ?? ''}`;
    case CheckType.Described:
      return item.checkName ? name : name + unnamed;
    default:
      // Counted items end up here, so callers get an empty text for them.
      return '';
  }
}

/** Like `itemTip`, with the wording for finished records. */
export const recordTip = (title: string, item: CheckItem): string => itemTip(title, item, recordWords);

export function measuredValue(title: string, item: CheckItem): string {
  const { checkValue = '' } = item;
  // Compared explicitly, because a plain truth test would also report a measured 0 as missing.
  return `${nameOf(title, item)}\n实测值：${checkValue === '' || checkValue === null ? '暂无数据' : checkValue}`;
}
