import { CheckPointInfo, DeviceRow } from '@app/services/device';
import { StoredCheckPoint, StoredDevice } from '@app/services/offline/storage.service';

/**
 * Converts a check point from a downloaded work order. Its own `id` is only valid within the order, so `checkPointId` is used.
 * Unknown fields are left out, so that saving does not clear them.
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
