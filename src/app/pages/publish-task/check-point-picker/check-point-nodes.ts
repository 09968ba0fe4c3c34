import { TickNode } from '@app/components/ui/tick-tree/tick-tree';
import { CheckPointTreeRow } from '@app/services/check-point-tree';

export type TreeType = 'building' | 'system';

/** What a tree groups by: the fields of the upper group's id and name, and those of the lower one's. */
const groupings = { building: ['b', 'bn', 'f', 'fn'], system: ['s', 'sn', 't', 'tn'] } as const;

type Group = TickNode & { children: TickNode[] };

/** Basements come first: "B2" counts as -2, "1F" as 10 and "10F" as 100. What names no number stands at the end. */
function levelOf({ name }: TickNode): number {
  const level = parseFloat(name.replace(/b/i, '-').replace(/f/i, '0'));
  return Number.isNaN(level) ? Infinity : level;
}

/**
 * Check points under their buildings and floors, or under the systems and types of their devices. A site has thousands of rows,
 * and the user waits: so it is one pass, and only for the tree that he looks at.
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

/** The choices whose names hold the words, given in lower case, in the groups that they stand in. */
export function findChoices(nodes: readonly TickNode[], words: string): TickNode[] {
  // Most searches are for numbers, and thousands of names take long to turn into lower case.
  const hasLetters = words !== words.toUpperCase();
  return nodes.flatMap((node) => {
    if (!node.children) return (hasLetters ? node.name.toLowerCase() : node.name).includes(words) ? [node] : [];
    const children = findChoices(node.children, words);
    return children.length ? [{ ...node, children }] : [];
  });
}
