/*
 * Supplies a paged device list with its query and its rows for one kind of device. `criteria`
 * merges the fixed conditions, the location filter and the search text, and `fetch` passes the
 * query with its paging to `MonitoredDevices`.
 */
import { Directive, ViewChild, inject } from '@angular/core';
import { NavController } from '@ionic/angular';
import { FilterMenuComponent } from '@app/components/lists/filter-menu/filter-menu.component';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { DeviceFilter, filteredKinds } from '@app/components/devices/device-filter/device-filter';
import { DeviceView } from '@app/components/devices/device-view';
import { DevicesQuery, MonitoredDevices } from '@app/components/devices/monitored-devices';
import { Paging } from '@app/services/request/readers';

/** Base class of device lists with a search box and a filter by location. */
@Directive()
export abstract class FilteredDevicesPage extends PagedListPage<DeviceView, DevicesQuery> {
  protected readonly devices = inject(MonitoredDevices);
  protected readonly navigation = inject(NavController);
  override scrollConfig = { itemHeight: 0, bottom: '5rem' };
  /**
   * Field initializers run from top to bottom, so this must stay below `devices` and above the
   * filter and searches that read it.
   */
  readonly kind = this.devices.kind;
  readonly filter = new DeviceFilter(filteredKinds(this.kind));
  searches = this.kind.searches;
  searchKind = this.searches[0];
  @ViewChild(FilterMenuComponent) private readonly menu?: FilterMenuComponent;

  /** Names of all selected filters. */
  get filterInfo(): string {
    return this.filter.summary.join('/');
  }

  openMenu(): void {
    this.menu?.open();
  }

  reset(): void {
    this.filter.reset();
    void this.pages.renew();
  }

  protected fetch(query: DevicesQuery & Paging) {
    return this.devices.find(query);
  }

  protected override criteria(): DevicesQuery {
    // An empty search text spreads nothing, so its field is left out. With the field "qrNo" and
    // the text "A1", the query gains { qrNo: "A1" }, which replaces an equal field of the filter.
    return { ...this.devices.listed, ...this.filter.query, ...(this.query && { [this.searchKind.field]: this.query }) };
  }
}
