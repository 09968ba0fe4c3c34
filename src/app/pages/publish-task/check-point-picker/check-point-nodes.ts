import { TickNode } from '@app/components/ui/tick-tree/tick-tree';
import { CheckPointTree, CheckPointTreeItem, CheckPointTreeRow, generateTree } from '@app/services/check-point-tree';

/** Basements come first: "B2" counts as -2, "1F" as 10 and "10F" as 100. What names no number stands at the end. */
function levelOf({ n = '' }: CheckPointTreeItem): number {
  const level = parseFloat(n.replace(/b/i, '-').replace(/f/i, '0'));
  return Number.isNaN(level) ? Infinity : level;
}

const byLevel = (one: CheckPointTreeItem, other: CheckPointTreeItem) => levelOf(one) - levelOf(other) || 0;

/** The groups under a key of the tree, each with what lies under it. */
function groups(
  { treeMap }: CheckPointTree,
  key: string,
  nameOf: (item: CheckPointTreeItem) => string,
  childrenOf: (item: CheckPointTreeItem) => TickNode[],
): TickNode[] {
  return (treeMap.get(key) ?? []).map((item) => ({ name: nameOf(item), counts: item.l === 1, children: childrenOf(item) }));
}

export interface CheckPointNodes {
  building: TickNode[];
  system: TickNode[];
}

/** Check points under their buildings and floors, and under the systems and types of their devices. */
export function nodesOf(rows: CheckPointTreeRow[]): CheckPointNodes {
  const tree = generateTree(rows);
  for (const [key, items] of tree.treeMap) if (key !== 'building' && key.startsWith('b')) items.sort(byLevel);
  const name = ({ n = '' }: CheckPointTreeItem) => n;
  const nameAndId = ({ n = '', id }: CheckPointTreeItem) => `${n}-${id}`;
  const points = (key: string, nameOf: (item: CheckPointTreeItem) => string): TickNode[] =>
    (tree.treeMap.get(key) ?? []).map((item) => ({ name: `${nameOf(item)} ${item.q ?? ''}`, id: item.id }));
  return {
    building: groups(tree, 'building', name, ({ id: b }) =>
      groups(tree, `b${b}`, name, ({ id: f }) => points(`${b}f${f}`, name)),
    ),
    system: groups(tree, 'system', nameAndId, ({ id: s }) =>
      groups(tree, `s${s}`, nameAndId, ({ id: t }) => points(`${s}t${t}`, nameAndId)),
    ),
  };
}
