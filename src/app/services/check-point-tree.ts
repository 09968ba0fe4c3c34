/** A check point with one of its devices. The backend uses short field names to save data. */
export interface CheckPointTreeRow {
  /** Building id and name. */
  b?: number;
  bn?: string;
  /** Floor id and name. */
  f?: number;
  fn?: string;
  /** Check point: id, name, QR number. */
  c: number;
  pn: string;
  q: string;
  /** Id and name of the fire-fighting system. */
  s?: number;
  sn?: string;
  /** Id and name of the device type. */
  t?: number;
  tn?: string;
}

export interface CheckPointTreeItem {
  n?: string;
  id?: number;
  /** Level in the tree. */
  l: 1 | 2 | 3;
  /** Ids of the parent and grandparent. */
  p?: number;
  pp?: number;
  q?: string;
  /** Number of selected check points. */
  count?: number;
  /** Ids of the floor and building, in the tree of systems. */
  f?: number;
  b?: number;
}

export interface CheckPointTree {
  treeMap: Map<string, CheckPointTreeItem[]>;
  /** Separate counts, because a building and a system may have the same id. */
  countObj: { building: Record<string, number>; system: Record<string, number> };
  sysDeviceMap: Map<number, CheckPointTreeItem[]>;
}

/** Sorts check points into two trees: by building and floor, and by system and device type. */
export function generateTree(rows: CheckPointTreeRow[]): CheckPointTree {
  const treeMap: CheckPointTree['treeMap'] = new Map();
  const countObj: CheckPointTree['countObj'] = { building: {}, system: {} };
  const sysDeviceMap: CheckPointTree['sysDeviceMap'] = new Map();
  const placed = new Set<number>();

  const raise = (counts: Record<string, number>, key: string | number) => (counts[key] = (counts[key] ?? 0) + 1);
  const append = <K>(lists: Map<K, CheckPointTreeItem[]>, key: K, item: CheckPointTreeItem) => {
    const list = lists.get(key);
    if (list) list.push(item);
    else lists.set(key, [item]);
  };

  for (const { b, bn, f, fn, c, pn, q, s, sn, t, tn } of rows) {
    if (b) {
      const floorKey = `${b}f${f}`;
      if (!(b in countObj.building)) {
        countObj.building[b] = 0;
        append(treeMap, 'building', { n: bn, id: b, l: 1, count: 0 });
      }
      if (!(floorKey in countObj.building)) {
        append(treeMap, `b${b}`, { n: fn, id: f, l: 2, p: b });
        treeMap.set(floorKey, []);
      }
      if (!placed.has(c)) {
        placed.add(c);
        raise(countObj.building, b);
        append(treeMap, floorKey, { n: pn, id: c, q, l: 3, p: f, pp: b });
      }
      raise(countObj.building, floorKey);
    }
    if (s) {
      const typeKey = `${s}t${t}`;
      if (!(s in countObj.system)) append(treeMap, 'system', { n: sn, id: s, l: 1, count: 0 });
      if (!(typeKey in countObj.system)) append(treeMap, `s${s}`, { n: tn, id: t, l: 2, p: s });
      append(sysDeviceMap, c, { n: pn, id: c, q, l: 3, p: t, pp: s, f, b });
      append(treeMap, typeKey, { n: pn, id: c, q, l: 3, p: t, pp: s });
      raise(countObj.system, s);
      raise(countObj.system, typeKey);
    }
  }
  return { treeMap, countObj, sysDeviceMap };
}
