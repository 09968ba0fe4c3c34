/*
 * Checks how a tap on a node spreads down to everybody below it and up to the units above. The
 * helper `build` makes a small organisation and returns functions to tap nodes by id and read the
 * result.
 */
import { PersonNode, PersonTree } from './person-tree';

const node = (id: number, parentId: number, orgType: number): PersonNode => ({ id, parentId, orgType, orgName: `${id}` });

/** A company (1) with two departments: 10 with the people 11 to 13, and 20 with the people 21 and 13 again. */
function build(...chosen: number[]) {
  const rows = [
    node(1, 0, 1),
    node(10, 1, 2),
    node(20, 1, 2),
    ...[11, 12, 13].map((id) => node(id, 10, 3)),
    ...[21, 13].map((id) => node(id, 20, 3)),
  ];
  // The tree writes its marks into these same row objects, so `marks` can read them from `rows`.
  const tree = new PersonTree(rows, chosen);
  return {
    tree,
    // Finds the first row with the id, so 13 means the node in department 10.
    tap: (id: number) => tree.checkDepartment(rows.find((row) => row.id === id)!),
    selected: () => tree.selected.map(({ id }) => id).sort(),
    marks: (...ids: number[]) =>
      ids.map((id) => {
        const { deleted, halfSelect } = rows.find((row) => row.id === id)!;
        return halfSelect ? `half ${!!deleted}` : !!deleted;
      }),
  };
}

describe('PersonTree', () => {
  it('ticks everybody below a unit, and the units above once all below them are ticked', () => {
    const { tap, selected, marks } = build();
    tap(12);
    expect(marks(10, 1)).toEqual(['half false', false]);
    tap(10);
    expect(selected()).toEqual([11, 12, 13]);
    expect(marks(10, 20, 1)).toEqual([true, false, 'half false']);
    tap(20);
    expect(marks(20, 1)).toEqual([true, true]);
  });

  it('keeps the tick of a unit until all below it are unticked; a tap on it then clears or fills it whole', () => {
    const { tap, selected, marks } = build();
    tap(10);
    tap(11);
    // Two of three are still ticked, so the unit is half-ticked but keeps its own tick. That is
    // why the next tap clears it instead of filling it.
    expect(marks(10)).toEqual(['half true']);
    tap(10);
    expect([selected(), marks(10)]).toEqual([[], [false]]);
    tap(10);
    for (const id of [11, 12, 13]) tap(id);
    expect(marks(10, 1)).toEqual([false, false]);
  });

  it('reaches people in a half-ticked department from the unit above it', () => {
    const { tap, selected } = build();
    tap(10);
    tap(11);
    tap(1);
    expect(selected()).toEqual([11, 12, 13, 21]);
  });

  it('shows the people chosen before, each counted once wherever they belong', () => {
    const { tree, selected, marks, tap } = build(13, 21);
    expect(tree.selected.map(({ id }) => id)).toEqual([13, 21]);
    // The length is 5 because person 13 counts once per department.
    expect([tree.listLength, marks(10, 20, 13)]).toEqual([5, [false, false, true]]);
    tap(13);
    // Only the node below 10 was unticked; the one below 20 keeps person 13 selected.
    expect(selected()).toEqual([13, 21]);
  });
});
