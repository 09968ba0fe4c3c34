/*
 * Takes an existing site and adds a workshop building with one floor, a parent task and a child
 * work order that holds the check points. Projects, buildings and users are picked by position, so
 * they must be in the site before this runs.
 */
import { addCheckPoint, addFloor } from './places';
import type { Site } from './site';
import { addPoint, status } from './tasks';
import { ago, dateText, day } from './time';

const spots = ['装配线', '原料库', '成品库', '质检区', '包装区', '疏散楼梯间', '走道', '配电室', '消火栓箱'];
const count = 500;

/** Adds a floor with 500 check points in one work order, to test large floor plans. */
export function addWorkshop(site: Site): void {
  const { id: projectId } = site.projects.all[1];
  // Leaves the id out of the copy, so that the new building does not carry its neighbour's. The
  // spread of `own` comes later and wins over copied fields.
  const { id: _, ...neighbour } = site.buildings.where({ projectId })[0];
  const own = { buildingName: '中试厂房', acreage: 12_000, upstairsFloor: 1, undergroundFloor: 0, height: 9 };
  const building = site.buildings.add({ ...neighbour, ...own, lng: neighbour.lng + 180 });
  const floor = addFloor(site, building, '1层', 'workshop');

  const [manager, inspector, reviewer] = site.users.all.map(({ id }) => id);
  // Parent and child share these fields. The period began six days ago and ends 24 days ahead,
  // because the negative argument points to the future.
  const task = {
    projectId,
    taskName: '中试厂房月度全面巡查',
    taskType: 0,
    taskStatus: status.executing,
    periodType: 0,
    taskPeriodType: 5,
    periodStartTime: dateText(ago(6 * day)),
    periodEndTime: dateText(ago(-24 * day)),
    review: 1,
    remark: '逐点检查厂房内全部消防设施。',
    executorIds: [inspector, manager],
    reviewerIds: [reviewer, manager],
  };
  const { id: parentId } = site.tasks.add({ ...task, parentId: 0, typeTask: 0 });
  const workOrder = site.tasks.add({ ...task, parentId, typeTask: 1 });
  for (let number = 0; number < count; number++) {
    // The nine names repeat: numbers 0 and 9 both give 装配线, and the last number, 499, gives 499 %
    // 9 = 4, which is 包装区.
    const here = { name: spots[number % spots.length], devices: { 手提式干粉灭火器: 2 } };
    const point = addCheckPoint(site, building, floor, here, number);
    addPoint(site, workOrder, point.id, 6 * day, 6 * day, 0.6);
  }
}
