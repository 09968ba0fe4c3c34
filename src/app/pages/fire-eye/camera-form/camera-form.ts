import { Directive, inject } from '@angular/core';
import { BasePageService } from '@app/services/base-page.service';
import { CameraBinding, FireEyeService } from '@app/services/fire-eye.service';
import { RecordForm } from '@app/services/kept/record-form';

export interface CameraFormItems extends CameraBinding {
  buildingName: string;
  floorName: string;
}

export const emptyForm: Readonly<CameraFormItems> = {
  buildingId: null,
  buildingName: '',
  buildingFloorId: null,
  floorName: '',
  checkPointQrNo: '',
  checkPointId: null,
  videoName: '',
  channelNo: '',
  videoLocation: '',
};

/** Base class of the forms to bind and to edit a camera. */
@Directive()
export abstract class CameraForm {
  abstract readonly form: RecordForm<CameraFormItems>;
  protected readonly service = inject(FireEyeService);
  protected readonly basePageService = inject(BasePageService);

  get formItems(): CameraFormItems {
    return this.form.value;
  }

  cancel(): void {
    this.basePageService.back();
  }
}

/** Returns a message for the first missing value. */
export function verifData({ videoName, checkPointId, channelNo, videoLocation }: CameraFormItems): string | undefined {
  if (!videoName.trim()) return '请输入摄像机名称';
  if (!checkPointId) return '请选择巡查点ID';
  if (channelNo === '') return '请输入通道号';
  return !videoLocation.trim() ? '请输入摄像机监控范围' : undefined;
}

export const toBinding = ({ buildingName: _building, floorName: _floor, ...camera }: CameraFormItems): CameraBinding => camera;
