import { Component, DestroyRef, Input, NgModule, inject } from '@angular/core';
import { PagedList } from '@app/components/lists/paged-list';
import { ListsModule } from '@app/components/lists/lists.module';
import { FormModule } from '@app/components/ui/form/form.module';
import { ModalHeaderModule } from '@app/components/ui/modal-header/modal-header.component';
import { TickTree } from '@app/components/ui/tick-tree/tick-tree';
import { TickTreeModule } from '@app/components/ui/tick-tree/tick-tree.component';
import { deviceKinds } from '@app/kinds';
import { AcoustoOpticsService, LinkableDevice, LinkableQuery, LinkedDevice } from '@app/services/acousto-optics.service';
import { OverlayService } from '@app/services/overlay.service';
import { convert, mergeTicks } from './linkage-tree';

/** Kinds of devices that can trigger an alarm. */
const checkItems = deviceKinds.flatMap(({ linkedAs, deviceTypes }) => (linkedAs ? [{ title: linkedAs, deviceTypes }] : []));

/** Modal to select the devices that trigger an alarm, one kind of device at a time. */
@Component({
  selector: 'app-acousto-linkage',
  templateUrl: 'acousto-linkage.page.html',
  styleUrl: 'acousto-linkage.page.scss',
  standalone: false,
})
export class AcoustoLinkagePage {
  @Input({ required: true }) linkageItems: LinkedDevice[] = [];
  /** Called with the selected devices when the user taps "确定" or switches to another kind of device. */
  @Input({ required: true }) changed!: (links: LinkedDevice[]) => void;
  readonly kinds = checkItems.map((kind) => ({ text: kind.title, value: kind }));
  kind?: (typeof checkItems)[number];
  readonly tree = new TickTree<LinkedDevice>(true);
  readonly devices = new PagedList<LinkableDevice, Omit<LinkableQuery, 'pageIndex' | 'pageSize'>>({
    load: (query) => this.service.queryDeviceListData(query),
    query: () => ({ deviceTypes: [...this.kind!.deviceTypes], linkageType: 1, iotRelation: true }),
    pageSize: 0,
    taken: ({ rows }) => this.show(rows),
  });
  private readonly service = inject(AcoustoOpticsService);
  private readonly overlays = inject(OverlayService);

  constructor() {
    inject(DestroyRef).onDestroy(() => this.devices.stop());
  }

  deviceChange(kind: (typeof checkItems)[number]): void {
    if (kind === this.kind) return;
    this.getCheckedDevice();
    this.kind = kind;
    this.tree.show([]);
    void this.devices.replace();
  }

  done(): void {
    this.getCheckedDevice();
    this.close();
  }

  /** Closes the modal without applying the selection of the current kind. */
  close(): void {
    void this.overlays.close();
  }

  private getCheckedDevice(): void {
    this.linkageItems = mergeTicks(this.linkageItems, this.tree.nodes(), this.tree.chosen());
    this.changed(this.linkageItems);
  }

  /** Shows the devices by building and floor. The buildings are collapsed at first. */
  private show(devices: LinkableDevice[]): void {
    const buildings = convert(devices);
    this.tree.chosen.set(new Map(this.linkageItems.map((device) => [device.id, device])));
    this.tree.show(buildings);
    for (const building of buildings) this.tree.fold(building);
  }
}

@NgModule({
  declarations: [AcoustoLinkagePage],
  imports: [FormModule, ListsModule, ModalHeaderModule, TickTreeModule],
})
export class AcoustoLinkagePageModule {}
