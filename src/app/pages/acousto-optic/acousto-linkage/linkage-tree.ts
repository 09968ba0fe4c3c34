import { TickNode } from '@app/components/ui/tick-tree/tick-tree';
import { LinkableDevice, LinkedDevice } from '@app/services/acousto-optics.service';

/** Groups devices by the result of `nameOf`, in the order in which the names first appear. */
function groupBy(devices: readonly LinkableDevice[], nameOf: (device: LinkableDevice) => string | undefined) {
  const groups = new Map<string, LinkableDevice[]>();
  for (const device of devices) {
    const name = nameOf(device) ?? '';
    const group = groups.get(name);
    if (group) group.push(device);
    else groups.set(name, [device]);
  }
  return [...groups];
}

const nodeOf = (device: LinkableDevice): TickNode<LinkedDevice> => ({
  id: device.id,
  name: device.deviceName ?? '',
  note: device.qrNo,
  value: device,
});

/** Returns a tree of buildings, floors and devices. */
export function convert(devices: readonly LinkableDevice[]): TickNode<LinkedDevice>[] {
  return groupBy(devices, ({ buildingName }) => buildingName).map(([name, inBuilding]) => ({
    name,
    children: groupBy(inBuilding, ({ buildingFloorName }) => buildingFloorName).map(([floor, onFloor]) => ({
      name: floor,
      children: onFloor.map(nodeOf),
    })),
  }));
}

/** Returns the devices of a tree in the order in which they are shown. */
const devicesOf = (nodes: readonly TickNode<LinkedDevice>[]): LinkedDevice[] =>
  nodes.flatMap(({ children, value }) => (children ? devicesOf(children) : value?.deviceName ? [value] : []));

/** Returns the linked devices after a change of the selection. New devices come first, in reverse order. */
export function mergeTicks(
  linked: readonly LinkedDevice[],
  nodes: readonly TickNode<LinkedDevice>[],
  ticked: ReadonlyMap<number, unknown>,
): LinkedDevice[] {
  const devices = devicesOf(nodes);
  const known = new Set(linked.map(({ id }) => id));
  const unticked = new Set(devices.filter(({ id }) => !ticked.has(id)).map(({ id }) => id));
  const added = devices.filter(({ id }) => ticked.has(id) && !known.has(id)).reverse();
  return [...added, ...linked.filter(({ id }) => !unticked.has(id))];
}
