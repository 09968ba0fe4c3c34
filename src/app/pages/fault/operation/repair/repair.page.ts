import { Component, OnInit, ViewChild } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { PhotoComponent } from '@app/components/ui/photo/photo.component';
import { FaultAction, RepairData } from '@app/services/fault-repair';
import { BegunWork } from '@app/services/kept/begun-work';
import { changesSince } from '@app/services/kept/changes-since';
import { PhotoImage } from '@app/services/photo/photo.service';
import { isSuccess } from '@app/services/request/reply-envelope';
import { OrderStepPage } from '../../order-step-page';

const empty: RepairData = { maintenanceMethod: '维修', securityMeasures: '', maintenanceResult: '' };

/** Writes down how a fault was repaired; what was written earlier stands there already. */
@Component({ selector: 'app-repair', templateUrl: 'repair.page.html', styleUrl: 'repair.page.scss', standalone: false })
export class RepairPage extends OrderStepPage implements OnInit {
  readonly address = this.query.get('address') ?? '';
  readonly methods = ['维修', '更换', '移位', '增设', '清除', '其他'].map((value) => ({ text: value, value }));
  readonly form = { ...empty };
  /** Photos that were stored earlier. */
  beforeImg: string[] = [];
  readonly images: PhotoImage[] = [];
  @ViewChild(PhotoComponent, { static: true }) private readonly photos!: PhotoComponent;
  protected override readonly work = new BegunWork('repair', {
    read: () => {
      const { begun, form, beforeImg, images } = this;
      const written = { form, beforeImg };
      return images.length || JSON.stringify(written) !== JSON.stringify(begun) ? { begun, ...written, images } : undefined;
    },
    take: ({ begun, form, beforeImg, images }) => {
      Object.assign(this.form, form);
      this.begun = begun;
      this.beforeImg = beforeImg;
      this.images.push(...images);
      this.fillIn();
    },
  });
  /** What stands there before the user writes: somebody else may have stored more when he comes back. */
  private begun = { form: { ...empty }, beforeImg: [] as string[] };
  private stored?: Partial<RepairData> & { afterImageUrls?: string[] };
  /** What was written earlier is known: only now can it be replaced. */
  private reading?: Promise<boolean>;

  /** Nobody writes before what was begun is there: it would take the place of his words. */
  async ngOnInit(): Promise<void> {
    await this.basePageService.whileLoadingBriefly(this.getInfo());
    await this.work.resume(this.query.getAll('ids').join());
  }

  submit(): Promise<void> {
    return this.save('updateFaultProgress');
  }

  saveInfo(): Promise<void> {
    return this.save('updateFaultRepair');
  }

  private getInfo(): Promise<boolean> {
    this.reading ??= this.readInfo().then((isRead) => {
      if (!isRead) this.reading = undefined;
      return isRead;
    });
    return this.reading;
  }

  private async readInfo(): Promise<boolean> {
    const reply = await firstValueFrom(this.faultService.findFaultRepairRecord({ id: this.query.get('ids') ?? '' }));
    if (!isSuccess(reply)) return reply.status !== undefined;
    this.stored = reply.obj ?? {};
    this.fillIn();
    return true;
  }

  /** Around what the user has changed, be that before it came or before the phone ended the app. */
  private fillIn(): void {
    if (!this.stored) return;
    const { maintenanceMethod, securityMeasures = '', maintenanceResult = '', afterImageUrls = [] } = this.stored;
    const form = { maintenanceMethod: maintenanceMethod || empty.maintenanceMethod, securityMeasures, maintenanceResult };
    const { begun, beforeImg, images } = this;
    Object.assign(this.form, form, changesSince(begun.form, this.form));
    // One that he has taken himself may have arrived though its answer got lost.
    const isShown = (address: string) =>
      (beforeImg.includes(address) || !begun.beforeImg.includes(address)) && !images.some((image) => image.address === address);
    this.beforeImg = afterImageUrls.filter(isShown);
    this.begun = { form, beforeImg: afterImageUrls };
  }

  private save(operation: 'updateFaultProgress' | 'updateFaultRepair'): Promise<void> {
    return this.sending.run(async () => {
      if (!(await this.basePageService.whileLoading(this.getInfo()))) return;
      await this.photos.settled();
      const { noPermission, images } = this.photos;
      if (!noPermission && !images.length && !this.beforeImg.length) return this.refuse('请上传图片');
      const added = await this.basePageService.whileLoading(this.photos.startUpload().catch(() => undefined));
      if (!added) return this.refuse('图片上传失败');
      const body = {
        ...this.form,
        afterImageUrl: [...added, ...this.beforeImg].join(';'),
        workOrderStatus: 2,
        buttonType: FaultAction.Repair,
        ...this.orders,
      };
      await this.send(this.faultService[operation](body), '提交成功');
    });
  }
}
