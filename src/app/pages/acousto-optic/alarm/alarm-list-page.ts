import { Directive, inject } from '@angular/core';
import { firstValueFrom, map } from 'rxjs';
import { mapRows } from '@app/components/devices/monitored-devices';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { acoustoOptic } from '@app/kinds/acousto-optic';
import { AcoustoOpticsService, LinkageQuery } from '@app/services/acousto-optics.service';
import { BasePageService } from '@app/services/base-page.service';
import { readAllPages } from '@app/services/request/all-pages';
import { Paging } from '@app/services/request/readers';
import { ReplyEnvelope, isSuccess } from '@app/services/request/reply-envelope';
import { AlarmView, alarmView, isSounding } from './alarm-view';

/** Base of the screens that list the project's acousto-optic alarms. */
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

  /** Silences alarms. Shows a success message only if the backend reports them as silent afterwards. */
  protected async silence(order: { id: number } | { ids: number[] }, alarms: AlarmView[]): Promise<void> {
    const lost: ReplyEnvelope = {};
    const reply = await firstValueFrom(this.service.silencingData({ ...order, sountAction: 1 })).catch(() => lost);
    const isRefused = reply.status !== undefined && !isSuccess(reply);
    const areSilent = !isRefused && (await this.becomeSilent(alarms));
    const message = areSilent ? '操作成功!' : (isRefused && reply.msg) || '操作失败!';
    void this.basePageService.toast({ message });
    await this.readAnew();
  }

  /** Whether the backend reports all of these alarms as silent. Deleted alarms are ignored; false if none is found. */
  protected async areSilent(alarms: AlarmView[]): Promise<boolean> {
    const all = await firstValueFrom(readAllPages((pageIndex) => this.fetchOwn({ pageIndex, pageSize: 1000 })));
    const left = all.filter(({ id }) => alarms.some((alarm) => alarm.id === id));
    return left.length > 0 && !left.some(isSounding);
  }

  /** Checks several times, because the backend needs time to reach the alarms. */
  private async becomeSilent(alarms: AlarmView[], tries = 4): Promise<boolean> {
    if (await this.areSilent(alarms)) return true;
    if (tries === 1) return false;
    await new Promise((resolve) => setTimeout(resolve, 1000));
    return this.becomeSilent(alarms, tries - 1);
  }

  protected readAnew(): Promise<boolean> {
    return this.pages.follow();
  }
}
