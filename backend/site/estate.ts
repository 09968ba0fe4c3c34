/*
 * Adds five buildings to the first project, each copied from that project's first building and
 * then filled with floors, check points and devices. The project and that building must exist
 * already. The nested add function creates the building row, and its result goes straight to the
 * function that fills it.
 */
import { addCheckPoint, addDevice, addFloor, type Building } from './places';
import type { Site } from './site';

const towers = { count: 3, floors: 33, flatsPerFloor: 13 };
const rooms = ['客厅', '厨房', '主卧', '次卧'];

/** Adds the flats, outdoor hydrants and data centre of the largest project. They have sensors, but no patrols. */
export function addEstate(site: Site): void {
  const [{ id: projectId }] = site.projects.all;
  // The ID is left out so that the copies don't carry it over; the other fields are reused unless
  // overwritten.
  const [{ id: _, ...neighbour }] = site.buildings.where({ projectId });
  const add = (buildingName: string, upstairsFloor: number, shift: number) => {
    const place = { lng: neighbour.lng + shift, lat: neighbour.lat - 160 };
    return site.buildings.add({ ...neighbour, ...place, buildingName, upstairsFloor, height: upstairsFloor * 3 });
  };
  for (let number = 1; number <= towers.count; number++) addFlats(site, add(`澜湾公寓${number}号楼`, towers.floors, number * 90));
  addHydrants(site, add('室外消防管网', 1, 0));
  addDataCentre(site, add('数据中心', 3, 450));
}

function addFlats(site: Site, building: Building): void {
  for (let level = 1; level <= towers.floors; level++) {
    const floor = addFloor(site, building, `${level}层`, 'hotel', level);
    const point = addCheckPoint(site, building, floor, { name: '公寓走道', devices: {} }, level);
    for (let flat = 1; flat <= towers.flatsPerFloor; flat++) {
      // Level 12, flat 5 gives 1205. The four detectors of each flat share the corridor's check
      // point.
      for (const room of rooms) addDevice(site, point, '智能烟感探测器', 1, `${level * 100 + flat}室${room}`);
    }
  }
}

function addHydrants(site: Site, building: Building): void {
  const floor = addFloor(site, building, '地面', 'parking');
  for (let number = 0; number < 48; number++) {
    // The grid has eight columns and six rows. Number 19 is in column 3, row 2, so it moves by 240
    // and 140. Spreading into a new object leaves the building itself unchanged.
    const around = { ...building, lng: building.lng + (number % 8) * 80, lat: building.lat + Math.floor(number / 8) * 70 };
    addCheckPoint(site, around, floor, { name: '室外消火栓', devices: { 智能消火栓: 1 } }, number);
  }
}

function addDataCentre(site: Site, building: Building): void {
  const spots: { name: string; devices: Record<string, number> }[] = [
    { name: '主机房', devices: { 极早期空气采样探测器: 1, 火眼摄像机: 1 } },
    { name: '配电室', devices: { 电气火灾监控探测器: 1, 极早期空气采样探测器: 1 } },
    { name: '电池间', devices: { 极早期空气采样探测器: 1, 声光报警器: 1, 水浸传感器: 1 } },
  ];
  for (const floorName of ['1层', '2层', '3层']) {
    const floor = addFloor(site, building, floorName, 'machines');
    // Nine points cycle through the three spots, three of each per floor.
    for (let number = 0; number < 9; number++) addCheckPoint(site, building, floor, spots[number % 3], number);
  }
}
