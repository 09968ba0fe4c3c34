import { FaultDevice, FaultOrderStatus, FaultReport, partSeparator, partsOf } from '@app/services/fault-repair';
import { SubmittedDevice } from '@app/services/kept/fault-report-delivery';
import { PhotoImage } from '@app/services/photo/photo.service';

/** The check point fields of the form. */
export type FaultForm = Omit<FaultReport, 'faultRepairRecordList'>;

/** The faults that the user has entered for a device. */
export interface DeviceFault {
  device: FaultDevice;
  /** Whether the device is selected for the report. */
  isCheck: boolean;
  deviceCount: number;
  faultLocations: string[];
  /** One for each entry of `faultLocations`. */
  faultDescriptions: string[];
  images: PhotoImage[];
}

export const newFault = (device: FaultDevice): DeviceFault => ({
  device,
  isCheck: false,
  deviceCount: 1,
  faultLocations: [''],
  faultDescriptions: [''],
  images: [],
});

/** Whether the user has entered anything for this device. */
export const hasInput = ({ isCheck, images, faultLocations, faultDescriptions }: DeviceFault): boolean =>
  isCheck || images.length > 0 || [...faultLocations, ...faultDescriptions].some(Boolean);

/** Returns a message for the first missing value, or ''. */
export function findProblem({ device, faultLocations, faultDescriptions, images }: DeviceFault, needsPhoto: boolean): string {
  if (!device.id) return '设备数据不完整，无法报修';
  if (needsPhoto && !images.length) return '请上传报修图片';
  for (const [index, part] of faultLocations.entries()) {
    if (!part) return '请选择部位';
    if (!faultDescriptions[index]) return '请填写描述';
  }
  return '';
}

export function toSubmitted(
  { device, deviceCount, faultLocations, faultDescriptions, images }: DeviceFault,
  { buildingId, buildingFloorId }: FaultForm,
  projectId: number | '',
): SubmittedDevice {
  return {
    deviceName: device.deviceName,
    deviceQrNo: device.qrNo,
    deviceId: device.id,
    deviceImageUrl: device.imgUrl,
    deviceCount,
    images: images.map(({ src }) => src),
    fromType: 1,
    workOrderStatus: FaultOrderStatus.Open,
    deviceTypeId: device.deviceTypeId,
    projectId,
    buildingId,
    buildingFloorId,
    faultLocation: faultLocations.join(partSeparator),
    faultDescription: faultDescriptions.join(partSeparator),
  };
}

/** Converts a submitted device back to form values. */
export const fromSubmitted = (reported: SubmittedDevice): DeviceFault => ({
  device: {
    id: reported.deviceId ?? 0,
    deviceName: reported.deviceName,
    qrNo: reported.deviceQrNo,
    imgUrl: reported.deviceImageUrl,
    deviceTypeId: reported.deviceTypeId,
  },
  isCheck: true,
  deviceCount: reported.deviceCount,
  faultLocations: partsOf(reported.faultLocation),
  faultDescriptions: partsOf(reported.faultDescription),
  images: reported.images.map((src) => ({ name: '', src })),
});
