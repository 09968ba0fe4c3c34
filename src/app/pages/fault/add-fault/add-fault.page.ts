/*
 * Collects faults for the devices of one check point and submits them as one report. `form` holds
 * the check point and `devList` one row per device; the device components edit those rows in
 * place. On start, both are filled from the URL, a rejected report or a saved draft. Later changes
 * of the check point go through `setData`, then `findDeviceList`, which merges the loaded devices
 * with rows that already have input. `submit` waits for the photos, checks the ticked rows and
 * hands the report to the outbox.
 */
import { Component, OnInit, QueryList, ViewChildren, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { LabelScan } from '@app/components/devices/device-form/label-scan';
import { PhotoComponent } from '@app/components/ui/photo/photo.component';
import { BuildingFloorChoice, BuildingFloorPage } from '@app/components/ui/pickers/building-floor.page';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { FormDraft } from '@app/services/kept/form-draft';
import { SubmittedReport, reportName } from '@app/services/kept/fault-report-delivery';
import { Outbox } from '@app/services/kept/outbox';
import { OneAtATime } from '@app/services/one-at-a-time';
import { OverlayService } from '@app/services/overlay.service';
import { isMissing } from '@app/services/request/readers';
import { connectionError } from '@app/services/request/reasons';
import { isSuccess } from '@app/services/request/reply-envelope';
import { FaultPointPickerComponent, PickerChoice, PickerType } from '../fault-point-picker.component';
import { DeviceFault, FaultForm, findProblem, fromSubmitted, hasInput, newFault, toSubmitted } from './device-fault';
import { DeviceFaultComponent } from './device-fault.component';
import { PointDetails, PointSource } from './point-source';

/**
 * Accepts both sets of field names, and turns missing values into blanks. For example, `{ id: 7,
 * checkPointName: 'A' }` gives `checkPointId` 7 and `checkPointName` 'A'.
 */
const formOf = (point: PointDetails): FaultForm => ({
  buildingName: point.buildingName ?? '',
  floorName: point.buildingFloorName ?? point.floorName ?? '',
  buildingId: point.buildingId ?? '',
  buildingFloorId: point.buildingFloorId ?? '',
  checkPointId: point.checkPointId ?? point.id ?? '',
  checkPointName: point.pointName ?? point.checkPointName ?? '',
  checkPointQrNo: point.qrNo ?? '',
  deviceLocation: point.pointLocation ?? '',
});

/** Form to report faulty devices at a check point. Each selected device becomes a work order. */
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
  /** Whether the devices could not be loaded. */
  isLost = false;
  /** Whether a rejected report is loading. Until then, the form is hidden. */
  isLoadingRefused = false;
  readonly sending = new OneAtATime();

  /**
   * Angular fills this while it renders the view, so it can't be read in the constructor or at the
   * start of `ngOnInit`.
   */
  @ViewChildren(DeviceFaultComponent) private readonly devices!: QueryList<DeviceFaultComponent>;
  /**
   * Must stay above `point` and `refused`, whose initializers read it. As a snapshot, it does not
   * follow later changes of the URL.
   */
  private readonly query = inject(ActivatedRoute).snapshot.queryParamMap;
  private readonly source = inject(PointSource);
  private readonly outbox = inject(Outbox);
  private readonly commonService = inject(CommonService);
  private readonly basePageService = inject(BasePageService);
  private readonly overlays = inject(OverlayService);
  private readonly scanner = inject(LabelScan);
  /** The check point in the URL, if there is one. */
  private readonly point = this.query.has('id') ? readPoint(this.query.get('params')) : undefined;
  /** Id of the rejected report that the user corrects. */
  private readonly refused = Number(this.query.get('refused')) || undefined;
  /**
   * Stores only rows with input. After `take`, `devList` therefore lacks the untouched devices
   * until `findDeviceList` adds them again.
   */
  private readonly work = new FormDraft(reportName, {
    read: () => ({ form: this.form, devices: this.devList.filter(hasInput) }),
    take: ({ form, devices }) => {
      this.form = form;
      this.devList = devices;
    },
  });

  /** Text of the photo watermark. */
  get deviceLocation(): string {
    const { buildingName, floorName, deviceLocation } = this.form;
    return `${buildingName}${floorName}${deviceLocation}`;
  }

  /**
   * With three devices, no tick gives false, two give 'mixed' and three give true. An empty list
   * gives true, because 0 equals 0.
   */
  get allChecked(): boolean | 'mixed' {
    const count = this.ticked.length;
    return count === this.devList.length || (count > 0 && 'mixed');
  }

  /**
   * The order matters: a rejected report replaces the check point from the URL, and the draft is
   * resumed before the devices load. The other way round, `take` would replace the full list with
   * just the rows that have input.
   */
  async ngOnInit(): Promise<void> {
    const back = this.basePageService.wayBack();
    if (this.point) this.form = formOf(this.point);
    if (this.refused && !(await this.loadRefused(this.refused))) return back();
    await this.work.resume(this.refused || (this.query.get('id') ?? ''));
    await this.findDeviceList();
  }

  /** Selects a check point. Entered faults are only kept if it is the same check point as before. */
  setData(point: PointDetails): Promise<void> {
    // The ids must be compared before `form` is replaced, or the old rows would stay under the new
    // check point.
    const form = formOf(point);
    if (form.checkPointId !== this.form.checkPointId) this.devList = [];
    this.form = form;
    return this.findDeviceList();
  }

  /**
   * The new form has a building and floor but no check point, so rows of an earlier check point
   * are dropped and no devices load until one is selected. Leaving the modal without a choice
   * changes nothing.
   */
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
    // Also resets the flag when the check point was cleared during a load, because that load
    // returns below without touching it.
    this.isLoading = !!checkPointId;
    if (!checkPointId) return;
    const devices = await this.source.findDevices(checkPointId);
    // Another check point was selected during the wait. Its own call sets the flags and the list,
    // so this result is dropped.
    if (checkPointId !== this.form.checkPointId) return;
    this.isLoading = false;
    this.isLost = isMissing(devices);
    // Read after the wait, so input made during the load counts too. With input for devices 3 and
    // 9 and a response of 1 and 3, the list becomes 9, 1, 3: device 3 keeps its row, and 9 stays
    // although the response lacks it.
    const written = new Map(this.devList.filter(hasInput).map((fault) => [fault.device.id, fault]));
    const rows = devices.map((device) => written.get(device.id) ?? newFault(device));
    this.devList = [...[...written.values()].filter((fault) => !rows.includes(fault)), ...rows];
  }

  checkAll(): void {
    // 'mixed' is not true, so a partial selection becomes a full one. Clearing the ticks leaves
    // entered texts and photos in the rows.
    const isCheck = this.allChecked !== true;
    for (const fault of this.devList) fault.isCheck = isCheck;
  }

  submit(): Promise<void> {
    return this.sending.run(async () => {
      // The check below counts the images and `sendReport` copies them, so the photo inputs must
      // have settled first.
      await Promise.all(this.photos.map((box) => box.settled()));
      const missing = this.findProblem();
      if (missing) return this.basePageService.incomplete(missing);
      const back = this.basePageService.wayBack();
      const message = await this.basePageService.whileLoading(this.sendReport(), { message: '提交中...' });
      // No message means that the form stays open with its input.
      if (!message) return;
      void this.basePageService.toast({ message, duration: 2000 });
      back();
    });
  }

  /**
   * Rows with input but no tick stay in the draft, yet are neither checked nor sent.
   */
  private get ticked(): DeviceFault[] {
    return this.devList.filter(({ isCheck }) => isCheck);
  }

  /** The photo inputs, which exist only for selected devices. */
  private get photos(): PhotoComponent[] {
    return this.devices.toArray().flatMap(({ photos }) => photos ?? []);
  }

  private async findCheckQrNoList(qrNo: string): Promise<void> {
    const found = await this.basePageService.whileLoading(this.source.findByLabel(qrNo));
    if (isMissing(found)) return this.basePageService.toast({ message: found.why });
    const { point, deviceQrNo } = found;
    // An unknown label gives a result without a check point, and the form stays as it is.
    if (!point) return;
    await this.setData(point);
    if (!deviceQrNo) return;
    // Needs the rows that `setData` has just loaded, hence the await above. `||=` adds the tick
    // for the scanned device and leaves existing ticks alone.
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
    // Spread after the selected row, so the building and floor that filtered the list win over
    // those of the row.
    const place = { buildingId: buildingId || undefined, buildingFloorId: buildingFloorId || undefined };
    if (choice?.data) await this.setData({ ...choice.data, ...place, buildingName, buildingFloorName: floorName });
  }

  /** Returns a message for the first missing value, or ''. */
  private findProblem(): string {
    if (!this.form.buildingName) return '请选择建筑物';
    if (!this.form.checkPointName) return '请选择巡查点名称';
    if (!this.form.checkPointQrNo) return '请选择巡查点ID';
    if (!this.ticked.length) return '请至少选择一个报修设备';
    // The imported `findProblem` checks one device; this method of the same name checks the whole
    // form. Complete devices give a blank, which `find(Boolean)` skips. Photos are required unless
    // `noPermission` is set.
    return this.ticked.map((fault) => findProblem(fault, !this.commonService.noPermission)).find(Boolean) ?? '';
  }

  /** Submits the report. Resolves to a success message, or to undefined if the form must stay open. */
  private async sendReport(): Promise<string | undefined> {
    const { projectId, formatDate } = this.commonService;
    const devices = this.ticked.map((fault) => toSubmitted(fault, this.form, projectId));
    const report: SubmittedReport = { ...this.form, projectId, date: formatDate(new Date(), 'YYYY-MM-DD HH:mm'), devices };
    try {
      const reply = await this.outbox.submit('faultReport', report, this.work, this.refused);
      // No reply counts as done: the message makes `submit` leave the page.
      if (!reply) return '已保存在手机上，网络恢复后自动提交';
      if (isSuccess(reply)) return '提交成功';
      // Not awaited, so the loading indicator does not depend on the user closing the alert.
      if (this.work.isOpen) void this.basePageService.alert({ message: reply.msg || '提交失败' });
    } catch {
      void this.basePageService.alert({ message: connectionError });
    }
    return undefined;
  }

  /**
   * Loads a rejected report into the form. Resolves to false if the backend has accepted the report in the meantime.
   */
  private async loadRefused(id: number): Promise<boolean> {
    // The app may be sending the report again, and the result takes a while.
    this.isLoadingRefused = true;
    const report = await this.outbox.correct<SubmittedReport>(id, this.work);
    this.isLoadingRefused = false;
    if (!report) return false;
    // Drops the project and date, which are not form fields; `sendReport` sets both anew.
    const { devices, projectId: _project, date: _date, ...form } = report;
    this.form = form;
    this.devList = devices.map(fromSubmitted);
    return true;
  }
}

/**
 * Malformed JSON throws, and the text `null` parses to null; both become undefined, so the form
 * stays blank. The cast checks nothing at runtime.
 */
function readPoint(text: string | null): PointDetails | undefined {
  try {
    return (JSON.parse(text ?? '') as PointDetails | null) ?? undefined;
  } catch {
    return undefined;
  }
}
