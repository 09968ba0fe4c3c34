import { computed, linkedSignal, signal } from '@angular/core';

/** A choice, or a group of choices and of further groups. */
export interface TickNode<T = unknown> {
  name: string;
  /** Behind the name, smaller. */
  note?: string;
  /** What the choice goes by. It may stand in several groups, and is ticked in all of them. */
  id?: number;
  /** What choosing it gives. */
  value?: T;
  children?: TickNode<T>[];
  /** A picture in place of the tick: the group cannot be chosen as a whole. */
  icon?: string;
  /** Tells how many of its choices are ticked. */
  counts?: boolean;
}

interface Tally {
  ticked: number;
  total: number;
  /** A group keeps its own tick while only some of its choices are ticked: the next tap turns it over. */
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

/** What holds the words, with the groups that it stands in; a group that holds them itself stays whole. */
export function narrow<T>(nodes: Nodes<T>, words: string): TickNode<T>[] {
  const wanted = words.trim().toLowerCase();
  return nodes.flatMap((node) => {
    if (node.name.toLowerCase().includes(wanted)) return [node];
    const children = node.children && narrow(node.children, words);
    return children?.length ? [{ ...node, children }] : [];
  });
}

/** The choices that do not stand among others already, with their groups. */
export function without<T>(nodes: Nodes<T>, others: Nodes<T>): TickNode<T>[] {
  const ids = new Set(others.flatMap(choicesOf).map(({ id }) => id));
  const remain = (node: TickNode<T>): TickNode<T>[] => {
    if (!node.children) return ids.has(node.id) ? [] : [node];
    const children = node.children.flatMap(remain);
    return children.length ? [{ ...node, children }] : [];
  };
  return nodes.flatMap(remain);
}

/**
 * Choices in groups that fold. What is chosen is kept apart from what is shown, so that neither a search nor a folded group
 * loses it; two trees that show the same choices in other groups can share it.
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
  /** All choices, each time that they stand in the tree. */
  readonly total = computed(() => this.nodes().reduce((total, node) => total + this.tallies().get(node)!.total, 0));

  /** A tree that starts folded shows its top rows alone again when one of them is folded. */
  constructor(
    private readonly startsOpen = false,
    readonly chosen = signal<ReadonlyMap<number, T>>(new Map()),
  ) {}

  show(nodes: Nodes<T>, isOpen = this.startsOpen): void {
    this.nodes.set(nodes);
    this.open.set(new Set(isOpen ? groupsOf(nodes) : []));
  }

  /** Below those that are shown, which stay as they are. */
  add(nodes: Nodes<T>): void {
    this.nodes.update((shown) => [...shown, ...nodes]);
    this.open.update((open) => new Set([...open, ...groupsOf(nodes)]));
  }

  /** Chooses these and no others; what is not in the tree falls away. */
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
