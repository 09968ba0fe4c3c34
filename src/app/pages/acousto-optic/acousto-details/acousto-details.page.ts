/*
 * Loads an alarm and the devices linked to it with a single request, using the ID from the route.
 * The rows of the reply become the list, and the extra part `more` becomes the header, so both
 * always come from the same reply. The edit permission is asked for separately, on start and on
 * each refresh.
 */
import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { map } from 'rxjs';
import { mapRows } from '@app/components/devices/monitored-devices';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { acoustoOptic } from '@app/kinds/acousto-optic';
import { AcoustoOpticsService, LinkageView } from '@app/services/acousto-optics.service';
import { CommonService } from '@app/services/common.service';
import { Page, Paging } from '@app/services/request/readers';
import { AlarmView, LinkedView, alarmView, isSounding, linkedView, stateFilter } from '../alarm/alarm-view';

/** Details of an acousto-optic alarm, with the devices that trigger it. */
@Component({
  selector: 'app-acousto-details',
  templateUrl: 'acousto-details.page.html',
  standalone: false,
})
export class AcoustoDetailsPage extends PagedListPage<LinkedView, { id?: string }, LinkageView> {
  protected override readonly constructorName = 'AcoustoDetailsPage';
  override readonly pageSize = 0;
  alarm?: AlarmView;
  hasEditPermission = false;
  readonly isSounding = isSounding;
  readonly stateFilter = stateFilter;
  /**
   * Read once from the snapshot, so a later change of the query parameter does not reach an
   * existing page. A missing parameter gives undefined.
   */
  private readonly id = inject(ActivatedRoute).snapshot.queryParamMap.get('id') ?? undefined;
  private readonly service = inject(AcoustoOpticsService);
  private readonly commonService = inject(CommonService);

  /**
   * Serializes the raw row, not the view built from it. `AcoustoEdittPage` parses JSON of this
   * kind from its `item` parameter.
   */
  get item(): string {
    return JSON.stringify(this.alarm?.row);
  }

  override ngOnInit(): void {
    super.ngOnInit();
    this.loadPermission();
  }

  override doRefresh(event?: GestureEvent): void {
    super.doRefresh(event);
    this.loadPermission();
  }

  /**
   * Refreshes the pages as a whole, because the state of the alarm arrives in the same reply as
   * the linked devices.
   */
  protected override loadStates(): void {
    void this.pages.refresh();
  }

  protected fetch(query: { id?: string } & Paging) {
    return this.service.findLinkageDeviceView(query).pipe(map((page) => mapRows(page, linkedView)));
  }

  protected override criteria() {
    return { id: this.id };
  }

  /**
   * Replaces the header with each reply. If the reply carries no alarm, `alarm` becomes undefined
   * instead of showing the previous one.
   */
  protected override taken({ more }: Page<LinkedView, LinkageView>): void {
    this.alarm = more?.linkageDevice && alarmView(more.linkageDevice);
  }

  private loadPermission(): void {
    this.commonService.holds(acoustoOptic.editPermission).subscribe((may) => (this.hasEditPermission = may));
  }
}
