/*
 * Tests the selection logic of `TickTree` without rendering a component. `build` shows some nodes
 * and returns helpers that address rows by name, and each test taps or folds rows and then
 * compares the selected ids, the visible names or the state of the checkboxes. The order of the
 * taps matters, because a partly selected group remembers its earlier state.
 */
import { TickNode, TickTree, filterNodes } from './tick-tree';

const choice = (id: number): TickNode<string> => ({ name: `p${id}`, id, value: `value ${id}` });
const group = (name: string, ...children: TickNode<string>[]): TickNode<string> => ({ name, children });

/** A company with two departments; person 13 belongs to both. */
const company = () => [group('company', group('a', choice(11), choice(12), choice(13)), group('b', choice(21), choice(13)))];

function build(nodes: TickNode<string>[] = company(), startsOpen = true) {
  const tree = new TickTree<string>(startsOpen);
  tree.show(nodes);
  // Searches the current rows on each call, so it only finds nodes in open groups. For `p13` it
  // returns the first match, the one in group a.
  const row = (name: string) => tree.rows().find(({ node }) => node.name === name)!;
  return {
    tree,
    tap: (name: string) => tree.tick(row(name).node),
    fold: (name: string) => tree.fold(row(name).node),
    chosen: () => [...tree.chosen().keys()],
    names: () => tree.rows().map(({ node }) => node.name),
    marks: (...names: string[]) =>
      names.map(row).map(({ ticked, total, isTicked }) => (ticked && ticked < total ? `half ${isTicked}` : isTicked)),
  };
}

describe('TickTree', () => {
  it('selects all nodes of a group, and the same value in all groups', () => {
    const { tap, chosen, marks } = build();
    tap('p12');
    expect(marks('a', 'company')).toEqual(['half false', 'half false']);
    tap('a');
    // 12 comes first because setting an existing key of a Map keeps its position.
    expect(chosen()).toEqual([12, 11, 13]);
    expect(marks('a', 'b', 'company')).toEqual([true, 'half false', 'half false']);
    tap('p21');
    expect(marks('b', 'company')).toEqual([true, true]);
  });

  it('keeps a group ticked until all of its nodes are deselected', () => {
    const { tap, chosen, marks } = build();
    tap('a');
    tap('p11');
    // Two of three nodes are left, so the group keeps its earlier tick, and the next tap clears it
    // instead of filling it.
    expect(marks('a')).toEqual(['half true']);
    tap('a');
    expect([chosen(), marks('a')]).toEqual([[], [false]]);
    tap('p11');
    tap('a');
    expect(chosen()).toEqual([11, 12, 13]);
  });

  it('keeps the selection of hidden nodes', () => {
    const { tree, tap, fold, chosen, names } = build(company()[0].children, false);
    expect(names()).toEqual(['a', 'b']);
    tap('b');
    fold('a');
    fold('b');
    // Folding b again also closes a, as both are top-level groups and `startsOpen` is false.
    fold('b');
    expect(names()).toEqual(['a', 'b']);
    tree.show(filterNodes(tree.nodes(), ' P1'), true);
    expect(names()).toEqual(['a', 'p11', 'p12', 'p13', 'b', 'p13']);
    // The filtered b contains only `p13`, which is selected, so it counts as fully ticked and the
    // tap removes 13. The hidden 21 stays.
    tap('b');
    tap('p12');
    expect(chosen()).toEqual([21, 12]);
    tree.show(company());
    expect(chosen()).toEqual([21, 12]);
  });

  it('selects the initial values that still exist, and can tick an empty group', () => {
    const { tree, chosen, tap, marks } = build([...company(), group('empty')]);
    tree.choose([21, 99, 13]);
    tap('empty');
    expect([[...tree.chosen().values()], marks('empty', 'b')]).toEqual([
      ['value 21', 'value 13'],
      [true, true],
    ]);
    tap('p21');
    expect([chosen(), marks('empty')]).toEqual([[13], [true]]);
  });

  it('shares its selection with a tree that has other groups', () => {
    const { tree, tap } = build();
    const other = new TickTree(true, tree.chosen);
    other.show([{ ...group('system', choice(13), choice(13), choice(12)), counts: true }]);
    tap('p13');
    expect(other.rows()[0]).toMatchObject({ ticked: 2, total: 3 });
  });
});
