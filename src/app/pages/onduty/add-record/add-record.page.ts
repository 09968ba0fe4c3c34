import { Component, OnInit, ViewChild, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { guardWork } from '@app/components/ui/back-button/swipe-back';
import { wholeNumber } from '@app/components/ui/form/whole-number';
import { PhotoComponent } from '@app/components/ui/photo/photo.component';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { DutyForm, DutyRecord, dutyCauses } from '@app/services/duty-record';
import { DutyRecordService } from '@app/services/duty-record.service';
import { BegunWork } from '@app/services/kept/begun-work';
import { changesSince } from '@app/services/kept/changes-since';
import { OneAtATime } from '@app/services/one-at-a-time';
import { PhotoImage } from '@app/services/photo/photo.service';
import { isSuccess } from '@app/services/request/reply-envelope';

const loading = { message: '加载中...' };
type Count = (typeof dutyCauses)[number]['count'];

const empty: DutyForm = {
  isolateCount: '',
  isolateDescription: '',
  noResponseCount: '',
  noResponseDescription: '',
  errorResponseCount: '',
  errorResponseDescription: '',
  dirtyCount: '',
  dirtyDescription: '',
  otherCount: '',
  otherDescription: '',
  imageUrls: [],
};

/** What the staff on duty leave to be cleared at the end of the day. It begins with what the last record told. */
@Component({
  selector: 'app-add-record',
  templateUrl: 'add-record.page.html',
  styleUrl: 'add-record.page.scss',
  standalone: false,
})
export class AddRecordPage implements OnInit {
  readonly topTitle = inject(CommonService).projectName || '项目名称';
  readonly causes = dutyCauses;
  readonly formData: DutyForm = { ...empty };
  readonly images: PhotoImage[] = [];
  readonly sending = new OneAtATime();
  @ViewChild(PhotoComponent, { static: true }) private readonly photoUpload!: PhotoComponent;
  private readonly service = inject(DutyRecordService);
  private readonly basePageService = inject(BasePageService);
  private readonly work = new BegunWork('dutyRecord', {
    read: () => {
      const { begun, formData: form, images } = this;
      return images.length || JSON.stringify(form) !== JSON.stringify(begun) ? { begun, form, images } : undefined;
    },
    take: ({ begun, form, images }) => {
      Object.assign(this.formData, form);
      this.begun = begun;
      this.images.push(...images);
      this.fillIn();
    },
  });
  /** What stands there before the user writes: when he comes back there may be a newer last record. */
  private begun = { ...empty };
  private last?: DutyRecord;
  /** Only once the last record is known can another take its place. */
  private isRead = false;

  constructor() {
    guardWork();
  }

  async ngOnInit(): Promise<void> {
    await this.basePageService.whileLoadingBriefly(this.getInfoData(), loading);
    await this.work.resume();
  }

  setCount(count: Count, { value }: HTMLInputElement): void {
    this.formData[count] = wholeNumber(value, 99_999) || '';
  }

  subItem(): Promise<void> {
    return this.sending.run(async () => {
      if (!this.isRead && !(await this.catchUp())) return;
      const undescribed = dutyCauses.find(({ count, description }) => this.formData[count] && !this.formData[description]);
      if (undescribed) return this.refuse(undescribed.missing);
      if (!(await this.uploadPhoto())) return;
      const back = this.basePageService.wayBack('/failure-report');
      const counts = Object.fromEntries(dutyCauses.map(({ count }) => [count, this.formData[count] || 0]));
      if (!(await this.basePageService.send(this.service.addRecordData({ ...this.formData, ...counts }), loading))) return;
      await this.work.end();
      back();
    });
  }

  /** Reads what could not be read before. If it tells anything that the form does not, the user has to see it first. */
  private async catchUp(): Promise<boolean> {
    const written = JSON.stringify(this.formData);
    await this.basePageService.whileLoading(this.getInfoData(), loading);
    const isSame = JSON.stringify(this.formData) === written;
    if (!isSame) void this.basePageService.toast({ message: '已填入上次记录，请核对后提交', duration: 2000 });
    return this.isRead && isSame;
  }

  private async getInfoData(): Promise<void> {
    const reply = await firstValueFrom(this.service.getInfoData());
    // A project without any record refuses: there is nothing to begin with.
    this.isRead ||= reply.status !== undefined;
    if (!isSuccess(reply)) return;
    this.last = reply.obj;
    this.fillIn();
  }

  /** Around what the user has changed, be that before it came or before the phone ended the app. */
  private fillIn(): void {
    const { last, begun } = this;
    if (!last) return;
    const told = dutyCauses.flatMap(({ count, description }) => [
      [count, last[count] || ''],
      [description, last[description] ?? ''],
    ]);
    this.begun = { ...empty, ...Object.fromEntries(told) } as DutyForm;
    Object.assign(this.formData, this.begun, changesSince(begun, this.formData));
  }

  private async uploadPhoto(): Promise<boolean> {
    const addresses = await this.basePageService.whileLoading(
      this.photoUpload.startUpload().catch(() => undefined),
      loading,
    );
    if (!addresses) this.refuse('图片上传失败');
    else if (!addresses.length && !this.photoUpload.noPermission) this.refuse('请上传现场图片!');
    this.formData.imageUrls = addresses ?? [];
    return addresses !== undefined && (addresses.length > 0 || this.photoUpload.noPermission);
  }

  private refuse(message: string): void {
    this.basePageService.incomplete(message);
  }
}
