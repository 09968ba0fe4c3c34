import { computed, linkedSignal, signal } from '@angular/core';

/** A checkbox, or a group of checkboxes with optional subgroups. */
export interface TickNode<T = unknown> {
  name: string;
  /** Small text after the name. */
  note?: string;
  /** Id of the value. Nodes with the same id in several groups are always selected together. */
  id?: number;
  /** Value that is returned if the node is selected. */
  value?: T;
  children?: TickNode<T>[];
  /** URL of an icon that replaces the checkbox of a group, so that the group can't be selected as a whole. */
  icon?: string;
  /** Whether to show how many nodes of the group are selected. */
  counts?: boolean;
}

interface Tally {
  ticked: number;
  total: number;
  /** Whether the checkbox is ticked. While only a part of a group is selected, the group keeps its previous state. */
  isTicked: boolean;
}

export interface TickRow<T> extends Tally {
  node: TickNode<T>;
  level: number;
  isOpen: boolean;
}

type Nodes<T> = readonly TickNode<T>[];

const choicesOf = <T>(node: TickNode<T>): TickNode<T>[] =>
  node.children ? node.children.flatMap(choicesOf) : node.id === undefined ? [] : [node];

const groupsOf = <T>(nodes: Nodes<T>): TickNode<T>[] =>
  nodes.flatMap((node) => (node.children ? [node, ...groupsOf(node.children)] : []));

/** Filters the tree by name. Groups whose name matches keep all their children. */
export function filterNodes<T>(nodes: Nodes<T>, text: string): TickNode<T>[] {
  const wanted = text.trim().toLowerCase();
  return nodes.flatMap((node) => {
    if (node.name.toLowerCase().includes(wanted)) return [node];
    const children = node.children && filterNodes(node.children, text);
    return children?.length ? [{ ...node, children }] : [];
  });
}

/** Removes nodes whose id also occurs in `others`, and groups that become empty. */
export function excludeNodes<T>(nodes: Nodes<T>, others: Nodes<T>): TickNode<T>[] {
  const ids = new Set(others.flatMap(choicesOf).map(({ id }) => id));
  const remain = (node: TickNode<T>): TickNode<T>[] => {
    if (!node.children) return ids.has(node.id) ? [] : [node];
    const children = node.children.flatMap(remain);
    return children.length ? [{ ...node, children }] : [];
  };
  return nodes.flatMap(remain);
}

/**
 * State of a tree of checkboxes. The selection is stored separately from the visible nodes, so that searching and folding don't
 * change it. Two trees can share a selection.
 */
export class TickTree<T = unknown> {
  readonly nodes = signal<Nodes<T>>([]);
  private readonly open = signal<ReadonlySet<TickNode<T>>>(new Set());
  private readonly tallies = linkedSignal<{ nodes: Nodes<T>; chosen: ReadonlyMap<number, T> }, Map<TickNode<T>, Tally>>({
    source: () => ({ nodes: this.nodes(), chosen: this.chosen() }),
    computation: ({ nodes, chosen }, previous) => {
      const tallies = new Map<TickNode<T>, Tally>();
      const count = (node: TickNode<T>): Tally => {
        const tally = node.children
          ? sum(node.children.map(count), previous?.value.get(node)?.isTicked)
          : single(node.id !== undefined, chosen.has(node.id!), previous?.value.get(node)?.isTicked);
        tallies.set(node, tally);
        return tally;
      };
      nodes.forEach(count);
      return tallies;
    },
  });
  readonly rows = computed(() => this.unfold(this.nodes(), 0));
  /** Number of checkboxes. Values in several groups are counted several times. */
  readonly total = computed(() => this.nodes().reduce((total, node) => total + this.tallies().get(node)!.total, 0));

  /** If `startsOpen` is false, folding a top-level group folds all others, too. */
  constructor(
    private readonly startsOpen = false,
    readonly chosen = signal<ReadonlyMap<number, T>>(new Map()),
  ) {}

  show(nodes: Nodes<T>, isOpen = this.startsOpen): void {
    this.nodes.set(nodes);
    this.open.set(new Set(isOpen ? groupsOf(nodes) : []));
  }

  /** Adds nodes below the visible ones. */
  add(nodes: Nodes<T>): void {
    this.nodes.update((shown) => [...shown, ...nodes]);
    this.open.update((open) => new Set([...open, ...groupsOf(nodes)]));
  }

  /** Replaces the selection. Ignores ids that are not in the tree. */
  choose(ids: readonly number[]): void {
    const values = new Map(
      this.nodes()
        .flatMap(choicesOf)
        .map(({ id, value }) => [id!, value as T]),
    );
    this.chosen.set(new Map(ids.filter((id) => values.has(id)).map((id) => [id, values.get(id)!])));
  }

  tick(node: TickNode<T>): void {
    const tally = this.tallies().get(node)!;
    const isTicked = !tally.isTicked;
    if (!tally.total) return this.tallies.update((tallies) => new Map(tallies).set(node, { ...tally, isTicked }));
    const chosen = new Map(this.chosen());
    for (const { id, value } of choicesOf(node)) {
      if (isTicked) chosen.set(id!, value as T);
      else chosen.delete(id!);
    }
    this.chosen.set(chosen);
  }

  fold(node: TickNode<T>): void {
    const open = new Set(this.open());
    if (!open.delete(node)) open.add(node);
    else if (!this.startsOpen && this.nodes().includes(node)) open.clear();
    this.open.set(open);
  }

  private unfold(nodes: Nodes<T>, level: number): TickRow<T>[] {
    return nodes.flatMap((node) => {
      const isOpen = this.open().has(node);
      const row = { node, level, isOpen, ...this.tallies().get(node)! };
      return isOpen ? [row, ...this.unfold(node.children!, level + 1)] : [row];
    });
  }
}

const single = (isChoice: boolean, isChosen: boolean, wasTicked = false): Tally =>
  isChoice ? { ticked: Number(isChosen), total: 1, isTicked: isChosen } : { ticked: 0, total: 0, isTicked: wasTicked };

function sum(parts: Tally[], wasTicked = false): Tally {
  let ticked = 0;
  let total = 0;
  for (const part of parts) {
    ticked += part.ticked;
    total += part.total;
  }
  const isSettled = total > 0 && (ticked === 0 || ticked === total);
  return { ticked, total, isTicked: isSettled ? ticked > 0 : wasTicked };
}
