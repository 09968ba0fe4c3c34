import { Component, OnInit, QueryList, ViewChildren, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { LabelScan } from '@app/components/devices/device-form/label-scan';
import { PhotoComponent } from '@app/components/ui/photo/photo.component';
import { BuildingFloorChoice, BuildingFloorPage } from '@app/components/ui/pickers/building-floor.page';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { BegunWork } from '@app/services/kept/begun-work';
import { HandedInReport, reportName } from '@app/services/kept/fault-report-delivery';
import { Outbox } from '@app/services/kept/outbox';
import { OneAtATime } from '@app/services/one-at-a-time';
import { OverlayService } from '@app/services/overlay.service';
import { isMissing } from '@app/services/request/readers';
import { connectionError } from '@app/services/request/reasons';
import { isSuccess } from '@app/services/request/reply-envelope';
import { FaultPointPickerComponent, PickerChoice, PickerType } from '../fault-point-picker.component';
import { DeviceFault, FaultForm, fromHandedIn, isWritten, missingIn, newFault, toHandedIn } from './device-fault';
import { DeviceFaultComponent } from './device-fault.component';
import { PointSource, ToldPoint } from './point-source';

const formOf = (point: ToldPoint): FaultForm => ({
  buildingName: point.buildingName ?? '',
  floorName: point.buildingFloorName ?? point.floorName ?? '',
  buildingId: point.buildingId ?? '',
  buildingFloorId: point.buildingFloorId ?? '',
  checkPointId: point.checkPointId ?? point.id ?? '',
  checkPointName: point.pointName ?? point.checkPointName ?? '',
  checkPointQrNo: point.qrNo ?? '',
  deviceLocation: point.pointLocation ?? '',
});

/** Reports what is broken at a check point: one work order for each ticked device. */
@Component({
  selector: 'app-add-fault',
  templateUrl: 'add-fault.page.html',
  styleUrl: 'add-fault.page.scss',
  providers: [LabelScan, PointSource],
  standalone: false,
})
export class AddFaultPage implements OnInit {
  form = formOf({});
  devList: DeviceFault[] = [];
  isLoading = false;
  /** The devices could not be had. */
  isLost = false;
  /** A refused report is still to come: until it is there, nothing can be written. */
  isAwaited = false;
  readonly sending = new OneAtATime();

  @ViewChildren(DeviceFaultComponent) private readonly devices!: QueryList<DeviceFaultComponent>;
  private readonly query = inject(ActivatedRoute).snapshot.queryParamMap;
  private readonly source = inject(PointSource);
  private readonly outbox = inject(Outbox);
  private readonly commonService = inject(CommonService);
  private readonly basePageService = inject(BasePageService);
  private readonly overlays = inject(OverlayService);
  private readonly scanner = inject(LabelScan);
  /** The check point that it was opened for. */
  private readonly point = this.query.has('id') ? readPoint(this.query.get('params')) : undefined;
  /** The report that the backend did not take, and that is corrected here. */
  private readonly refused = Number(this.query.get('refused')) || undefined;
  private readonly work = new BegunWork(reportName, {
    read: () => ({ form: this.form, devices: this.devList.filter(isWritten) }),
    take: ({ form, devices }) => {
      this.form = form;
      this.devList = devices;
    },
  });

  /** What is written on photos. */
  get deviceLocation(): string {
    const { buildingName, floorName, deviceLocation } = this.form;
    return `${buildingName}${floorName}${deviceLocation}`;
  }

  get allChecked(): boolean | 'mixed' {
    const count = this.ticked.length;
    return count === this.devList.length || (count > 0 && 'mixed');
  }

  async ngOnInit(): Promise<void> {
    const back = this.basePageService.wayBack();
    if (this.point) this.form = formOf(this.point);
    if (this.refused && !(await this.correct(this.refused))) return back();
    await this.work.resume(this.refused || (this.query.get('id') ?? ''));
    await this.findDeviceList();
  }

  /** What is written about the devices of a check point stays as long as it is the same one. */
  setData(point: ToldPoint): Promise<void> {
    const form = formOf(point);
    if (form.checkPointId !== this.form.checkPointId) this.devList = [];
    this.form = form;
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
    this.scanner.read((code) => void this.findCheckQrNoList(code));
  }

  async findDeviceList(): Promise<void> {
    const { checkPointId } = this.form;
    this.isLost = false;
    this.isLoading = !!checkPointId;
    if (!checkPointId) return;
    const devices = await this.source.findDevices(checkPointId);
    if (checkPointId !== this.form.checkPointId) return;
    this.isLoading = false;
    this.isLost = isMissing(devices);
    const written = new Map(this.devList.filter(isWritten).map((fault) => [fault.device.id, fault]));
    const rows = devices.map((device) => written.get(device.id) ?? newFault(device));
    this.devList = [...[...written.values()].filter((fault) => !rows.includes(fault)), ...rows];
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
      const message = await this.basePageService.whileLoading(this.handIn(), { message: '提交中...' });
      if (!message) return;
      void this.basePageService.toast({ message, duration: 2000 });
      back();
    });
  }

  private get ticked(): DeviceFault[] {
    return this.devList.filter(({ isCheck }) => isCheck);
  }

  /** The photo boxes of the ticked devices: the others show none. */
  private get photos(): PhotoComponent[] {
    return this.devices.toArray().flatMap(({ photos }) => photos ?? []);
  }

  private async findCheckQrNoList(qrNo: string): Promise<void> {
    const found = await this.basePageService.whileLoading(this.source.findByLabel(qrNo));
    if (isMissing(found)) return this.basePageService.toast({ message: found.why });
    const { point, deviceQrNo } = found;
    if (!point) return;
    await this.setData(point);
    if (!deviceQrNo) return;
    for (const fault of this.devList) fault.isCheck ||= fault.device.qrNo === deviceQrNo;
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

  /** What is still to be told. */
  private findMissing(): string {
    if (!this.form.buildingName) return '请选择建筑物';
    if (!this.form.checkPointName) return '请选择巡查点名称';
    if (!this.form.checkPointQrNo) return '请选择巡查点ID';
    if (!this.ticked.length) return '请至少选择一个报修设备';
    return this.ticked.map((fault) => missingIn(fault, !this.commonService.noPermission)).find(Boolean) ?? '';
  }

  /** Gives what to tell once it is handed in; what was refused stays here. */
  private async handIn(): Promise<string | undefined> {
    const { projectId, formatDate } = this.commonService;
    const devices = this.ticked.map((fault) => toHandedIn(fault, this.form, projectId));
    const report: HandedInReport = { ...this.form, projectId, date: formatDate(new Date(), 'YYYY-MM-DD HH:mm'), devices };
    try {
      const reply = await this.outbox.submit('faultReport', report, this.work, this.refused);
      if (!reply) return '已保存在手机上，网络恢复后自动提交';
      if (isSuccess(reply)) return '提交成功';
      if (this.work.isOpen) void this.basePageService.alert({ message: reply.msg || '提交失败' });
    } catch {
      void this.basePageService.alert({ message: connectionError });
    }
    return undefined;
  }

  /** Shows a refused report; tells that there is none when it got through after all. */
  private async correct(id: number): Promise<boolean> {
    // It may be on its way once more, which takes its time.
    this.isAwaited = true;
    const report = await this.outbox.correct<HandedInReport>(id, this.work);
    this.isAwaited = false;
    if (!report) return false;
    const { devices, projectId: _project, date: _date, ...form } = report;
    this.form = form;
    this.devList = devices.map(fromHandedIn);
    return true;
  }
}

function readPoint(text: string | null): ToldPoint | undefined {
  try {
    return (JSON.parse(text ?? '') as ToldPoint | null) ?? undefined;
  } catch {
    return undefined;
  }
}
