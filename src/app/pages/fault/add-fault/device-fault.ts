import { FaultDevice, FaultOrderStatus, FaultReport, partSeparator, partsOf } from '@app/services/fault-repair';
import { HandedInDevice } from '@app/services/kept/fault-report-delivery';
import { PhotoImage } from '@app/services/photo/photo.service';

/** The check point, as the form tells it. */
export type FaultForm = Omit<FaultReport, 'faultRepairRecordList'>;

/** What is wrong with a device, as far as the user has written it down. */
export interface DeviceFault {
  device: FaultDevice;
  /** It is to be reported. */
  isCheck: boolean;
  deviceCount: number;
  faultLocations: string[];
  /** One for each part. */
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

/** Whether there is anything that its user would miss. */
export const isWritten = ({ isCheck, images, faultLocations, faultDescriptions }: DeviceFault): boolean =>
  isCheck || images.length > 0 || [...faultLocations, ...faultDescriptions].some(Boolean);

/** What is still to be told before a device can be reported. */
export function missingIn({ faultLocations, faultDescriptions, images }: DeviceFault, needsPhoto: boolean): string {
  if (needsPhoto && !images.length) return '请上传报修图片';
  for (const [index, part] of faultLocations.entries()) {
    if (!part) return '请选择部位';
    if (!faultDescriptions[index]) return '请填写描述';
  }
  return '';
}

export function toHandedIn(
  { device, deviceCount, faultLocations, faultDescriptions, images }: DeviceFault,
  { buildingId, buildingFloorId }: FaultForm,
  projectId: number | '',
): HandedInDevice {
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

/** What was handed in, to be corrected. */
export const fromHandedIn = (reported: HandedInDevice): DeviceFault => ({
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
