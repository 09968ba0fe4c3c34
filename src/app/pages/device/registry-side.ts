import { CheckPointAndDeviceReport } from '@app/services/device';

type Count = keyof CheckPointAndDeviceReport;

/** What differs between devices and check points: the noun in texts, and the fields of the report. */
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
