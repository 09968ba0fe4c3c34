/*
 * Lets the user narrow work orders by device and check point. Choices are written straight into
 * the `choices` object of the parent. Device names come from a list loaded here, the other three
 * fields from the picker modal, and choosing a name clears the ID that depends on it.
 */
import { Component, Input, inject } from '@angular/core';
import { FaultService } from '@app/services/fault.service';
import { OverlayService } from '@app/services/overlay.service';
import { isMissing } from '@app/services/request/readers';
import { FaultPointPickerComponent, PickerChoice, PickerType } from '../fault-point-picker.component';
import { ChosenField, FaultChoices, everything, filterOf } from './fault-choices';

interface ListedField {
  /**
   * Device names are excluded because they are chosen from `deviceSysNames`, not from the picker.
   */
  name: Exclude<ChosenField, 'deviceName'>;
  title: string;
  heading?: string;
  dataType: PickerType;
}

/** Section of the filter menu to select a device and a check point. */
@Component({
  selector: 'app-fault-filter',
  templateUrl: 'fault-filter.component.html',
  styleUrl: 'fault-filter.component.scss',
  standalone: false,
})
export class FaultFilterComponent {
  @Input({ required: true }) choices!: FaultChoices;
  deviceSysNames: { deviceName: string; deviceSysName: string }[] = [];
  readonly everything = everything;
  readonly fields: ListedField[] = [
    { name: 'deviceQrNo', title: '设备ID', dataType: PickerType.DeviceId },
    { name: 'checkPointName', title: '巡查点', heading: '巡查点', dataType: PickerType.PointName },
    { name: 'checkPointQrNo', title: '巡查点ID', dataType: PickerType.PointId },
  ];
  private readonly faultService = inject(FaultService);
  private readonly overlays = inject(OverlayService);

  /** Loads the device names each time the menu opens. After an error, the previous names stay. */
  readDevices(): void {
    this.faultService.findDeviceTypeList({ pageIndex: 1, pageSize: 0 }).subscribe((types) => {
      if (!isMissing(types)) this.deviceSysNames = types;
    });
  }

  /** Selects a name, and clears the ID, which belongs to the previous name. */
  setName(field: 'deviceName' | 'checkPointName', name: string): void {
    this.choices[field] = name;
    // Clears the ID even if the same name is selected again.
    this.choices[field === 'deviceName' ? 'deviceQrNo' : 'checkPointQrNo'] = '';
  }

  async select({ name, title, dataType }: ListedField): Promise<void> {
    const textName = dataType === PickerType.PointName ? 'pointName' : 'qrNo';
    // `filterOf` blanks the options that stand for everything, so their label is not sent as a
    // name to search for.
    const { deviceName, checkPointName: pointName } = filterOf(this.choices);
    // IDs are narrowed by the name already selected; check point names are listed without a
    // filter.
    const params = {
      [PickerType.DeviceId]: { deviceName: deviceName?.trim() },
      [PickerType.PointName]: {},
      [PickerType.PointId]: { pointName },
    };
    const choice = await this.overlays.modal<PickerChoice, FaultPointPickerComponent>(FaultPointPickerComponent, {
      dataType,
      textName,
      title: `请选择${title}`,
      header: title,
      all: everything[name],
      chosen: this.choices[name],
      params: params[dataType],
    });
    if (!choice || choice.type === 'cancel') return;
    // The option for all rows comes without `data`, so its label is stored. For `checkPointName`
    // that is '所有巡查点', and `setName` then clears `checkPointQrNo`.
    const text = choice.data?.[textName] ?? everything[name];
    if (name === 'checkPointName') this.setName(name, text);
    else this.choices[name] = text;
  }
}
