import { CheckItem } from '../../services/task';
import { CheckType, getValue } from './check-sheet';

const taskNames = ['巡查', '检查', '保养'];

/** The name of a kind of work order. */
export const getTaskName = (taskType?: number | string): string => taskNames[Number(taskType)] ?? taskNames[0];

/** Alerts read their message as HTML: texts of records go in as text. */
export function escapeHtml(text: string | number | undefined): string {
  return String(text ?? '').replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`);
}

/** The standard that an item is judged by, while the user judges it. */
export function itemTip(title: string, item: CheckItem): string {
  const name = `${title}任务项：${escapeHtml(item.checkName)}`;
  switch (item.checkType) {
    case CheckType.Judged:
      return `${name}<br />检查标准：${escapeHtml(item.checkSpecification) || '暂无'}`;
    case CheckType.Measured:
      return `${name}<br />最小值：${getValue(item.minValue)}，最大值：${getValue(item.maxValue)}，单位：${escapeHtml(item.unit)}`;
    case CheckType.Described:
      return name;
    default:
      return '';
  }
}
