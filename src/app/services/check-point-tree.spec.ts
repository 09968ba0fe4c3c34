/*
 * Tests `generateTree` with a few small rows, comparing the lists, the counts and the devices of
 * each check point. The cases cover repeated check points, equal ids on both sides and rows that
 * belong to one side only.
 */
import { CheckPointTreeRow, generateTree } from './check-point-tree';

/**
 * Derives the name and QR number from the id, so that check point 1 is always P1 with Q1.
 */
const row = (c: number, place: Partial<CheckPointTreeRow>): CheckPointTreeRow => ({ c, pn: `P${c}`, q: `Q${c}`, ...place });

describe('generateTree', () => {
  it('lists a check point once by location, and once per device by system', () => {
    const { treeMap, countObj, sysDeviceMap } = generateTree([
      row(1, { b: 5, bn: 'B', f: 3, fn: 'F', s: 5, sn: 'S', t: 7, tn: 'T' }),
      row(1, { b: 5, bn: 'B', f: 3, fn: 'F', s: 5, sn: 'S', t: 8, tn: 'U' }),
    ]);
    const onFloor = { n: 'P1', id: 1, q: 'Q1', l: 3, p: 3, pp: 5 };
    const ofType = (p: number) => ({ n: 'P1', id: 1, q: 'Q1', l: 3, p, pp: 5 });
    expect(Object.fromEntries(treeMap)).toEqual({
      building: [{ n: 'B', id: 5, l: 1, count: 0 }],
      b5: [{ n: 'F', id: 3, l: 2, p: 5 }],
      '5f3': [onFloor],
      system: [{ n: 'S', id: 5, l: 1, count: 0 }],
      s5: [
        { n: 'T', id: 7, l: 2, p: 5 },
        { n: 'U', id: 8, l: 2, p: 5 },
      ],
      '5t7': [ofType(7)],
      '5t8': [ofType(8)],
    });
    // Building 5 and system 5 have separate counts.
    expect(countObj).toEqual({ building: { 5: 1, '5f3': 2 }, system: { 5: 2, '5t7': 1, '5t8': 1 } });
    // These items also carry the floor and building, which the items in `treeMap` lack.
    expect(sysDeviceMap.get(1)).toEqual([7, 8].map((type) => ({ ...ofType(type), f: 3, b: 5 })));
  });

  it('lists a floor whose first check point is already on another floor', () => {
    // Floor 2 starts with check point 1, which floor 1 already lists. The floor must still appear,
    // with only check point 2 below it.
    const { treeMap, countObj } = generateTree([row(1, { b: 1, f: 1 }), row(1, { b: 1, f: 2 }), row(2, { b: 1, f: 2 })]);
    expect(treeMap.get('1f2')?.map(({ id }) => id)).toEqual([2]);
    // A building counts each check point once, but a floor counts rows: '1f2' has 2, although its
    // list has one item.
    expect(countObj.building).toEqual({ 1: 2, '1f1': 1, '1f2': 2 });
  });

  it('leaves rows without a building or a system out of that side', () => {
    expect([...generateTree([row(1, { b: 1, f: 1 })]).treeMap.keys()]).toEqual(['building', 'b1', '1f1']);
    expect([...generateTree([row(1, { s: 1, t: 1 })]).treeMap.keys()]).toEqual(['system', 's1', '1t1']);
    expect(generateTree([]).treeMap.size).toBe(0);
  });
});
