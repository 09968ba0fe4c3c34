import { CheckPointInfo, DeviceRow } from '@app/services/device';
import { StoredCheckPoint, StoredDevice } from '@app/services/offline/storage.service';

/**
 * Work orders name their check points apart, and give them an id of their own: what is saved by it would hit another point. What
 * the copy does not tell is left out, so that a change leaves it as it is.
 */
export function toPointInfo({ checkPointId: id, checkPointName, floorName, ...row }: StoredCheckPoint): Partial<CheckPointInfo> {
  const { qrNo, projectId, buildingName, pointLocation } = row;
  const { orgName, manageRegion, projectName, imgUrl } = row as Partial<CheckPointInfo>;
  const place = { buildingName, buildingFloorName: floorName, pointLocation };
  const point = { id, qrNo, pointName: checkPointName, projectId, ...place, orgName, manageRegion, projectName, imgUrl };
  return Object.fromEntries(Object.entries(point).filter(([, value]) => value !== undefined));
}

export function toDeviceRow({ deviceCount: _, deviceId: id, ...row }: StoredDevice): DeviceRow {
  return { ...row, id } as DeviceRow;
}
