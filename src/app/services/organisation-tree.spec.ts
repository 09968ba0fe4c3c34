/*
 * Checks both tree builders by reducing their results to nested ids, where a parent becomes `[id,
 * children]`.
 */
import { OrganisationRow, mapPerson, mapPersonUnshift } from './organisation-tree';

interface Row extends OrganisationRow<Row> {
  id?: number;
}

const outline = (rows: Row[] = []): unknown[] => rows.map(({ id, children }) => (children ? [id, outline(children)] : id));

describe('organisation tree', () => {
  // Parent 99 is not in the list, so row 1 is a top row. Only row 3 has `child`, so only it counts
  // as a group.
  const rows = (): Row[] => [
    { id: 1, parentId: 99 },
    { id: 2, parentId: 1 },
    { id: 3, parentId: 1, child: [] },
    { id: 4, parentId: 1 },
    { id: 5, parentId: 2 },
    { id: 6 },
  ];

  it.each([
    ['in their order', mapPerson, [[1, [[2, [5]], 3, 4]], 6]],
    ['people first, the last of them in front', mapPersonUnshift, [[1, [4, [2, [5]], 3]], 6]],
  ])('adds rows to their parents, %s', (_name, build, tree) => {
    expect(outline(build(rows()))).toEqual(tree);
  });
});
