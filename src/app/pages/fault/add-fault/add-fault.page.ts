import { Component, OnDestroy, OnInit, QueryList, ViewChildren, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController, ViewWillLeave } from '@ionic/angular';
import { Subscription, firstValueFrom } from 'rxjs';
import { preventSwipeBack } from '@app/components/ui/back-button/swipe-back';
import { PhotoComponent } from '@app/components/ui/photo/photo.component';
import { BuildingFloorChoice, BuildingFloorPage } from '@app/components/ui/pickers/building-floor.page';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { EventsService } from '@app/services/events.service';
import { FaultReport } from '@app/services/fault-repair';
import { FaultService } from '@app/services/fault.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { OverlayService } from '@app/services/overlay.service';
import { RefreshService } from '@app/services/refresh.service';
import { connectionError } from '@app/services/request/http-error-handler';
import { isSuccess } from '@app/services/request/reply-envelope';
import { FaultPointPickerComponent, PickerChoice, PickerType } from '../fault-point-picker.component';
import { DeviceFault, missingIn, newFault, toReported } from './device-fault';
import { DeviceFaultComponent } from './device-fault.component';
import { FaultDraft, FaultDrafts } from './fault-drafts';
import { PointSource, ToldPoint } from './point-source';

const emptyReport = (): FaultReport => ({
  buildingName: '',
  floorName: '',
  checkPointId: '',
  checkPointQrNo: '',
  checkPointName: '',
  deviceLocation: '',
  buildingId: '',
  buildingFloorId: '',
  faultRepairRecordList: [],
});

const kept = '已填写的内容和图片保存在手机上。';
const notSent = `连接错误，报修未提交。${kept}请稍后重试。`;

/** Reports what is broken at a check point: one work order for each ticked device. */
@Component({
  selector: 'app-add-fault',
  templateUrl: 'add-fault.page.html',
  styleUrl: 'add-fault.page.scss',
  providers: [FaultDrafts, PointSource],
  standalone: false,
})
export class AddFaultPage implements OnInit, OnDestroy, ViewWillLeave {
  form = emptyReport();
  devList: DeviceFault[] = [];
  isLoading = false;
  /** The devices could not be had. */
  isLost = false;
  readonly sending = new OneAtATime();
  readonly connectionError = connectionError;

  @ViewChildren(DeviceFaultComponent) private readonly devices!: QueryList<DeviceFaultComponent>;
  private readonly query = inject(ActivatedRoute).snapshot.queryParamMap;
  private readonly faultService = inject(FaultService);
  private readonly source = inject(PointSource);
  private readonly drafts = inject(FaultDrafts);
  private readonly commonService = inject(CommonService);
  private readonly basePageService = inject(BasePageService);
  private readonly eventsService = inject(EventsService);
  private readonly refreshService = inject(RefreshService);
  private readonly overlays = inject(OverlayService);
  private readonly navigation = inject(NavController);
  /** The form is left to read a label, and waits for its code. */
  private noClearEvent = false;
  private codes?: Subscription;
  /** The report was sent, and no answer came: the backend may have it. */
  private isDoubtful = false;

  /** What is written on photos. */
  get deviceLocation(): string {
    const { buildingName, floorName, deviceLocation } = this.form;
    return `${buildingName}${floorName}${deviceLocation}`;
  }

  get allChecked(): boolean | 'mixed' {
    const count = this.devList.filter(({ isCheck }) => isCheck).length;
    return count === this.devList.length || (count > 0 && 'mixed');
  }

  constructor() {
    preventSwipeBack();
  }

  ngOnInit(): void {
    this.moreEvent();
    const point = this.query.has('id') ? readPoint(this.query.get('params')) : undefined;
    if (point) void this.setData(point);
    void this.offerDraft();
  }

  ionViewWillLeave(): void {
    if (!this.noClearEvent) this.codes?.unsubscribe();
    this.noClearEvent = false;
  }

  ngOnDestroy(): void {
    this.codes?.unsubscribe();
  }

  setData(point: ToldPoint): Promise<void> {
    this.form = {
      ...emptyReport(),
      buildingName: point.buildingName ?? '',
      floorName: point.buildingFloorName ?? point.floorName ?? '',
      buildingId: point.buildingId ?? '',
      buildingFloorId: point.buildingFloorId ?? '',
      checkPointId: point.checkPointId ?? point.id ?? '',
      checkPointName: point.pointName ?? point.checkPointName ?? '',
      checkPointQrNo: point.qrNo ?? '',
      deviceLocation: point.pointLocation ?? '',
    };
    return this.findDeviceList();
  }

  async presentModal(): Promise<void> {
    const { buildingId, buildingFloorId } = this.form;
    const chosen = { buildingId: buildingId || undefined, buildingFloorId: buildingFloorId || undefined };
    const choice = await this.overlays.modal<BuildingFloorChoice, BuildingFloorPage>(BuildingFloorPage, chosen);
    if (!choice) return;
    const { building, floor } = choice;
    await this.setData({
      buildingName: building.buildingName,
      buildingId: building.id,
      buildingFloorName: floor.floorName,
      buildingFloorId: floor.id,
    });
  }

  selectPointName(): Promise<void> {
    return this.selectPoint('巡查点名称', PickerType.PointName, 'pointName');
  }

  selectPointQrNo(): Promise<void> {
    return this.selectPoint('巡查点ID', PickerType.PointId, 'qrNo');
  }

  goScanPage(): void {
    this.noClearEvent = true;
    void this.navigation.navigateForward(['/scan', { type: 1 }]);
  }

  async findDeviceList(): Promise<void> {
    const { checkPointId } = this.form;
    this.devList = [];
    this.isLost = false;
    this.isLoading = !!checkPointId;
    if (!checkPointId) return;
    const devices = await this.source.findDevices(checkPointId);
    if (checkPointId !== this.form.checkPointId) return;
    this.isLoading = false;
    this.isLost = !devices;
    this.devList = (devices ?? []).map(newFault);
  }

  checkAll(): void {
    const isCheck = this.allChecked !== true;
    for (const fault of this.devList) fault.isCheck = isCheck;
  }

  submit(): Promise<void> {
    return this.sending.run(async () => {
      await Promise.all(this.photos.map((box) => box.settled()));
      const missing = this.findMissing();
      if (missing) return this.basePageService.incomplete(missing);
      const back = this.basePageService.wayBack();
      const trouble = await this.basePageService.whileLoading(this.report(), { message: '提交中...' });
      if (trouble) return this.basePageService.alert({ message: trouble });
      this.refreshService.addPage('faultRepairPage');
      void this.basePageService.toast({ message: '提交成功' });
      back();
    });
  }

  /** The photo boxes of the ticked devices: the others show none. */
  private get photos(): PhotoComponent[] {
    return this.devices.toArray().flatMap(({ photos }) => photos ?? []);
  }

  private moreEvent(): void {
    this.codes = this.eventsService.newObservableEvent<string>().subscribe((code) => void this.findCheckQrNoList(code));
  }

  private async findCheckQrNoList(qrNo: string): Promise<void> {
    const found = await this.source.findByLabel(qrNo);
    if (!found) return this.basePageService.toast({ message: connectionError });
    if (!found.point) return;
    await this.setData(found.point);
    for (const fault of this.devList) fault.isCheck = fault.device.qrNo === found.deviceQrNo;
  }

  private async selectPoint(header: string, dataType: PickerType, textName: 'pointName' | 'qrNo'): Promise<void> {
    const { buildingId, buildingFloorId, buildingName, floorName } = this.form;
    if (!floorName) return this.basePageService.toast({ message: '请选择建筑物楼层' });
    const choice = await this.overlays.modal<PickerChoice, FaultPointPickerComponent>(FaultPointPickerComponent, {
      title: `请选择${header}`,
      header,
      dataType,
      textName,
      params: { buildingId: buildingId || undefined, buildingFloorId: buildingFloorId || undefined },
    });
    const place = { buildingId: buildingId || undefined, buildingFloorId: buildingFloorId || undefined };
    if (choice?.data) await this.setData({ ...choice.data, ...place, buildingName, buildingFloorName: floorName });
  }

  /** What is still to be told; the device that lacks it comes into view. */
  private findMissing(): string {
    if (!this.form.buildingName) return '请选择建筑物';
    if (!this.form.checkPointName) return '请选择巡查点名称';
    if (!this.form.checkPointQrNo) return '请选择巡查点ID';
    for (const device of this.devices) {
      const missing = device.fault.isCheck && missingIn(device.fault, !this.commonService.noPermission);
      if (!missing) continue;
      device.show();
      return missing;
    }
    return this.devList.some(({ isCheck }) => isCheck) ? '' : '请至少选择一个报修设备';
  }

  /** Stores the report, sends it, and gives what went wrong. */
  private async report(): Promise<string> {
    await this.keep();
    try {
      await Promise.all(this.photos.map((box) => box.startUpload()));
    } catch {
      return `图片上传失败，报修未提交。${kept}`;
    }
    if (!(await this.identifyPlace())) return notSent;
    const ticked = this.devList.filter(({ isCheck }) => isCheck);
    const { projectId } = this.commonService;
    const report = { ...this.form, faultRepairRecordList: ticked.map((fault) => toReported(fault, this.form, projectId)) };
    const trouble = await this.deliver(report).catch(
      () => `没有收到回复，报修可能未提交。${kept}再次提交时会先核对，不会重复报修。`,
    );
    if (trouble) await this.keep();
    else await this.drafts.remove(this).catch(() => undefined);
    return trouble;
  }

  /** The phone's copy of a check point names its building and floor without their ids: the backend has them. */
  private async identifyPlace(): Promise<boolean> {
    if (this.form.buildingId) return true;
    const found = firstValueFrom(this.faultService.findCheckQrNoList({ qrNo: this.form.checkPointQrNo }));
    const [{ buildingId = '', buildingFloorId = '' } = {}] = await found.catch((): ToldPoint[] => []);
    this.form = { ...this.form, buildingId, buildingFloorId };
    return !!buildingId;
  }

  /** Fails when nobody can tell whether the backend has the report. */
  private async deliver(report: FaultReport): Promise<string> {
    const faultRepairRecordList = this.isDoubtful ? await this.faultService.findMissing(report) : report.faultRepairRecordList;
    if (!faultRepairRecordList.length) return '';
    this.isDoubtful = true;
    await this.keep();
    try {
      const reply = await firstValueFrom(this.faultService.saveFaultRepairRecord({ ...report, faultRepairRecordList }));
      this.isDoubtful = false;
      return isSuccess(reply) ? '' : `${reply.msg || '提交失败'}。${kept}`;
    } catch {
      const missing = await this.faultService.findMissing(report);
      this.isDoubtful = false;
      return missing.length ? notSent : '';
    }
  }

  /** A phone without room for it can send the report all the same. */
  private async keep(): Promise<void> {
    const { form, devList: devices, isDoubtful } = this;
    await this.drafts.keep({ form, devices, isDoubtful }).catch((error: unknown) => console.warn('No draft', error));
  }

  private async offerDraft(): Promise<void> {
    const draft = await this.drafts.find(this.form.checkPointId);
    if (!draft) return;
    await this.basePageService.alert({
      message: `${draft.form.checkPointName}有一份报修尚未提交。`,
      backdropDismiss: false,
      buttons: [
        { text: '放弃', handler: () => void this.drafts.remove(draft) },
        { text: '继续填写', handler: () => this.restore(draft) },
      ],
    });
  }

  private restore({ form, devices, isDoubtful }: FaultDraft): void {
    this.form = form;
    this.devList = devices;
    this.isDoubtful = isDoubtful;
    this.isLoading = false;
    this.isLost = false;
  }
}

function readPoint(text: string | null): ToldPoint | undefined {
  try {
    return (JSON.parse(text ?? '') as ToldPoint | null) ?? undefined;
  } catch {
    return undefined;
  }
}
