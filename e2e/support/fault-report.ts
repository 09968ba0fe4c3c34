import type { CheckPoint, Device } from '../../backend/site/places';

/** A submitted report about one device, as the app stores it until it is sent. */
export function storedReport(point: CheckPoint, device: Device, images: string[], faultDescription: string) {
  const { id: checkPointId, qrNo: checkPointQrNo, pointName: checkPointName, pointLocation: deviceLocation } = point;
  // The ids of the building and floor are loaded before the report is sent.
  const place = { projectId: point.projectId, buildingId: '', buildingFloorId: '' };
  const { id: deviceId, deviceName, deviceTypeId, qrNo: deviceQrNo, imgUrl: deviceImageUrl } = device;
  const fault = { deviceCount: 1, faultLocation: '外观', faultDescription, images, fromType: 1, workOrderStatus: 1 };
  return {
    ...place,
    ...{ buildingName: '', floorName: '', checkPointId, checkPointQrNo, checkPointName, deviceLocation },
    date: '2024-06-07 10:00',
    devices: [{ ...place, ...fault, deviceId, deviceName, deviceTypeId, deviceQrNo, deviceImageUrl }],
  };
}
