import { Component, Input, OnInit, inject } from '@angular/core';
import { BuildingPage, PlaceChoice } from '@app/components/ui/pickers/building.page';
import { FloorPage } from '@app/components/ui/pickers/floor.page';
import { BasePageService } from '@app/services/base-page.service';
import { FaultFilter } from '@app/services/fault-repair';
import { FaultService } from '@app/services/fault.service';
import { OverlayService } from '@app/services/overlay.service';
import { FaultPointPickerComponent, PickerChoice, PickerType } from '../fault-point-picker.component';
import { ChosenField, FaultChoices, everything, filterOf } from './fault-choices';

interface ListedField {
  name: Exclude<ChosenField, 'deviceName'>;
  title: string;
  heading?: string;
  dataType: PickerType;
}

/** The choice of a place, a device and a check point whose work orders are wanted. */
@Component({
  selector: 'app-fault-filter',
  templateUrl: 'fault-filter.component.html',
  styleUrl: 'fault-filter.component.scss',
  standalone: false,
})
export class FaultFilterComponent implements OnInit {
  @Input({ required: true }) choices!: FaultChoices;
  /** Building and floor are in force at once, for the next load. */
  @Input({ required: true }) filter!: FaultFilter;
  deviceSysNames: { deviceName: string; deviceSysName: string }[] = [];
  readonly everything = everything;
  readonly fields: ListedField[] = [
    { name: 'deviceQrNo', title: '设备ID', dataType: PickerType.DeviceId },
    { name: 'checkPointName', title: '巡查点', heading: '巡查点', dataType: PickerType.PointName },
    { name: 'checkPointQrNo', title: '巡查点ID', dataType: PickerType.PointId },
  ];
  private readonly faultService = inject(FaultService);
  private readonly overlays = inject(OverlayService);
  private readonly basePageService = inject(BasePageService);

  ngOnInit(): void {
    this.faultService.findDeviceTypeList({ pageIndex: 1, pageSize: 0 }).subscribe((types) => (this.deviceSysNames = types));
  }

  async selectBuilding(): Promise<void> {
    const inputs = { id: this.filter.buildingId };
    const choice = await this.overlays.modal<PlaceChoice, BuildingPage>(BuildingPage, inputs);
    if (choice?.dismissed.type !== 'build' || !choice.dismissed.data) return;
    const { id, buildingName } = choice.dismissed.data;
    Object.assign(this.choices, { buildName: buildingName, floorName: '' });
    Object.assign(this.filter, { buildingId: id, buildingFloorId: undefined });
  }

  async selectFloor(): Promise<void> {
    const { buildingId: id } = this.filter;
    if (!id) return this.basePageService.toast({ message: '请选择建筑物' });
    const data = { id, buildingName: this.choices.buildName };
    const choice = await this.overlays.modal<PlaceChoice, FloorPage>(FloorPage, { data });
    if (choice?.dismissed.type !== 'floor' || !choice.dismissed.data) return;
    this.choices.floorName = choice.dismissed.data.floorName;
    this.filter.buildingFloorId = choice.dismissed.data.id;
  }

  /** Another name has other IDs. */
  setName(field: 'deviceName' | 'checkPointName', name: string): void {
    this.choices[field] = name;
    this.choices[field === 'deviceName' ? 'deviceQrNo' : 'checkPointQrNo'] = '';
  }

  async select({ name, title, dataType }: ListedField): Promise<void> {
    const textName = dataType === PickerType.PointName ? 'pointName' : 'qrNo';
    const { deviceName, checkPointName: pointName } = filterOf(this.choices);
    const params = { [PickerType.DeviceId]: { deviceName: deviceName?.trim() }, [PickerType.PointId]: { pointName } };
    const choice = await this.overlays.modal<PickerChoice, FaultPointPickerComponent>(FaultPointPickerComponent, {
      dataType,
      textName,
      title: `请选择${title}`,
      header: title,
      all: everything[name],
      chosen: this.choices[name],
      params: dataType === PickerType.PointName ? {} : params[dataType],
    });
    if (!choice || choice.type === 'cancel') return;
    const text = choice.data?.[textName] ?? everything[name];
    if (name === 'checkPointName') this.setName(name, text);
    else this.choices[name] = text;
  }
}
