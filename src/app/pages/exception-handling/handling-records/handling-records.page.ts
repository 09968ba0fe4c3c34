/*
 * Lists the handling records of one event, newest first. The route parameters determine the kind
 * of device and the query, and the kind carries out the request. The inherited list gets its rows
 * through `fetch`, which builds its query with `criteria`.
 */
import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { EMPTY, Observable } from 'rxjs';
import { HandlingKinds } from '@app/components/devices/exception-handling/handling-kinds';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { PreviewService } from '@app/components/ui/preview/preview.service';
import { HandlingQuery, HandlingRecord } from '@app/services/alarm-event';
import { PageReply } from '@app/services/request/readers';

@Component({
  selector: 'app-handling-records',
  templateUrl: 'handling-records.page.html',
  styleUrls: ['../../../components/ui/photo/stored-photos.scss', 'handling-records.page.scss'],
  standalone: false,
})
export class HandlingRecordsPage extends PagedListPage<HandlingRecord, HandlingQuery> {
  /** Loads all rows at once. */
  override readonly pageSize = 0;
  /**
   * The next two fields depend on this one and on each other, so their order must be kept.
   */
  private readonly params = inject(ActivatedRoute).snapshot.paramMap;
  private readonly deviceType = this.numberOf('deviceType');
  private readonly kind = inject(HandlingKinds).of(this.deviceType);
  private readonly gallery = inject(PreviewService);

  imagesOf({ imgUrls }: HandlingRecord): string[] {
    // A record without photos gives an empty list, while "a.jpg;b.jpg" gives two addresses.
    return imgUrls ? imgUrls.split(';') : [];
  }

  preview(record: HandlingRecord, index: number): void {
    void this.gallery.open(this.imagesOf(record), index);
  }

  protected fetch(): Observable<PageReply<HandlingRecord>> {
    // For an unknown kind, EMPTY completes without delivering a page.
    return this.kind?.findRecords(this.criteria()) ?? EMPTY;
  }

  protected override criteria(): HandlingQuery {
    // The parameter `id` holds the `ownId` of the device, not the id of the event, which comes as
    // `eventId`.
    const device = { deviceId: this.numberOf('deviceId'), ownId: this.numberOf('id'), deviceType: this.deviceType };
    return {
      ...this.kind?.recordsOf(device),
      eventId: this.numberOf('eventId'),
      orderCols: ['createTime'],
      orderDesc: true,
    };
  }

  /**
   * An absent or invalid parameter counts as 0.
   */
  private numberOf(name: string): number {
    return Number(this.params.get(name)) || 0;
  }
}
