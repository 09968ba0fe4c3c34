import { Component, ViewChild, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { guardWork } from '@app/components/ui/back-button/swipe-back';
import { PhotoComponent } from '@app/components/ui/photo/photo.component';
import { PreviewService } from '@app/components/ui/preview/preview.service';
import { electricalFire } from '@app/kinds/electrical-fire';
import { arrivals } from '@app/screen';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { ElectricalFireService } from '@app/services/electrical-fire.service';
import { BegunWork } from '@app/services/kept/begun-work';
import { OneAtATime } from '@app/services/one-at-a-time';
import { Orders } from '@app/services/orders';
import { PhotoImage, PhotoService } from '@app/services/photo/photo.service';
import { ReplyEnvelope } from '@app/services/request/reply-envelope';

type Texts = Record<string, string | undefined>;

/** One event of an electrical-fire monitor: what happened, and what somebody found out about it or is about to write down. */
@Component({
  selector: 'app-event-hand',
  templateUrl: 'event-hand.page.html',
  styleUrl: '../../../components/ui/photo/stored-photos.scss',
  standalone: false,
})
export class EventHandPage {
  /** The row of the list that was tapped, all of it as texts. */
  falutData: Texts = {};
  facts: [label: string, value: string | undefined][] = [];
  isEdit = true;
  remarks = '';
  /** Photos of an event that has been handled. */
  imgUrl: string[] = [];
  address = '';
  /** New photos. */
  readonly images: PhotoImage[] = [];

  @ViewChild(PhotoComponent) private readonly photos?: PhotoComponent;
  private readonly saving = new OneAtATime();
  private readonly photoService = inject(PhotoService);
  private readonly gallery = inject(PreviewService);
  private readonly basePageService = inject(BasePageService);
  private readonly orders = inject(Orders);
  private readonly electricalFireService = inject(ElectricalFireService);

  private readonly work = new BegunWork('electricalEvent', {
    read: () => (this.isEdit ? { remarks: this.remarks, images: this.images } : undefined),
    take: ({ remarks, images }) => {
      // Somebody else has handled it meanwhile.
      if (!this.isEdit) return;
      this.remarks = remarks;
      this.images.push(...images);
    },
  });

  constructor() {
    guardWork();
    inject(CommonService).loadSetPermission();
    arrivals(inject(ActivatedRoute)).subscribe((event) => {
      this.show(event);
      void this.work.resume(event['id'] ?? '');
    });
  }

  /** Photos are neither taken nor shown. */
  get noPermission(): boolean {
    return this.photoService.noPermission;
  }

  preview(index: number): void {
    void this.gallery.open(this.imgUrl, index);
  }

  cancel(): void {
    this.basePageService.back();
  }

  vaild(): Promise<void> {
    return this.saving.run(async () => {
      if (!this.remarks) return this.basePageService.incomplete('请输入检查描述');
      const back = this.basePageService.wayBack();
      const shownBy = [electricalFire.devices.shownBy.list, electricalFire.handling.lists];
      if (!(await this.orders.send(() => this.save(), { done: '修改成功', refused: '修改失败', shownBy }))) return;
      await this.work.end();
      back();
    });
  }

  private async save(): Promise<ReplyEnvelope> {
    const addresses = this.noPermission ? [] : await this.photos?.startUpload().catch(() => undefined);
    if (!addresses) return { msg: '图片上传失败' };
    const handling = { id: this.falutData['id'] ?? '', remarks: this.remarks, url: addresses.join(';') };
    return firstValueFrom(this.electricalFireService.saveEventHand(handling));
  }

  private show(event: Texts): void {
    const { handleStatus, remarks = '', url, buildingName = '', floorName = '', deviceLocation = '' } = event;
    this.falutData = event;
    this.isEdit = Number(handleStatus) !== 1;
    this.remarks = remarks;
    this.imgUrl = this.isEdit || !url ? [] : url.split(';');
    this.address = buildingName + floorName + deviceLocation;
    this.facts = [
      ['告警设备', event['deviceName']],
      ['探测器ID', event['sensorNo']],
      ['发生时间', event['createTime']],
      ['恢复时间', event['recoverTime']],
      ['事件描述', event['description']],
      ['设备位置', deviceLocation],
    ];
    if (!this.isEdit) this.facts.push(['处理人', event['handlerName']], ['处理时间', event['handleTime']]);
  }
}
