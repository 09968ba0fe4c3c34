import { Component, NgModule, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { Observable, map, switchMap } from 'rxjs';
import { ListsModule } from '@app/components/lists/lists.module';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { hydrant } from '@app/kinds/hydrant';
import { screenPage } from '@app/screen';
import { fromHundredths } from '@app/services/hundredths';
import { PageReply, isMissing } from '@app/services/request/readers';
import { SystemService } from '@app/services/system.service';
import { RangeChange } from '@app/services/water-device';
import { WatergageService } from '@app/services/watergage.service';

/** The default range of the device type has no `createTime`. */
type Range = Omit<RangeChange, 'createTime'> & { createTime?: string };

/** Previous pressure ranges of a hydrant. The last row is the default range of its device type. */
@Component({
  selector: 'app-fire-hydrant-history',
  templateUrl: 'fire-hydrant-history.page.html',
  styleUrl: 'fire-hydrant-history.page.scss',
  standalone: false,
})
export class FireHydrantHistoryPage extends PagedListPage<Range> {
  /** Loads all rows at once. */
  override readonly pageSize = 0;
  private readonly id = Number(inject(ActivatedRoute).snapshot.paramMap.get('id'));
  private readonly watergageService = inject(WatergageService);
  private readonly systemService = inject(SystemService);

  textOf({ minValue, maxValue, unit = '' }: Range): string {
    return `${fromHundredths(minValue) ?? '/'} - ${fromHundredths(maxValue) ?? '/'} ${unit}`;
  }

  protected fetch(): Observable<PageReply<Range>> {
    const changes = this.watergageService.loadEditList({ id: this.id, pageIndex: 1, pageSize: 0 });
    return changes.pipe(switchMap((reply) => this.addStandard(reply)));
  }

  private addStandard(changes: PageReply<RangeChange>): Observable<PageReply<Range>> {
    const [deviceType] = hydrant.deviceTypes;
    const types = this.systemService.loadDeviceType({ pageIndex: 1, pageSize: 0, deviceType, iotId: this.id });
    return types.pipe(
      map((standards) => {
        if (isMissing(changes)) return changes;
        if (isMissing(standards) && !changes.rows.length) return standards;
        const rows = [...changes.rows, ...standards.map(({ minValue, maxValue, unit }) => ({ minValue, maxValue, unit }))];
        return { rows, total: rows.length };
      }),
    );
  }
}

@NgModule({ declarations: [FireHydrantHistoryPage], imports: [ListsModule, screenPage(FireHydrantHistoryPage)] })
export class FireHydrantHistoryPageModule {}
