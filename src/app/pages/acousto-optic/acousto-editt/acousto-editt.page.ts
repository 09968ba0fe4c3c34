import { Component, OnInit, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { LabelScan } from '@app/components/devices/device-form/label-scan';
import { SensorInput } from '@app/components/devices/sensor-fields/sensor-input';
import { guardWork } from '@app/components/ui/back-button/swipe-back';
import { AcoustoOpticsService, LinkageDevice } from '@app/services/acousto-optics.service';
import { BasePageService } from '@app/services/base-page.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { isMissing } from '@app/services/request/readers';
import { ScanType } from '@app/services/scanned-code';
import { AlarmForm } from '../alarm-form/alarm-form';

/** Changes an alarm and its links; where it hangs is only shown. */
@Component({
  selector: 'app-acousto-editt',
  templateUrl: 'acousto-editt.page.html',
  providers: [LabelScan],
  standalone: false,
})
export class AcoustoEdittPage implements OnInit {
  readonly detail = JSON.parse(inject(ActivatedRoute).snapshot.queryParamMap.get('item') ?? '{}') as LinkageDevice;
  readonly form = new AlarmForm(this.detail);
  readonly saving = new OneAtATime();
  /** The linked devices could not be read. */
  isLost = false;

  private readonly service = inject(AcoustoOpticsService);
  private readonly scanner = inject(LabelScan);
  private readonly basePageService = inject(BasePageService);

  constructor() {
    guardWork();
  }

  get location(): string {
    const { buildingName, floorName, pointLocation } = this.detail;
    return [buildingName, floorName, pointLocation].filter(Boolean).join(' ');
  }

  ngOnInit(): void {
    this.loadData();
  }

  loadData(): void {
    this.isLost = false;
    this.service.findLinkageDeviceView({ ...this.detail, pageIndex: 1, pageSize: 0 }).subscribe((reply) => {
      this.isLost = isMissing(reply);
      if (!isMissing(reply)) this.form.links = reply.rows;
    });
  }

  scanSensor(input: SensorInput): void {
    this.scanner.readSensor(input, ScanType.Code);
  }

  vaild(): Promise<void> {
    return this.saving.run(async () => {
      const problem = this.form.findProblem();
      if (problem) return this.basePageService.incomplete(problem);
      const back = this.basePageService.wayBack();
      const { id } = this.detail;
      const linkageDeviceRelationList = this.form.links!.map((device) => ({ linkageDeviceId: id, deviceId: device.id }));
      const request = this.service.updateLinkageDevice({ id, ...this.form.entered, linkageDeviceRelationList });
      const shownBy = ['AcoustoDetailsPage', 'AcoustoDevicePage', 'AcoustoEditListPage'];
      if (await this.basePageService.send(request, { done: '编辑成功', refused: '编辑失败', shownBy })) back();
    });
  }
}
