/*
 * Supplies the floor plan view of a work order: its buildings, its floors with counts, and the
 * position and state of its check points on one floor. A work order's task points are first joined
 * with the check points they refer to, and the routes group or describe these pairs. Positions
 * aren't stored but computed from the floor's layout and the names of its check points. The last
 * route returns the plan that was saved as the user's latest choice.
 */
import type { Call, Routes } from '../routes';
import { layoutOf, placeOn, type Spot } from '../site/floor-layout';
import type { CheckPoint, Floor } from '../site/places';
import type { Site } from '../site/site';
import type { TaskPoint } from '../site/tasks';

/**
 * Joins the result within one work order with the check point itself, which other work orders can
 * share.
 */
interface Placed {
  taskPoint: TaskPoint;
  point: CheckPoint;
}

/** Check points of a work order, optionally only those of one building or floor. */
function pointsOf(site: Site, taskId: number, place: { buildingId?: number; buildingFloorId?: number } = {}): Placed[] {
  // A task point is dropped if its check point no longer exists or lies outside `place`, so
  // callers can count the pairs directly.
  return site.taskPoints.where({ taskId }).flatMap((taskPoint) => {
    const [point] = site.checkPoints.where({ id: taskPoint.checkPointId, ...place });
    return point ? [{ taskPoint, point }] : [];
  });
}

/** Position of each check point on the floor plan, by ID. */
function spotsOn(site: Site, floor: Floor): Map<number, Spot> {
  // Takes every check point of the floor, not just those of a work order, so that a point keeps
  // its position whichever order is viewed.
  const points = site.checkPoints.where({ buildingFloorId: floor.id });
  const spots = placeOn(
    layoutOf(floor.use, floor.mirrored),
    points.map(({ pointName }) => pointName),
  );
  // Matches by index, so `placeOn` must return the spots in the order of the names.
  return new Map(points.map(({ id }, index) => [id, spots[index]]));
}

/** Line from the main pipe in the corridor to a hydrant or test valve, as JSON. Other check points have none. */
function pipeTo(floor: Floor, { pointName }: CheckPoint, { x, y }: Spot): string {
  if (!/消火栓箱|末端试水处/.test(pointName)) return '';
  const { corridors, width } = layoutOf(floor.use, floor.mirrored);
  // The main pipe runs 24 below the corridor with the smallest y. With that corridor at y 200,
  // width 1000 and a spot at (300, 100), the line goes (500, 224), (300, 224), (300, 130), ending
  // 30 short of the symbol.
  const main = Math.min(...corridors.map((corridor) => corridor.y)) + 24;
  return JSON.stringify([
    { x: width / 2, y: main },
    { x, y: main },
    { x, y: y > main ? y - 30 : y + 30 },
  ]);
}

export const plan: Routes = {
  '/task/findBuildingAndFloorListByTaskId': ({ site, body }: Call<{ id: number }>) => {
    const ids = new Set(pointsOf(site, body.id).map(({ point }) => point.buildingId));
    return { object: [...ids].sort().map((id) => ({ buildingId: id, buildingName: site.buildings.get(id)?.buildingName })) };
  },

  '/task/findBuildingFloorMetroCheckPointCount': ({ site, body }: Call<{ id: number; buildingId: number }>) => {
    const { id, buildingId } = body;
    const points = pointsOf(site, id, { buildingId });
    const floors = site.floors.where({ buildingId }).map((floor) => {
      const here = points.filter(({ point }) => point.buildingFloorId === floor.id);
      // Results other than 0 and 1 appear only in `checkPointNum`.
      const count = (result: number) => here.filter(({ taskPoint }) => taskPoint.taskCheckPointStatus === result).length;
      return {
        buildingFloorId: floor.id,
        floorName: floor.floorName,
        checkPointNum: here.length,
        undetectedNum: count(0),
        faultNum: count(1),
        imageUrl: floor.planUrl,
        lineSize: 4,
        lineColor: '#E06A5B',
      };
    });
    // Floors without check points of this work order are left out.
    return { object: floors.filter(({ checkPointNum }) => checkPointNum) };
  },

  '/task/point/layout/findAppTaskPointPositionList': ({ site, body }: Call<{ floorId: number; taskId: number }>) => {
    const floor = site.floors.get(body.floorId);
    if (!floor) return { listObj: [] };
    const spots = spotsOn(site, floor);
    const points = pointsOf(site, body.taskId, { buildingFloorId: floor.id });
    return {
      listObj: points.map(({ taskPoint, point }) => {
        // Can't be missing: the points are restricted to this floor, and `spotsOn` covers all
        // check points on it.
        const spot = spots.get(point.id)!;
        const { buildingName, buildingFloorName, pointName, pointQrNo, pointLocation } = site.placeOf(point);
        // Times come from the check if there was one. Otherwise `lastModifyTime` falls back to the
        // check point's own, and `statusUpdateTime` is undefined, which JSON omits.
        return {
          id: taskPoint.id,
          checkPointId: point.id,
          pointName,
          pointQrNo,
          axisX: spot.x,
          axisY: spot.y,
          points: pipeTo(floor, point, spot),
          taskCheckPointStatus: taskPoint.taskCheckPointStatus,
          checkPointStatus: point.deviceStatus === 2 ? 1 : 2,
          buildingName,
          buildingFloorName,
          pointLocation,
          lastModifyTime: taskPoint.checkTime || point.lastModifyTime,
          statusUpdateTime: taskPoint.checkTime || undefined,
        };
      }),
    };
  },

  /** The floor plan that the user viewed last, if its work order belongs to this project. */
  '/task/findUserMessageByUserId': ({ site, user, projectId }) => {
    const { appTaskId, appTaskParentId, appBuildingFloorId } = site.accounts.get(user.id) ?? {};
    // A deleted work order yields undefined here, so the reply is an empty object instead of a
    // stale plan.
    const chosen = site.tasks.get(appTaskId)?.projectId === projectId;
    return { object: chosen ? { taskId: appTaskId, appTaskId, appTaskParentId, appBuildingFloorId } : {} };
  },
};
