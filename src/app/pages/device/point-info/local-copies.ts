import { CheckPointInfo, DeviceRow } from '@app/services/device';
import { StoredCheckPoint, StoredDevice } from '@app/services/offline/storage.service';

/** Work orders name their check points apart, and give them an id of their own: what is saved by it would hit another point. */
export function toPointInfo({ checkPointId: id, checkPointName, floorName, ...row }: StoredCheckPoint): Partial<CheckPointInfo> {
  const { qrNo, projectId, buildingName, pointLocation } = row;
  const { orgName, manageRegion, projectName, imgUrl } = row as Partial<CheckPointInfo>;
  const place = { buildingName, buildingFloorName: floorName, pointLocation };
  return { id, qrNo, pointName: checkPointName, projectId, ...place, orgName, manageRegion, projectName, imgUrl };
}

export function toDeviceRow({ deviceCount: _, deviceId: id, ...row }: StoredDevice): DeviceRow {
  return { ...row, id } as DeviceRow;
}
