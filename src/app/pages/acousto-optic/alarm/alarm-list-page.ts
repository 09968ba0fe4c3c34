import { Directive, inject } from '@angular/core';
import { firstValueFrom, map } from 'rxjs';
import { mapRows } from '@app/components/devices/monitored-devices';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { acoustoOptic } from '@app/kinds/acousto-optic';
import { AcoustoOpticsService, LinkageQuery } from '@app/services/acousto-optics.service';
import { BasePageService } from '@app/services/base-page.service';
import { Paging } from '@app/services/request/readers';
import { isSuccess } from '@app/services/request/reply-envelope';
import { AlarmView, alarmView, isSounding } from './alarm-view';

/** The acousto-optic alarms of the project, which can be searched. */
@Directive()
export abstract class AlarmListPage extends PagedListPage<AlarmView, LinkageQuery> {
  override readonly pageSize: number = 4;
  protected override readonly searchesAsTyped = true;
  readonly kind = acoustoOptic;
  searchKind = this.kind.searches[0];
  readonly isSounding = isSounding;
  protected readonly service = inject(AcoustoOpticsService);
  protected readonly basePageService = inject(BasePageService);

  protected fetch(query: LinkageQuery & Paging) {
    return this.service.deviceItemData(query).pipe(map((page) => mapRows(page, alarmView)));
  }

  protected override criteria(): LinkageQuery {
    return this.query ? { [this.searchKind.field]: this.query } : {};
  }

  /** An answer may be lost on its way: then what the backend tells afterwards says whether `areSilent`. */
  protected async silence(alarms: { id: number } | { ids: number[] }, areSilent: () => boolean): Promise<void> {
    const reply = await firstValueFrom(this.service.silencingData({ ...alarms, sountAction: 1 }));
    const tell = (isDone: boolean) => void this.basePageService.toast({ message: isDone ? '操作成功!' : '操作失败!' });
    const isLost = reply.status === undefined;
    if (!isLost) tell(isSuccess(reply));
    await this.readAnew();
    if (isLost) tell(areSilent());
  }

  protected readAnew(): Promise<void> {
    return this.pages.refresh();
  }
}
