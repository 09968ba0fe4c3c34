import { TickNode } from '@app/components/ui/tick-tree/tick-tree';
import { CheckPointTreeRow } from '@app/services/check-point-tree';

export type TreeType = 'building' | 'system';

/** Fields for the id and name of the upper groups, and for the id and name of the lower groups. */
const groupings = { building: ['b', 'bn', 'f', 'fn'], system: ['s', 'sn', 't', 'tn'] } as const;

type Group = TickNode & { children: TickNode[] };

/** Returns the sort order of a floor: -2 for "B2", 10 for "1F", 100 for "10F". Names without a number come last. */
function levelOf({ name }: TickNode): number {
  const level = parseFloat(name.replace(/b/i, '-').replace(/f/i, '0'));
  return Number.isNaN(level) ? Infinity : level;
}

/**
 * Returns a tree of the check points, either by building and floor, or by device system and type. There may be thousands of rows,
 * so each tree is built in a single pass, and only when it is shown.
 */
export function nodesOf(rows: CheckPointTreeRow[], type: TreeType): TickNode[] {
  const isPlace = type === 'building';
  const [idField, nameField, partField, partNameField] = groupings[type];
  const groups = new Map<number, { name: string; parts: Map<number, Group> }>();
  const placed = new Set<number>();
  const nameOf = (name = '', id = 0) => (isPlace ? name : `${name}-${id}`);
  for (const row of rows) {
    const id = row[idField];
    const partId = row[partField] ?? 0;
    if (!id || (isPlace && placed.has(row.c))) continue;
    placed.add(row.c);
    let group = groups.get(id);
    if (!group) groups.set(id, (group = { name: nameOf(row[nameField], id), parts: new Map() }));
    let part = group.parts.get(partId);
    if (!part) group.parts.set(partId, (part = { name: nameOf(row[partNameField], partId), children: [] }));
    part.children.push({ name: `${nameOf(row.pn, row.c)} ${row.q ?? ''}`, id: row.c });
  }
  return [...groups.values()].map(({ name, parts }) => {
    const children = [...parts.values()];
    if (isPlace) children.sort((one, other) => levelOf(one) - levelOf(other) || 0);
    return { name, counts: true, children };
  });
}

/** Returns the nodes whose names contain `words`, together with their groups. `words` must be in lower case. */
export function findChoices(nodes: readonly TickNode[], words: string): TickNode[] {
  // Changing thousands of names to lower case is slow, and most searches are for numbers.
  const hasLetters = words !== words.toUpperCase();
  return nodes.flatMap((node) => {
    if (!node.children) return (hasLetters ? node.name.toLowerCase() : node.name).includes(words) ? [node] : [];
    const children = findChoices(node.children, words);
    return children.length ? [{ ...node, children }] : [];
  });
}
