import { Component, Input, inject } from '@angular/core';
import { DeviceService, Id } from '@app/services/device.service';
import { OverlayService } from '@app/services/overlay.service';
import { isMissing } from '@app/services/request/readers';

type IdList = 'deviceTypeIds' | 'buildingFloorIds';
type Choice = { id: number } & Partial<Record<'deviceSysName' | 'floorName', string>>;

/** A group of filter options, for example a building with its floors. Floors are loaded when the building is first expanded. */
export interface FilterItem {
  id: Id;
  deviceSysName?: string;
  buildingName?: string;
  children?: Choice[];
  isOpen?: boolean;
}

export interface FilterGroup extends Partial<Record<IdList, number[]>> {
  name: string;
  /** Name of the field for the selected ids. */
  key: IdList;
  /** Returns undefined while the options are loading. */
  list: () => FilterItem[] | undefined;
  parentName: 'deviceSysName' | 'buildingName';
  child: 'children';
  childName: 'deviceSysName' | 'floorName';
}

export interface FilterChoice {
  type: '' | 'submit';
  data: Partial<Record<IdList, number[]>>;
}

/** Modal to filter check points and devices by device type and floor. */
@Component({
  selector: 'app-select',
  templateUrl: 'device-filter.page.html',
  styleUrl: 'device-filter.page.scss',
  standalone: false,
})
export class DeviceFilterPage {
  @Input({ required: true }) data!: FilterGroup[];
  /** Loads the options again after an error. */
  @Input({ required: true }) load!: () => void;
  shown = 0;
  private readonly deviceService = inject(DeviceService);
  private readonly overlays = inject(OverlayService);

  get group(): FilterGroup {
    return this.data[this.shown];
  }

  toggle(item: FilterItem): void {
    item.isOpen = !item.isOpen;
    if (item.children || !item.isOpen) return;
    this.deviceService.getBuildDetails({ id: item.id }).subscribe((details) => {
      if (!isMissing(details)) item.children = details?.buildingFloors ?? [];
    });
  }

  isChosen(id: number): boolean {
    return !!this.group[this.group.key]?.includes(id);
  }

  choose(id: number): void {
    const { key } = this.group;
    const chosen = this.group[key] ?? [];
    this.group[key] = this.isChosen(id) ? chosen.filter((other) => other !== id) : [...chosen, id];
  }

  reset(): void {
    for (const group of this.data) group[group.key] = [];
  }

  submit(): void {
    this.closeWith({ type: 'submit', data: Object.fromEntries(this.data.map((group) => [group.key, group[group.key] ?? []])) });
  }

  close(): void {
    this.closeWith({ type: '', data: {} });
  }

  private closeWith(choice: FilterChoice): void {
    void this.overlays.close(choice);
  }
}
