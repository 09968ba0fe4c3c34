import { CheckPointAndDeviceReport } from '@app/services/device';

type Count = keyof CheckPointAndDeviceReport;

/** The registry holds devices and check points: what a screen calls them, and the fields of a report that count them. */
export interface RegistrySide {
  word: string;
  total: Count;
  normal: Count;
  exception: Count;
}

export const deviceSide: RegistrySide = {
  word: '设备',
  total: 'deviceTotalNum',
  normal: 'deviceNormalNum',
  exception: 'deviceExceptionNum',
};

export const pointSide: RegistrySide = {
  word: '巡查点',
  total: 'pointTotalNum',
  normal: 'pointNormalNum',
  exception: 'pointExceptionNum',
};
