import { DestroyRef, Directive, OnInit, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular';
import { firstValueFrom, of } from 'rxjs';
import { filteredKinds } from '@app/components/devices/device-filter/device-filter';
import { DeviceView } from '@app/components/devices/device-view';
import { MonitoredDevices } from '@app/components/devices/monitored-devices';
import { SensorInput, findProblem } from '@app/components/devices/sensor-fields/sensor-input';
import { guardWork } from '@app/components/ui/back-button/swipe-back';
import { BasePageService } from '@app/services/base-page.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { Orders } from '@app/services/orders';
import { isMissing } from '@app/services/request/readers';
import { ReplyEnvelope } from '@app/services/request/reply-envelope';
import { LabelScan } from './label-scan';
import { PointPlace } from './point-place';

/** Changes the sensors of a device that has some; where it hangs is only shown. */
@Directive()
export abstract class DeviceEditingPage implements OnInit {
  protected readonly devices = inject(MonitoredDevices);
  readonly looks = this.devices.kind.devices;
  readonly deviceId = Number(inject(ActivatedRoute).snapshot.paramMap.get('id'));
  device?: DeviceView;
  /** What came in place of the device; nothing yet while it is loaded. */
  none?: readonly never[];
  inputs: SensorInput[] = [];
  /** Of its check point, for a kind that stands on the map. */
  readonly place = this.looks.isOnMap ? new PointPlace() : undefined;
  readonly saving = new OneAtATime();

  private readonly navigation = inject(NavController);
  private readonly scanner = inject(LabelScan);
  private readonly basePageService = inject(BasePageService);
  private readonly orders = inject(Orders);
  private readonly destroyed = inject(DestroyRef);

  constructor() {
    guardWork();
  }

  ngOnInit(): void {
    this.loadDevice();
  }

  loadDevice(): void {
    this.none = undefined;
    const { places } = filteredKinds(this.devices.kind);
    const loading = this.devices.findOne(this.deviceId, places).pipe(takeUntilDestroyed(this.destroyed));
    loading.subscribe((found) => {
      if (found && !isMissing(found)) this.show(found);
      else this.none = found ?? [];
    });
  }

  /** The ranges that the device has had. */
  showHistory(): void {
    if (this.device) void this.navigation.navigateForward([this.looks.screens.limits, this.device.id, this.device.deviceType]);
  }

  scanSensor(input: SensorInput): void {
    this.scanner.readSensor(input, this.devices.sensorLabels);
  }

  cancel(): void {
    this.basePageService.back();
  }

  submitForm(): Promise<void> {
    return this.saving.run(async () => {
      const problem = findProblem(this.inputs);
      if (problem) return this.basePageService.incomplete(problem);
      const back = this.basePageService.wayBack();
      const { shownBy, screens } = this.looks;
      const outcome = { done: '修改成功', refused: '修改失败', shownBy: [...Object.values(shownBy), screens.information] };
      if (await this.orders.send(() => this.save(), outcome)) back();
    });
  }

  private show(device: DeviceView): void {
    this.device = device;
    this.place?.find(device.checkPointId);
    this.inputs = this.devices.inputsOf(device);
  }

  private async save(): Promise<ReplyEnvelope> {
    const objection = await firstValueFrom(this.devices.findObjection(this.inputs, this.device));
    const trouble = objection ? { msg: objection } : await this.place?.save();
    if (trouble) return trouble;
    return firstValueFrom(this.devices.modify(this.device!, this.inputs) ?? of({ status: 200 }));
  }
}
