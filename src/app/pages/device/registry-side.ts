import { CheckPointAndDeviceReport } from '@app/services/device';

type Count = keyof CheckPointAndDeviceReport;

/** Differences between devices and check points: the noun in texts, and the fields of the report. */
export interface RegistrySide {
  noun: string;
  total: Count;
  normal: Count;
  exception: Count;
}

export const deviceSide: RegistrySide = {
  noun: '设备',
  total: 'deviceTotalNum',
  normal: 'deviceNormalNum',
  exception: 'deviceExceptionNum',
};

export const pointSide: RegistrySide = {
  noun: '巡查点',
  total: 'pointTotalNum',
  normal: 'pointNormalNum',
  exception: 'pointExceptionNum',
};
