import { Directive, inject } from '@angular/core';
import { Observable } from 'rxjs';
import { guardWork } from '@app/components/ui/back-button/swipe-back';
import { BasePageService } from '@app/services/base-page.service';
import { CameraBinding, FireEyeService } from '@app/services/fire-eye.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { Orders } from '@app/services/orders';
import { ReplyEnvelope } from '@app/services/request/reply-envelope';

export interface CameraFormItems {
  buildingId?: number;
  buildingName: string;
  buildingFloorId?: number;
  floorName: string;
  /** The ID on the label of the check point. */
  pointName: string;
  checkPointId?: number;
  videoName: string;
  channelNo: number | string;
  videoLocation: string;
}

const emptyForm: Readonly<CameraFormItems> = {
  buildingName: '',
  floorName: '',
  pointName: '',
  videoName: '',
  channelNo: '',
  videoLocation: '',
};

/** What the user enters of a camera, for the screens that bind one and change one. */
@Directive()
export abstract class CameraForm {
  formItems: CameraFormItems = { ...emptyForm };
  readonly saving = new OneAtATime();
  protected readonly service = inject(FireEyeService);
  protected readonly basePageService = inject(BasePageService);
  private readonly orders = inject(Orders);

  constructor() {
    guardWork();
  }

  cancel(): void {
    this.basePageService.back();
  }

  /** Sends the form once it is complete, and goes back unless the user wants to stay for another camera. */
  protected submit(send: (camera: CameraBinding) => Observable<ReplyEnvelope>, stays = false): Promise<void> {
    return this.saving.run(async () => {
      const missing = this.verifData();
      if (missing) return this.basePageService.incomplete(missing);
      const back = this.basePageService.wayBack();
      if (!(await this.orders.send(send(this.binding), { done: '操作成功' }))) return;
      if (stays) this.formItems = { ...emptyForm };
      else back();
    });
  }

  /** What has to be entered first, if anything. */
  private verifData(): string | undefined {
    const { videoName, checkPointId, channelNo, videoLocation } = this.formItems;
    if (!videoName.trim()) return '请输入摄像机名称';
    if (!checkPointId) return '请选择巡查点ID';
    // An emptied number field holds nothing at all.
    if (channelNo === '' || channelNo === null) return '请输入通道号';
    return !videoLocation.trim() ? '请输入摄像机监控范围' : undefined;
  }

  private get binding(): CameraBinding {
    const { buildingId, buildingFloorId, videoName, checkPointId, pointName, channelNo, videoLocation } = this.formItems;
    const place = { buildingId: buildingId ?? null, buildingFloorId: buildingFloorId ?? null };
    return { ...place, videoName, checkPointId, checkPointQrNo: pointName, channelNo, videoLocation };
  }
}
