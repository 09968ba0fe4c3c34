/*
 * Checks how the linkage tree is built from a flat device list and how a changed selection is
 * merged back into the linked devices. The helper `pick` runs the whole path: it converts the
 * devices, chooses the linked IDs, ticks some rows and merges the outcome. The cases compare plain
 * IDs, so a wrong order fails as well as a wrong set.
 */
import { TickTree } from '@app/components/ui/tick-tree/tick-tree';
import { LinkableDevice, LinkedDevice } from '@app/services/acousto-optics.service';
import { convert, mergeTicks } from './linkage-tree';

const device = (id: number, buildingName: string, buildingFloorName: string, deviceName = `d${id}`): LinkableDevice => ({
  ...{ id, buildingName, buildingFloorName, deviceName },
});

describe('linkage tree', () => {
  // Device 4 returns to building A, floor 1F after other places, so grouping can't rely on
  // neighbours. Device 5 has an empty name, which the merge skips.
  const devices = [
    device(1, 'A', '1F'),
    device(2, 'B', '1F'),
    device(3, 'A', '2F'),
    device(4, 'A', '1F'),
    device(5, 'B', '1F', ''),
  ];
  // Linked, but not in the tree, so no tap can remove it.
  const elsewhere: LinkedDevice = { id: 99 };

  function pick(linked: LinkedDevice[], ...taps: number[]) {
    const tree = new TickTree<LinkedDevice>(true);
    tree.show(convert(devices));
    tree.choose(linked.map(({ id }) => id));
    // A tap toggles, so an ID that is already linked gets deselected. The ID must belong to a row
    // of the tree.
    for (const id of taps) tree.tick(tree.rows().find(({ node }) => node.id === id)!.node);
    return mergeTicks(linked, tree.nodes(), tree.chosen()).map(({ id }) => id);
  }

  // The floor 1F is expected twice, because floors are grouped within their building.
  it('groups devices by building and floor, in the order of their first device', () => {
    const tree = new TickTree<LinkedDevice>(true);
    tree.show(convert(devices));
    expect(tree.rows().map(({ node }) => node.name)).toEqual(['A', '1F', 'd1', 'd4', '2F', 'd3', 'B', '1F', 'd2', '']);
  });

  // In the first case the tree order is 1, 4, 3, so the new devices 4 and 3 are reversed to 3, 4
  // and put before 1 and 99. The order of the taps plays no part.
  it.each([
    {
      does: 'adds new devices at the top, the last one first',
      linked: [devices[0], elsewhere],
      taps: [4, 3],
      result: [3, 4, 1, 99],
    },
    { does: 'removes only deselected devices', linked: [devices[0], elsewhere, devices[1]], taps: [1], result: [99, 2] },
    { does: 'does not change a device without a name', linked: [devices[4]], taps: [5], result: [5] },
  ])('$does', ({ linked, taps, result }) => expect(pick(linked, ...taps)).toEqual(result));
});
