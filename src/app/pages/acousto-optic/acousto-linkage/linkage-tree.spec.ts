import { TickTree } from '@app/components/ui/tick-tree/tick-tree';
import { LinkableDevice, LinkedDevice } from '@app/services/acousto-optics.service';
import { convert, mergeTicks } from './linkage-tree';

const device = (id: number, buildingName: string, buildingFloorName: string, deviceName = `d${id}`): LinkableDevice => ({
  ...{ id, buildingName, buildingFloorName, deviceName },
});

describe('The devices that can be linked', () => {
  const devices = [
    device(1, 'A', '1F'),
    device(2, 'B', '1F'),
    device(3, 'A', '2F'),
    device(4, 'A', '1F'),
    device(5, 'B', '1F', ''),
  ];
  const elsewhere: LinkedDevice = { id: 99 };

  function pick(linked: LinkedDevice[], ...taps: number[]) {
    const tree = new TickTree<LinkedDevice>(true);
    tree.show(convert(devices));
    tree.choose(linked.map(({ id }) => id));
    for (const id of taps) tree.tick(tree.rows().find(({ node }) => node.id === id)!.node);
    return mergeTicks(linked, tree.nodes(), tree.chosen()).map(({ id }) => id);
  }

  it('stand by building and floor, each where its first device does', () => {
    const tree = new TickTree<LinkedDevice>(true);
    tree.show(convert(devices));
    expect(tree.rows().map(({ node }) => node.name)).toEqual(['A', '1F', 'd1', 'd4', '2F', 'd3', 'B', '1F', 'd2', '']);
  });

  it.each([
    { does: 'puts new ones first, the last at the top', linked: [devices[0], elsewhere], taps: [4, 3], result: [3, 4, 1, 99] },
    { does: 'takes away only what was unticked', linked: [devices[0], elsewhere, devices[1]], taps: [1], result: [99, 2] },
    { does: 'leaves a device without a name as it was', linked: [devices[4]], taps: [5], result: [5] },
  ])('$does', ({ linked, taps, result }) => expect(pick(linked, ...taps)).toEqual(result));
});
